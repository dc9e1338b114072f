/*
 * Keeps the score of a brawl, from the first act until no act has scored for a while.
 * OnBrawlAction opens the brawl if none is running, adds points, shows a title and saves a new
 * record. The slow update, driven by the physics step, counts timeLeft down and calls StopBrawl at
 * zero. PostResolved has to create that slow update before the first step.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The names of the acts that count for a brawl.</summary>
public static class BrawlActionTypes
{
    public const string CivilCar = "Brawl/CivilCar";
    public const string PoliceCar = "Brawl/PoliceCar";
    public const string PoliceHelicopter = "Brawl/PoliceHelicopter";
    public const string PeacefulNPC = "Brawl/PeacefulNPC";
    public const string ArmedNPC = "Brawl/ArmedNPC";
    public const string PoliceNPC = "Brawl/PoliceNPC";
}

public readonly record struct BrawlAction(string Name, int Score);

/// <summary>A message that is shown once when the score passes its border.</summary>
public sealed record BrawlTitleMessage(string Text, int ScoreBorder);

[PostResolveDependency(typeof(IPreferenceManager), typeof(ICommonGameUIController))]
public sealed class BrawlScoreManager : Behaviour, IBrawlScoreManager, IPostResolved
{
    private const float UpdateBrawlTime = 1;

    /// <summary>Seconds a brawl lasts after its last act.</summary>
    internal int timeToAggressiveAction = 10;
    /// <summary>
    /// The points for each act, before the police stars raise them. If a name occurs twice, the
    /// first entry counts.
    /// </summary>
    internal BrawlAction[] brawlActions = [];
    internal BrawlTitleMessage[] brawlTitleMessages = [];

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private readonly HashSet<BrawlTitleMessage> achieved = [];
    private SlowUpdateProc slowUpdate = null!;
    private float timeLeft;
    private int currentScore, record;
    private bool brawlIsActive;

    public void PostResolved()
    {
        slowUpdate = new(SlowUpdate, UpdateBrawlTime);
        commonGameUIController.EnableBrawlPanel(false);
    }

    public float GetTimeLeft() => timeLeft;
    public bool BrawlIsActive() => brawlIsActive;
    public int GetTimeToAggressiveAction() => timeToAggressiveAction;
    public int GetRecordScore() => record;

    public void OnBrawlAction(string brawlName)
    {
        if (!brawlIsActive)
        {
            brawlIsActive = true;
            currentScore = 0;
            record = preferenceManager.LoadValue(BrawlRecordKeyContainer.BrawlRecord, 0);
            commonGameUIController.EnableBrawlPanel(true);
        }
        foreach (var action in brawlActions)
        {
            if (action.Name != brawlName) continue;
            // Each star adds a tenth: 50 points at three stars give 50 * 1.3 = 65.
            currentScore += (int)MathF.Round((policeManager.CurrentCriminalStars() * 0.1f + 1) * action.Score);
            // The time is set back to full and not added up, so quick acts do not store extra
            // seconds.
            timeLeft = timeToAggressiveAction;
            break;
        }
        foreach (var title in brawlTitleMessages)
        {
            // The border is tested first, because Add marks the title as shown. The score must be
            // above the border, and one act shows one title at most: a leap from 90 to 250 past
            // borders at 100 and 200 shows the first in the array, and the other waits for the
            // next act.
            if (title.ScoreBorder >= currentScore || !achieved.Add(title)) continue;
            commonGameUIController.ShowBrawlMessage(title.Text);
            break;
        }
        // Saved as soon as it is beaten, so the record does not depend on how the brawl ends.
        if (currentScore > record) preferenceManager.SaveValue(BrawlRecordKeyContainer.BrawlRecord, record = currentScore);
        commonGameUIController.ChangeBrawlScore(currentScore);
    }

    public void StopBrawl()
    {
        // The record is left alone, so it can still be read after the brawl.
        brawlIsActive = false;
        currentScore = 0;
        commonGameUIController.EnableBrawlPanel(false);
    }

    protected override void OnStart() => StopBrawl();
    protected override void OnStep() => slowUpdate.ProceedOnFixedUpdate();

    private void SlowUpdate()
    {
        // The count moves only during a brawl. From 10, the tenth call without a scoring act ends
        // it.
        if (brawlIsActive && --timeLeft <= 0) StopBrawl();
    }
}
