/*
 * Plays a filmed spot that earns a reward and a card that names another game, both built in a
 * scene with beans and a canvas that starts disabled. Play opens them again whenever they are
 * closed, while the tests open them directly, let time pass and press keys. The outcome comes back
 * through callbacks: the spot adds true or false to ends, and the card reports that it has closed.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>A spot that earns a reward.</summary>
[Yard("Advertisement")]
public sealed class AdvertisementYard : Yard
{
    /// <summary>
    /// The shot lasts 10 seconds, and the tests build on that: 3 seconds are too few to earn the
    /// reward, 10.1 and 11 are enough.
    /// </summary>
    private static readonly TvSpot spot = new("The yard", "Everything for a spot.", "Except something to see.", null, "", "", new Shot(10, new(0, 2, -6), new(0, 2, -4), default, default));

    private readonly Station station = new() { rest = 0, rootCanvas = new Canvas { IsEnabled = false } };
    private readonly List<bool> ends = [];
    private DateTime? now = new(2030, 5, 1, 20, 0, 0);
    private bool isInFirstQuest;

    protected override void Build(Scene scene)
    {
        StandIn.Of<ITutorialManager>(("IsTutorialActive", _ => isInFirstQuest));
        // The time goes back through the first argument, and the result tells whether it is known.
        // The field is read at each call, so a test can change the day, or set null for an
        // unconfirmed one, while the station runs.
        StandIn.Of<ITimeManager>(("GetServerTime", time =>
        {
            time[0] = now ?? default;
            return now is not null;
        }));
        scene.AddBeans("Station", o =>
        {
            o.Add("Canvas").Add(station.rootCanvas);
            station.rootCanvas.Add(Advertisements.Spot(station));
            o.Add(station);
        });
        var film = new CutScene { shots = spot.Shots };
        scene.Add("Film", o =>
        {
            o.IsActive = false;
            film.view = o.Add("Camera").Add(new CameraView());
            o.Add(film);
        });
        scene.Add("Studio").Add(new Studio { film = film, spots = [spot] });
    }

    protected override void Play()
    {
        // The canvas is enabled while a spot runs, so this does not start a second one over it.
        if (!station.rootCanvas.IsEnabled) station.Play(ends.Add);
    }

    [Theory]
    [InlineData(3, Keys.Escape, false)]
    [InlineData(11, Keys.Enter, true)]
    public void Only_who_stays_to_the_end_has_earned_it(float seconds, Keys key, bool isEarned)
    {
        station.Play(ends.Add);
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
        Assert.False(station.rootCanvas.IsEnabled);
    }

    [Fact]
    public void Nobody_earns_it_in_another_window()
    {
        station.Play(ends.Add);
        Run(3);
        World.Part<App>().SetFocus(false);
        // If time without focus counted, 3 and 20 seconds would be past the end and Escape would
        // no longer give false.
        Run(20);
        World.Part<App>().SetFocus(true);
        Tap(Keys.Escape);
        Assert.Equal([false], ends);
    }

    [Fact]
    public void There_are_four_a_day_whichever_way_the_clock_is_set()
    {
        Run(0.1f);
        // Five spots are started but four are used up, since the last round breaks one off before
        // it plays another to its end.
        for (var spot = 0; spot < 4; spot++)
        {
            Assert.True(station.HasSpot);
            station.Play(ends.Add);
            if (spot == 3)
            {
                // Whoever switches off has not used it up.
                Tap(Keys.Escape);
                Assert.True(station.HasSpot);
                station.Play(ends.Add);
            }
            Run(10.1f);
            Tap(Keys.Enter);
        }
        Assert.False(station.HasSpot);
        now = now!.Value.AddDays(1);
        Assert.True(station.HasSpot);
        // Nothing was played on the following day, so going back must find the first day's four
        // still counted.
        now = now.Value.AddDays(-1);
        Assert.False(station.HasSpot);
        now = null; // Nobody confirms what day it is.
        Assert.False(station.HasSpot);
        (now, isInFirstQuest) = (new(2030, 6, 1), true);
        // The day is a fresh one, so the first quest alone withholds the spot, as the last
        // assertion shows by ending it.
        Assert.False(station.HasSpot);
        isInFirstQuest = false;
        Assert.True(station.HasSpot);
    }
}

/// <summary>What the house shows of its other games where no network does.</summary>
[Yard("Other games")]
public sealed class OtherGamesYard : Yard
{
    private readonly AdsFullScreenView card = new() { rootCanvas = new Canvas { IsEnabled = false } };
    /// <summary>
    /// The first app has the manager's own packageName and must be passed over, which leaves one
    /// candidate and makes the title predictable.
    /// </summary>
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
        // A rate of 3.5 fills three stars, half of the fourth and nothing of the fifth.
        Assert.Equal([1, 1, 1, 0.5f, 0], card.Stars);
        // Whoever only wants to go back must not miss it.
        World.Part<Input>().Press(Keys.Escape);
        World.Frame();
        // Escape is used up without closing the card, and the game stands still at scale 0 until
        // Enter closes it. Counting the calls would also reveal a second one.
        Assert.Equal((0, 0, false), (closed, Time.Scale, World.Part<Input>().IsPressed(Keys.Escape)));
        Tap(Keys.Enter);
        Assert.Equal((1, 1), (closed, Time.Scale));
    }
}
