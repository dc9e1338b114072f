/*
 * Runs a fight that lasts until the player has died and come back to life. The base task borrows
 * the shared generator, setting its limit and places, and gives it back in QuestFail. The wave
 * task listens for two events, one for a wave fully created and one for nobody left, and keeps a
 * flag for each. When both flags are set, NextGenerator hands over the next wave.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Enemies come as long as the player lives. When he has died and comes back to life, the quest goes on.</summary>
public abstract class NpcGeneratorTask : AbstractTask
{
    internal int maxNpcCount = 20;
    internal Transform[] spawnPoints = [];

    private int oldMaxNpcCount = -1;

    protected INpcGeneratorManager Generator => QuestReferences.NpcGeneratorManagerInstance;

    public override void PlayerWasDie() { }

    /// <summary>
    /// QuestFail serves here as the clean-up. It has to run before FinishTask, so that the
    /// generator is free again when the quest goes on.
    /// </summary>
    public override void PlayerResurrect()
    {
        QuestFail();
        FinishTask();
    }

    public override void QuestFail()
    {
        // The listeners go first, so that no event raised while the enemies are cleared can start
        // another wave.
        UninstallTask();
        Generator.MaxNpcCount = oldMaxNpcCount;
        Generator.ClearAllGeneratedNpc();
        Generator.Deactivate();
    }

    protected override void SetUpTask()
    {
        // Read before it is overwritten, because QuestFail writes this value back.
        oldMaxNpcCount = Generator.MaxNpcCount;
        Generator.MaxNpcCount = maxNpcCount;
        Generator.SetSpawnPosition(spawnPoints);
        Generator.Activate();
    }

    protected override void OnCheck() => Require(spawnPoints.Length > 0 && maxNpcCount > 0);

    protected abstract void UninstallTask();
}

/// <summary>Enemies come in waves. Each wave begins when nobody of the last is left.</summary>
public sealed class NpcWaveGeneratorTask : NpcGeneratorTask
{
    private const int WaveScore = 5;
    private const string WaveInfo = "Wave {0}";
    private const string RecordKey = QuestsKeysContainer.ArenaRecord;

    /// <summary>After the last wave the first comes again.</summary>
    internal SpawnData[] waves = [];

    private bool generatorIsComplete, allNpcAreOver;

    protected override void SetUpTask()
    {
        base.SetUpTask();
        (generatorIsComplete, allNpcAreOver) = (true, true);
        Wave.Reset();
        // Both listeners are in place before the first wave is handed over, so none of its events
        // is missed.
        Generator.AddListener<NpcGeneratorIsCompleted>(OnComplete, EventContextType.Scene);
        Generator.AddListener<AllNpcAreOver>(OnAllOver, EventContextType.Scene);
        NextGenerator();
    }

    protected override void UninstallTask()
    {
        Generator.RemoveListener<NpcGeneratorIsCompleted>(OnComplete, EventContextType.Scene);
        Generator.RemoveListener<AllNpcAreOver>(OnAllOver, EventContextType.Scene);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(waves.Length > 0);
    }

    private void OnComplete(NpcGeneratorEventParameters parameters)
    {
        generatorIsComplete = true;
        NextGenerator();
    }

    /// <summary>Called when the last of a wave has been created. All of them may be beaten by then.</summary>
    private void OnAllOver(NpcGeneratorEventParameters parameters)
    {
        // Counts only once the wave is complete. If the player beats the first few while more are
        // still being created, the flag stays false.
        allNpcAreOver = generatorIsComplete;
        NextGenerator();
    }

    /// <summary>
    /// Both events and the set-up end here, and only a call that finds both flags true gets
    /// through. It clears them at once, so the new wave needs both events again.
    /// </summary>
    private void NextGenerator()
    {
        if (!generatorIsComplete || !allNpcAreOver) return;
        (generatorIsComplete, allNpcAreOver) = (false, false);
        Wave.Next();
        var preferences = QuestReferences.PreferenceManagerInstance;
        if (preferences.LoadValue(RecordKey, 0) < Wave.Value) preferences.SaveValue(RecordKey, Wave.Value);
        if (Wave.Value > 0) QuestReferences.QuestManagerInstance.GetActionReceiver().AddScore(WaveScore);
        QuestReferences.CommonGameUIControllerInstance.CreateInGameMessage(string.Format(QuestReferences.LocalizationManager.Translate(WaveInfo),
            Wave.Value + 1),
            MessageType.Undefined, null, MessageIconSize);
        // With three waves, a Wave.Value of 3 gives index 0, the first wave again, while the
        // message says 4.
        Generator.SetGenerator(waves[Wave.Value % waves.Length]);
    }
}
