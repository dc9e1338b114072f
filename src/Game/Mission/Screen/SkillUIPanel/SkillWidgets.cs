/*
 * Holds the parts of the skill screen: the category tab, the skill button, the row of level icons
 * and the panel for the chosen skill. They decide nothing about purchases: the tab and the button
 * only report, and Init and Refresh give them what to show. In the button and the panel, the
 * progress bar's Init must come before its SetValue, because it fixes the number of icons that the
 * value is scaled to.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Opens a kind of skills.</summary>
public sealed class TypeButton : Behaviour
{
    internal ShopCategory category = ShopCategory.SkillCommon;
    internal Button button = null!;
    internal Action changed = static () => { };

    public bool IsOpen { get; private set; }

    public void Refresh(bool isOpen)
    {
        IsOpen = isOpen;
        changed();
    }

    protected override void OnCheck() => Require(button is not null);
}

/// <summary>A skill among others. Chosen by a press of the mouse, or by going there with the keys.</summary>
public sealed class SkillViewButton : Behaviour, IPointerClick, IScrollSelectable
{
    internal Pictogram image = null!;
    internal Text caption = null!;
    internal UpgradableValueProgressBar progress = null!;
    internal Button button = null!;

    private Action<string>? onClick;

    public SkillInfo? Info { get; private set; }
    public bool IsSelected { get; private set; }
    public Element Tile => Object.Parent!.Need<Element>();

    public void Init(SkillInfo skill, Action<string> onClick)
    {
        (Info, this.onClick) = (skill, onClick);
        if (skill.Icon is not null) image.Icon = skill.Icon;
        caption.Value = skill.Caption;
        progress.Init(skill.UpgradeInfos.Count);
    }

    public void Refresh(bool isSelected)
    {
        IsSelected = isSelected;
        // A selected skill also shows its next level: with 2 of 5 levels bought and five icons,
        // the third one blinks. The 0 for the others leaves nothing to blink.
        if (Info is { } skill) progress.SetValue(skill.CurrentUpgrade, isSelected ? skill.CurrentUpgrade + 1 : 0, 0, skill.UpgradeInfos.Count);
        Need<Element>().Redraw();
    }

    public void TakeFocus() => button.TakeFocus();

    public void SetSelected(bool isSelected, bool callOnClick)
    {
        // With callOnClick false only the look changes, so a caller can mark the button without
        // choosing the skill again.
        if (callOnClick) Choose();
        Refresh(isSelected);
    }

    public Element GetTransform() => Tile;

    void IPointerClick.OnPointerClick(Pointer pointer) => Choose();

    protected override void OnCheck() => Require(image is not null && caption is not null && progress is not null && button is not null);

    protected override void OnCreate() => button.Reached += Choose;

    private void Choose()
    {
        if (Info is { } skill) onClick?.Invoke(skill.Name);
    }
}

/// <summary>Shows a value as a row of lit icons. The icons that the next value would add blink.</summary>
public sealed class UpgradableValueProgressBar : Behaviour
{
    /// <summary>
    /// The two rows belong together by index, and preActiveIcons must be at least as long as
    /// activeIcons, since SetValue writes both in one loop.
    /// </summary>
    internal Element[] activeIcons = [], preActiveIcons = [];
    internal bool blinkPreActive = true;

    /// <summary>Seconds from dark to light.</summary>
    internal float blinkTime = 1;

    private int maxProgressValue, active, preActive;

    /// <summary>Sets how many of the icons can be lit.</summary>
    public void Init(int count) => maxProgressValue = Math.Min(count, activeIcons.Length);

    public void SetValue(float currentValue, float nextValue, float min, float max)
    {
        (active, preActive) = (Nearest(currentValue), Nearest(nextValue));
        for (var i = 0; i < activeIcons.Length; i++)
        {
            activeIcons[i].Opacity(i < active ? 1 : 0);
            preActiveIcons[i].Opacity(i < preActive ? 1 : 0);
        }

        // MathF.Round takes a half to the even number, so 1.5 and 2.5 both light 2 icons. A skill
        // without levels has an empty range and lights none.
        int Nearest(float value) => max > min ? (int)MathF.Round(value.Remap(min, max, 0, maxProgressValue)) : 0;
    }

    protected override void OnFrame()
    {
        if (!blinkPreActive || preActive <= active) return;
        // Runs from 0 to twice blinkTime and starts over, and the smaller of the time gone and the
        // time left rises and falls. With blinkTime 1, the opacity is 0.5 after 0.5 seconds, 1
        // after 1 and 0.5 again after 1.5. blinkTime must be above 0, as it is a divisor.
        var time = Time.UnscaledNow % (2 * blinkTime);
        for (var i = active; i < Math.Min(preActive, preActiveIcons.Length); i++) preActiveIcons[i].Opacity(MathF.Min(time, 2 * blinkTime - time) / blinkTime);
    }
}

/// <summary>The chosen skill: what it does, what the next level brings and costs.</summary>
public sealed class SkillInfoPanel : Behaviour
{
    internal Pictogram icon = null!;
    internal Text captionText = null!, descrText = null!, priceText = null!, levelText = null!, nowText = null!, nextText = null!, lastText = null!;
    internal Element buyButton = null!, spCostPanel = null!, nextPanel = null!, fullPanel = null!, lackPanel = null!;
    internal UpgradableValueProgressBar skillProgressBar = null!;

    public SkillInfo? CurInfo { get; private set; }

    public void Init(SkillInfo skill, IStatsManager stats, ILocalizationManager words)
    {
        CurInfo = skill;
        if (skill.Icon is not null) icon.Icon = skill.Icon;
        (captionText.Value, descrText.Value) = (skill.Caption, skill.Descr);
        levelText.Value = $"{skill.CurrentUpgrade} / {skill.UpgradeInfos.Count}";
        // Of buyButton, lackPanel and fullPanel exactly one is shown. EnoughSp is not worked out
        // here; the caller has to set it before.
        buyButton.Show(!skill.IsFull && skill.EnoughSp);
        spCostPanel.Show(!skill.IsFull);
        lackPanel.Show(!skill.IsFull && !skill.EnoughSp);
        fullPanel.Show(skill.IsFull);
        skillProgressBar.Init(skill.UpgradeInfos.Count);
        skillProgressBar.SetValue(skill.CurrentUpgrade, skill.CurrentUpgrade + 1, 0, skill.UpgradeInfos.Count);
        nextPanel.Show(!skill.IsFull);
        // A full skill has no next level, so the index below would fall outside the list.
        if (skill.IsFull) return;
        var next = skill.UpgradeInfos[skill.CurrentUpgrade];
        priceText.Write(next.Price);
        // The curve is read at the sum of the modifiers, not at the value itself: with modifiers
        // of 0.2 and an IncValue of 0.1, the next value is the curve at 0.3.
        var (now, then) = (stats.GetStatValue(skill.Name), skill.SkillType.ValueCurve[stats.GetStatModifiers(skill.Name) + next.IncValue]);
        // A stat whose greatest value is at most 1.6 in size counts as a share: 1.5 is shown in
        // percent, 100 is not.
        var isShare = MathF.Abs(skill.SkillType.GetMaxValue()) <= 1.6f;
        // Adds all the levels not yet bought: with 2 of 5 bought, Skip leaves the last three.
        var last = skill.SkillType.ValueCurve[stats.GetStatModifiers(skill.Name) + skill.UpgradeInfos.Skip(skill.CurrentUpgrade)
            .Sum(static level => level.IncValue)];
        (nowText.Value, nextText.Value, lastText.Value) = (Say(now), Say(then), Say(last));

        // Shares are shown as percent above the value without any skill, regeneration as points a second, and everything else as the points that it adds.
        string Say(float value) => isShare ? words.Percent((value - skill.SkillType.GetMinValue()) / skill.SkillType.Whole, "+0;-0;0")
            : skill.Name.EndsWith("Regen", StringComparison.Ordinal) ? string.Format(words.Translate("PerSecond"), value.ToString("0.#", words.NumbersOf()))
            : value.ToString("+0;-0;0", words.NumbersOf());
    }

    protected override void OnCheck() => Require(icon is not null && captionText is not null && buyButton is not null && skillProgressBar is not null);
}
