namespace Ostrel.Zelkor.Yards;

/// <summary>The clip that earns a reward.</summary>
[Yard("Advertisement")]
public sealed class AdvertisementYard : Yard
{
    private readonly AdClipView clip = new() { rootCanvas = new Canvas { IsEnabled = false } };
    private readonly List<bool> ends = [];

    protected override void Build(Scene scene) => scene.AddBeans("Clip", o =>
    {
        o.Add("Canvas").Add(clip.rootCanvas);
        clip.rootCanvas.Add(Advertisements.Clip(clip));
        o.Add(clip);
    });

    protected override void Play()
    {
        if (!clip.rootCanvas.IsEnabled) clip.Play(ends.Add);
    }

    [Theory]
    [InlineData(3, Keys.Escape, false)]
    [InlineData(13, Keys.Enter, true)]
    public void Only_who_stays_to_the_end_has_earned_it(float seconds, Keys key, bool isEarned)
    {
        clip.Play(ends.Add);
        Run(seconds);
        if (isEarned)
        {
            // Whoever wanted to leave a moment too late neither loses his reward nor opens the menu behind it.
            World.Part<Input>().Press(Keys.Escape);
            World.Frame();
            Assert.False(World.Part<Input>().IsPressed(Keys.Escape));
            Assert.Empty(ends);
        }
        Tap(key);
        Assert.Equal([isEarned], ends);
        Assert.False(clip.rootCanvas.IsEnabled);
    }
}

/// <summary>What the house shows of its other games where no network does.</summary>
[Yard("Other games")]
public sealed class OtherGamesYard : Yard
{
    private readonly AdsFullScreenView card = new() { rootCanvas = new Canvas { IsEnabled = false } };
    private readonly OstrelAdsManager manager = new()
    {
        packageName = "zelkor", storeAddress = "https://store.example.org",
        ostrelApps = new(
            new AppInfo { name = "Zelkor", packageName = "zelkor" },
            new AppInfo { name = "Tram to the Moon", packageName = "moontram", feedbackCount = 2310, rate = 3.5f }),
    };

    protected override void Build(Scene scene) => scene.AddBeans("Card", o =>
    {
        o.Add("Canvas").Add(card.rootCanvas);
        card.rootCanvas.Add(Advertisements.Card(card));
        o.Add(card);
        o.Add(new AdsFullScreenController());
        o.Add(new TimeScaleManager());
        o.Add(manager);
    });

    protected override void Play()
    {
        // The game rests behind the card.
        if (Time.Now > 1 && !card.IsActive()) manager.ShowInterstitial(() => { });
    }

    [Fact]
    public void It_names_another_game_than_this_and_calls_back_once_when_it_closes()
    {
        var closed = 0;
        manager.ShowInterstitial(() => closed++);
        Run(0.1f);
        Assert.Equal("Tram to the Moon", card.title.Value);
        Assert.Equal([1, 1, 1, 0.5f, 0], card.Stars);
        // Whoever only wants to go back must not miss it.
        World.Part<Input>().Press(Keys.Escape);
        World.Frame();
        Assert.Equal((0, 0, false), (closed, Time.Scale, World.Part<Input>().IsPressed(Keys.Escape)));
        Tap(Keys.X);
        Assert.Equal((1, 1), (closed, Time.Scale));
    }
}
