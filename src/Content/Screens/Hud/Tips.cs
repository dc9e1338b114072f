using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tips. The game shows each of them once, when it is useful for the first time.</summary>
internal static class Tips
{
    public static Element Make(CommonGameView view)
    {
        var tips = new List<BaseTip>();
        var all = Column(8, Fit.End,
            Tip(TipType.FirstLevelUP, "rank", "A new level! You have become a little harder to stop.", null),
            Tip(TipType.BribePolice, "cash", "Some officers look the other way if there is something to see.", null),
            Tip(TipType.Heal, "heart", "You are hurt. A medkit helps at once.", Key(Controls.CapOf(InputType.UseMedKit), Cap.Loud)),
            Tip(TipType.ZeroAmmo, "bullets", "Out of ammunition. Draw another weapon.", Key(Controls.CapOf(InputType.ChangeWeapon), Cap.Loud)),
            Tip(TipType.RedDots, "foe", "Red dots on the map hit back.", null),
            Tip(TipType.Chest, "fist", "A chest opens when you hit it.", Key(Controls.CapOf(InputType.Shoot), Cap.Loud))).Named("Tips");
        view.tips = [.. tips];
        return all;

        Element Tip(string name, string icon, string text, Element? key)
        {
            var animator = new TipTime();
            var said = Plate(Row(16, Icon(icon, 32, Colours.Sun), Text(text, Letters.Label, Colours.Cream), key), Ends.Left).Enter(0).With(animator);
            var tip = new BaseTip { tipName = name, animationElement = said, animator = animator };
            var button = new Button { TakesFocus = false };
            button.Clicked += tip.OnClick;
            tips.Add(tip);
            return Column(0, said.With(button)).Named(name).With(tip);
        }
    }
}

/// <summary>Leaves a tip on the screen long enough to be read.</summary>
internal sealed class TipTime : Behaviour, ITipAnimator
{
    private const float Reading = 7;

    private float left;

    /// <summary>Ignored, because the tip begins whenever its element is shown.</summary>
    public bool NeedAnimate { set { } }

    protected override void OnEnable() => left = Reading;

    /// <summary>If the screen is hidden and shown again, the tip stays away.</summary>
    protected override void OnDisable() => Need<Element>().Show(false);

    protected override void OnFrame()
    {
        left -= Time.Delta;
        if (left <= 0) Need<Element>().Show(false);
    }
}
