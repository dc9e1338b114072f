/*
 * Shows the one-time hints and checks how each appears and goes. Build takes the tips from the
 * view they are made for, the constructor makes them all ready to be shown, and Play starts the
 * next one when Space is pressed.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The hints that are given once. Space fires the next one.</summary>
[Yard("Tips")]
public sealed class TipsYard : Yard
{
    private BaseTip[] tips = null!;
    /// <summary>
    /// Only ever goes up, so Space starts each tip once and does nothing after the last.
    /// </summary>
    private int next;

    protected override void Build(Scene scene) => scene.Add("Screen", o =>
    {
        var view = new CommonGameView();
        o.Add(new Canvas()).Add(Ui.Layers(Tips.Make(view).At(0.5f, 0.8f)));
        tips = view.tips;
    });

    public TipsYard()
    {
        foreach (var tip in tips) tip.Init(needShow: true);
        World.Frame();
    }

    protected override void Play()
    {
        if (World.Part<Input>().IsPressed(Keys.Space) && next < tips.Length) tips[next++].ActivateAnimationElement();
    }

    [Fact]
    public void A_tip_waits_is_read_and_goes_for_good()
    {
        Assert.Equal([TipType.FirstLevelUP, TipType.BribePolice, TipType.Heal, TipType.ZeroAmmo, TipType.RedDots, TipType.Chest], tips.Select(tip => tip.GetTipName()));
        Assert.All(tips, tip => Assert.True(tip.Object.IsActive && !tip.animationElement.Object.IsActive));
        tips[0].ActivateAnimationElement();
        // The tip is still to be seen after 5 seconds and gone by 9, without a click.
        Run(5);
        Assert.True(tips[0].animationElement.Object.IsActiveInHierarchy);
        Run(4);
        Assert.False(tips[0].Object.IsActive);

        tips[1].ActivateAnimationElement();
        World.Frame();
        tips[1].animationElement.Object.Need<Button>().Click();
        Assert.False(tips[1].Object.IsActive);
        // Marked as not needed, the tip stays hidden even when it is started.
        tips[2].Init(needShow: false);
        tips[2].ActivateAnimationElement();
        Assert.False(tips[2].animationElement.Object.IsActiveInHierarchy);
    }
}
