namespace Ostrel.Zelkor.Mission;

/// <summary>Says where the player may be an archetype. Quests are closed to them: they may only be played in the open city.</summary>
public interface IArchetypeRulesManager : IBean
{
    /// <summary>What the player is told who wants another body where it is not allowed.</summary>
    const string NotInTheAirKey = "Nobody changes up here. Land first.";

    /// <summary>
    /// False while the player is an archetype. He is then asked to end that, and if he does, <paramref name="afterResolve"/> runs. In the air he is only
    /// told to land.
    /// </summary>
    bool AllowedStartQuest(Action afterResolve);

    /// <summary>The same, but the player is not asked.</summary>
    bool AllowedStartQuestFromMap();

    /// <summary>False in the air: whoever gets another body begins on his feet.</summary>
    bool AllowedChange();
}

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class ArchetypeRulesManager : Behaviour, IArchetypeRulesManager, IPostResolved, ITimeScaleChanger
{
    private const string QuestionKey = "ArchetypeBlockQuestKey";
    private const string InQuestKey = "ArchetypeUnequippedQuestKey";
    private const string InLocationKey = "ArchetypeUnequippedLocationKey";

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private QuestLocationType locationType = QuestLocationType.Tutorial;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        shopUIController.SetArchetypeRules(this);
    }

    public bool AllowedStartQuest(Action afterResolve)
    {
        if (AllowedStartQuestFromMap()) return true;
        if (!AllowedChange())
        {
            commonGameUIController.CreateInGameLocalisationMessage(IArchetypeRulesManager.NotInTheAirKey, MessageType.Chase, null, 0);
            return false;
        }
        timeScaleManager.Pause(this);
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("CONTINUE", () =>
        {
            TakeOff();
            afterResolve();
        }, true, "ABORT", () => timeScaleManager.Resume(this), false, QuestionKey, GetWornName()));
        return false;
    }

    public bool AllowedStartQuestFromMap() => !playerManager.IsArchetype;
    public bool AllowedChange() => !currentActorProcessor.IsInTheAir();

    protected override void OnFrame()
    {
        if (!playerManager.IsArchetype || timeScaleManager.IsPause()) return;
        var isInQuest = questManager.HasQuest();
        if (!isInQuest && locationType == QuestLocationType.Main || !AllowedChange()) return;
        timeScaleManager.Pause(this);
        // Both buttons and the back key give the same answer. Without one the game would stand still for good.
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("OK", TakeOff, true, "", TakeOff, false,
            isInQuest ? InQuestKey : InLocationKey, GetWornName())
            with { OnlyFirstButton = true });
    }

    private object[] GetWornName() => [playerManager.CurrentArchetype is { } archetype ? localizationManager.Translate(archetype.TitleKey) : ""];

    private void TakeOff()
    {
        timeScaleManager.Resume(this);
        if (playerManager.CurrentArchetype is { } archetype) slotsManager.UnequipItem(archetype.GetName());
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer is { SceneType: SceneType.Location } location) locationType = location.QuestType;
    }
}
