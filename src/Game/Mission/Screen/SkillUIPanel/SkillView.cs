/*
 * Shows the skills of one category, the chosen skill and the player's figure, and passes the
 * player's actions to the controller. Open asks the controller for a category; the answer comes
 * back through UpdateCategoryButtons and UpdateSkillList, which chooses the first skill, and that
 * brings UpdateSkill and UpdatePlayerInfo. The figure is made by PrepareMannequin on focus or when
 * a skill is shown, and given up in OnFocusLost. Buttons are kept from one category to the next.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IStorageManager))]
public sealed class SkillView : BaseView, ISkillView
{
    internal SkillInfoPanel skillInfoPanel = null!;

    /// <summary>A template with a <see cref="SkillViewButton"/>.</summary>
    internal Template skillViewButtonPrefab = null!;
    internal Element skillsContentPanel = null!;
    internal TypeButton[] skillTypeButtons = [];
    internal SelectingScroll bottomScroll = null!;
    internal Template playerMannequin = null!;

    /// <summary>The part of the screen in which the player's figure is shown.</summary>
    internal Element playerviewRect = null!;
    internal Text levelLabel = null!, spLabelActive = null!;
    internal Colour activeColor, deactiveColor;

    [Inject] private ISkillUIController controller = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<SkillViewButton> skillButtons = [];
    private readonly List<ClothesInfo> equippedClothes = [];
    /// <summary>
    /// Null while no figure is on show; PrepareMannequin goes by this to make only one.
    /// </summary>
    private ShopMannequin? mannequinInstance;
    private ShopCategory shownCategory;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var tab in skillTypeButtons) tab.button.Clicked += () => controller.OnSkillCategorySelect(tab.category);
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChanged, EventContextType.Global);
        ShowPlayer();
    }

    public override void Open()
    {
        base.Open();
        // Comes after base.Open because showing a skill prepares the figure, which is refused
        // while IsOpened is false.
        controller.OnSkillCategorySelect(ShopCategory.SkillPower);
    }

    public override void Close()
    {
        base.Close();
        if (this.IsAlive) shopPreviewManager.SetShopContainerActive(false);
    }

    internal void Play() => canvasManager.OpenSceneView();

    public override void OnFocus()
    {
        base.OnFocus();
        PrepareMannequin();
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        if (mannequinInstance is null) return;
        // The figure is released before the preview stops, and the field is cleared so that the
        // next focus makes a new one.
        mannequinInstance.DeInit();
        shopPreviewManager.StopShow();
        mannequinInstance = null;
    }

    public void UpdateCategoryButtons(ShopCategory category)
    {
        shownCategory = category;
        foreach (var tab in skillTypeButtons) tab.Refresh(tab.category == category);
    }

    public void UpdateSkillList(List<SkillInfo> skills)
    {
        // Emptied first, so that the scroll holds no button that is destroyed below.
        bottomScroll.ClearItems();
        while (skillButtons.Count < skills.Count)
            skillButtons.Add(skillViewButtonPrefab.Create(parent: skillsContentPanel.Object).Find<SkillViewButton>(inactive: true)!);
        // Removes the surplus at one fixed index: with 8 buttons and 5 skills, index 5 is
        // destroyed and removed three times.
        for (; skillButtons.Count > skills.Count; skillButtons.RemoveAt(skills.Count)) skillButtons[skills.Count].Tile.Object.Destroy();
        for (var i = 0; i < skills.Count; i++)
        {
            skillButtons[i].Init(skills[i], controller.OnSkillSelect);
            skillButtons[i].Refresh(isSelected: i == 0);
        }
        skillInfoPanel.Need<Element>().Opacity(skills.Count > 0 ? 1 : 0);
        if (skills.Count == 0) return;
        bottomScroll.SetItems(skillButtons.GetRange(0, skills.Count));
        skillButtons[0].TakeFocus();
        // Called outright, so the panel is filled whether or not the focus has chosen the skill
        // already.
        controller.OnSkillSelect(skills[0].Name);
    }

    public void UpdateSkill(SkillInfo? item)
    {
        if (item is null) return;
        // Init reads EnoughSp to pick between the buy button and the panel for too few points, so
        // it is set first.
        item.EnoughSp = CanPay(item);
        skillInfoPanel.Init(item, statsManager, localizationManager);
        PrepareMannequin();
        if (item.ShopPreviewAnim is { } pose) mannequinInstance?.Animate(pose.AnimationClip, pose.AnimationType);
        if (skillButtons.Find(button => button.Info?.Name == item.Name) is { } chosen) bottomScroll.SetSelectedItem(chosen);
    }

    public void UpdatePlayerInfo(PlayerInfo info)
    {
        levelLabel.Write(info.Level);
        spLabelActive.Write(info.Sp);
        // Active is false for a full skill, as nothing is left to buy, so FullSkill keeps the
        // normal colour.
        spLabelActive.Colour = info.Active || info.FullSkill ? activeColor : deactiveColor;
    }

    internal void OnSkillUpgrade()
    {
        if (skillInfoPanel.CurInfo is { } skill) controller.OnSkillUpgrade(skill);
    }

    /// <summary>Changes to the next kind of skill (1) or to the previous one (−1).</summary>
    internal void Turn(int way)
    {
        var at = Array.FindIndex(skillTypeButtons, tab => tab.category == shownCategory);
        // Adding the length keeps the sum from going below zero at the left end: with 5 tabs, −1
        // from index 0 gives (0 − 1 + 5) % 5 = 4, and 1 from index 4 gives 0.
        controller.OnSkillCategorySelect(skillTypeButtons[(at + way + skillTypeButtons.Length) % skillTypeButtons.Length].category);
    }

    protected override void OnCheck() => Require(skillInfoPanel is not null && skillViewButtonPrefab is not null && skillsContentPanel is not null
        && playerMannequin is not null && playerviewRect is not null && levelLabel is not null && spLabelActive is not null);

    private bool CanPay(SkillInfo skill) => !skill.IsFull && storageManager.SkillPoints >= skill.UpgradeInfos[skill.CurrentUpgrade].Price;

    private void PrepareMannequin()
    {
        if (mannequinInstance is not null || !IsOpened) return;
        shopPreviewManager.ViewModel(playerMannequin, PreviewCategory.Skills, playerviewRect, false);
        mannequinInstance = shopPreviewManager.GetTargetModel()?.Find<ShopMannequin>();
        // Without a model the field stays null, and the next focus or shown skill tries again.
        if (mannequinInstance is null) return;
        mannequinInstance.Init(poolManager, databaseManager, preferenceManager);
        mannequinInstance.RedressToDefault(PersType.None);
        // The list is reused, so clothes from the last time must go before it is filled again.
        equippedClothes.Clear();
        slotsManager.GetAllEquippedClothes(equippedClothes);
        mannequinInstance.SetClothes(equippedClothes);
    }

    private void OnCountChanged(StorageEventParametrs change)
    {
        if (change.ItemId is SelectiveStringTagsContainer.Level or SelectiveStringTagsContainer.SkillPoints) ShowPlayer();
    }

    private void ShowPlayer() => UpdatePlayerInfo(new(storageManager.Lvl, storageManager.SkillPoints, Active: true));
}
