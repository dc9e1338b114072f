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
        World.Part<Input>().Press(key);
        Run(0.1f);
        World.Part<Input>().Release(key);
        Run(0.1f);
        Assert.Equal([isEarned], ends);
        Assert.False(clip.rootCanvas.IsEnabled);
    }
}
