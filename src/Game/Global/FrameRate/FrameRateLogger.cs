/*
 * Averages the frame rate into a sample about every tenth of a second and shows one on the label
 * from time to time. OnFrame does this whether or not a log runs, but keeps the samples only while
 * isLogging is set. The coroutine Log sets that flag for LogTime seconds, runs CauseStress beside
 * it if causesStress is set, and then writes header and samples to a file named after the current
 * time.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// For developers: writes three minutes of frame rates into a file, beside the counters of all managers that have some. If asked to, it lets the
/// player fire a machine gun in the street meanwhile, until every police officer is there.
/// </summary>
public sealed class FrameRateLogger : Behaviour
{
    private const float SampleTime = 0.1f, ShowTime = 1, WaitTime = 2, LogTime = 180, AimTime = 5, TurnTime = 2, Turn = 0.1f;
    private const string QuestWeapon = "Weapon/Heavy/MachineGun";

    internal Element startButton = null!;
    internal Text label = null!, timeLeft = null!;
    internal bool causesStress;

    private readonly List<string> samples = [];
    private float sampled, shown, rates, left;
    private int frames;
    /// <summary>
    /// The first also covers the wait before the log and the writing after it, so StartLog cannot
    /// begin a second run in that time.
    /// </summary>
    private bool isBusy, isLogging;

    public void StartLog()
    {
        if (!isBusy) Run(Log());
    }

    protected override void OnCheck() => Require(startButton is not null && label is not null && timeLeft is not null);

    protected override void OnFrame()
    {
        if (Time.UnscaledDelta <= 0) return;
        rates += 1 / Time.UnscaledDelta;
        frames++;
        left = isLogging ? MathF.Max(0, left - Time.UnscaledDelta) : 0;
        if ((sampled += Time.UnscaledDelta) < SampleTime) return;
        // The columns fit the header that Log writes only while FindAll gives the same managers in
        // the same order.
        var sample = $"{(int)(rates / frames)};{Tell(static info => info.GetCsvValues())}";
        (sampled, rates, frames) = (sampled % SampleTime, 0, 0);
        if (isLogging) samples.Add(sample);
        // Counts samples, not real time. At 5 frames per second each frame gives one sample, so
        // the label changes about every 2 seconds instead of every second.
        if ((shown += SampleTime) < ShowTime) return;
        shown = 0;
        label.Value = sample;
        timeLeft.Value = string.Create(CultureInfo.InvariantCulture, $"{left:F2} Left time");
    }

    private IEnumerator<Wait> Log()
    {
        isBusy = true;
        startButton.Show(false);
        yield return Wait.RealSeconds(WaitTime);
        var stress = causesStress ? Run(CauseStress()) : null;
        (left, isLogging) = (LogTime, true);
        yield return Wait.RealSeconds(LogTime);
        isLogging = false;
        // The loop in CauseStress has no end of its own. It must stop before EndStress, or its
        // next turn would raise the input and add criminal points again.
        stress?.Stop();
        if (causesStress) EndStress();
        File.WriteAllLines(Path.Combine(World.Part<UserFolders>().Data, DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".txt"),
            [$"AvgFps;{Tell(static info => info.GetCsvHeader())}", .. samples]);
        samples.Clear();
        startButton.Show();
        isBusy = false;
    }

    private IEnumerator<Wait> CauseStress()
    {
        World.Scenes.Find<ICheatManager>()?.FreezeHp(true);
        World.Scenes.Find<IInventoryManager>()?.EquipQuestWeapon(QuestWeapon);
        // The log already runs during this wait, so its first 5 seconds are free of shots.
        yield return Wait.RealSeconds(AimTime);
        var inputs = World.Scenes.Find<IInputManager>();
        inputs?.RaiseInputEvent(InputType.Shoot, 1);
        while (true)
        {
            inputs?.RaiseInputEvent(InputType.Horizontal, Turn);
            World.Scenes.Find<ICheatManager>()?.AddCriminalPoints();
            yield return Wait.RealSeconds(TurnTime);
        }
    }

    private void EndStress()
    {
        var inputs = World.Scenes.Find<IInputManager>();
        inputs?.RaiseInputEvent(InputType.Shoot, 0);
        inputs?.RaiseInputEvent(InputType.Horizontal, 0);
        World.Scenes.Find<ICheatManager>()?.ResetCriminalPoints();
        World.Scenes.Find<ICheatManager>()?.FreezeHp(false);
        World.Scenes.Find<IInventoryManager>()?.UnequipQuestWeapon();
    }

    private string Tell(Func<IDebugInfo, string> what) => string.Concat(World.Scenes.FindAll<IWithDebugInfo>().Select(manager => what(manager.GetDebugInfo())));
}
