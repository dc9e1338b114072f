namespace Ostrel.Zelkor.Global;

/// <summary>A field of the wheel. Fields with a rate near 1 come rarely.</summary>
public sealed record WheelReward(Reward Reward, Icon ItemSprite, float ChanceRate);

public readonly record struct WheelItemData(Icon Icon, int Count);

public interface IWheelOfFortuneManager : IGamble
{
    /// <summary>Whether a video can double the prize.</summary>
    bool IsRewardReady();

    /// <summary>Pays the prize, once for each turn of the wheel.</summary>
    void GetReward(bool doubleReward);

    /// <summary>Starts the wheel. Returns false if the player has used today's turn already.</summary>
    bool StartWheel();
    void TeleportToCasino();
}

/// <summary>
/// One free turn a day, counted from when the prize was taken. The prize is decided and saved when the wheel starts, so leaving takes nothing
/// away, and starting again brings nothing else.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class WheelOfFortuneManager : Behaviour, IWheelOfFortuneManager, IPostResolved
{
    private const int MaxVariants = 3, NoCell = -1;
    private const float MinimumRateFirstStep = 0.5f, MaximumRateFirstStep = 1;

    internal List<WheelReward> database = [];
    internal Icon? icon;
    internal TimeSpan periodOfPlay = TimeSpan.FromDays(1);
    internal RandomSource? random;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IWheelOfFortuneView fortuneView = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private readonly HashSet<int> selectedItems = [];
    private List<DateTime> turns = [];
    private DateTime lastPlayTime;
    private int pendingCell = NoCell;

    /// <summary>Empty, because nothing is staked.</summary>
    public string CurrencyType => "";

    internal TimeSpan Remaining
    {
        get
        {
            var now = timeManager.GetCurrentDateTime();
            if (PaidDates.Since(lastPlayTime, turns, now, periodOfPlay) is var earned && earned != lastPlayTime)
                preferenceManager.SaveValue(GamblesKeysContainer.Timer, lastPlayTime = earned);
            return now - lastPlayTime is var passed && passed < periodOfPlay ? periodOfPlay - passed : TimeSpan.Zero;
        }
    }

    public void PostResolved()
    {
        lastPlayTime = preferenceManager.LoadValue(GamblesKeysContainer.Timer, DateTime.MinValue);
        turns = preferenceManager.LoadValue(GamblesKeysContainer.Turns, new List<DateTime>());
        pendingCell = preferenceManager.LoadValue(GamblesKeysContainer.PendingCell, NoCell);
        if (pendingCell >= database.Count) pendingCell = NoCell;
    }

    public Icon? GetIcon() => icon;
    public GambleType GetGambleType() => GambleType.WheelOfFortune;
    public bool IsRewardReady() => adsManager.IsRewardReady();
    public void DoubleRewardClick() => GetReward(true);

    public void StartGambling()
    {
        fortuneView.SetItems([.. database.Select(static cell => new WheelItemData(cell.ItemSprite, cell.Reward.Count))]);
        fortuneView.Open();
        if (pendingCell != NoCell) fortuneView.ShowStopped(pendingCell);
        else if (!preferenceManager.LoadValue(GamblesKeysContainer.FirstOpen, true) && gameModeManager.CurrentGameMode() != GameModeType.Casino)
            fortuneView.OpenGoToCasinoPanel();
        Tell();
    }

    public bool StartWheel()
    {
        if (pendingCell != NoCell || Remaining > TimeSpan.Zero) return false;
        pendingCell = Pick();
        lastPlayTime = timeManager.GetCurrentDateTime();
        preferenceManager.SaveValue(GamblesKeysContainer.FirstOpen, false);
        preferenceManager.SaveValue(GamblesKeysContainer.PendingCell, pendingCell);
        preferenceManager.SaveValue(GamblesKeysContainer.Timer, lastPlayTime);
        PaidDates.Add(turns, lastPlayTime);
        preferenceManager.SaveValue(GamblesKeysContainer.Turns, turns);
        preferenceManager.EmergencySave();
        fortuneView.RunWheel(pendingCell);
        return true;
    }

    public void GetReward(bool doubleReward)
    {
        if (pendingCell == NoCell) return;
        if (!doubleReward) AddReward(1);
        else if (adsManager.IsRewardReady()) adsManager.RunRewardAds(result => AddReward(result == AdsResult.Finished ? 2 : 1));
    }

    public void TeleportToCasino()
    {
        fortuneView.Close();
        gameModeManager.RunGameMode(GameModeType.Casino);
        canvasManager.OpenSceneView();
    }

    /// <summary>Draws a cell. Those with a high rate are mostly sorted out at once. Three turns in a row bring three different things, if possible.</summary>
    internal int Pick()
    {
        var chance = random ?? World.Random;
        while (true)
        {
            if (selectedItems.Count >= MaxVariants) selectedItems.Clear();
            var first = chance.Range(MinimumRateFirstStep, MaximumRateFirstStep);
            var second = chance.Range(0, first);
            List<int> cells = [.. Enumerable.Range(0, database.Count).Where(cell => database[cell].ChanceRate < first)];
            for (var i = cells.Count - 1; i >= 0 && cells.Count > MaxVariants; i--)
                if (database[cells[i]].ChanceRate >= second) cells.RemoveAt(i);
            while (cells.Count > MaxVariants) cells.RemoveAt(chance.Range(0, cells.Count));
            cells.RemoveAll(selectedItems.Contains);
            if (cells.Count == 0)
            {
                selectedItems.Clear();
                continue;
            }
            var cell = chance.Pick(cells);
            selectedItems.Add(cell);
            return cell;
        }
    }

    // Without a cell that always survives, picking would never end.
    protected override void OnCheck() => Require(database.Exists(static cell => cell.ChanceRate < MinimumRateFirstStep));

    protected override void OnFrame()
    {
        if (fortuneView.IsActive()) Tell();
    }

    private void Tell() => fortuneView.SetTimer(pendingCell == NoCell ? Remaining : TimeSpan.Zero);

    /// <summary>Grenades come in whole clips, with the weapon that throws them.</summary>
    private void Give(Reward reward)
    {
        if (!databaseManager.TryGetInfo<RangeWeaponInfo>(reward.RewardName, out var weapon) || !weapon.IsConsumableWeapon)
        {
            storageManager.GiveReward(reward);
            return;
        }
        if (!storageManager.IsItemBought(reward.RewardName)) storageManager.SetItemCount(reward.RewardName, 1, false);
        for (var left = reward.Count; left > 0; left -= weapon.CartridgeClipSize)
            storageManager.ChangeItemCount(weapon.AmmoType, weapon.CartridgeClipSize, false);
    }

    private void AddReward(int times)
    {
        // The prize is paid once, even if the question is answered twice.
        if (pendingCell == NoCell) return;
        var cell = database[pendingCell];
        pendingCell = NoCell;
        preferenceManager.SaveValue(GamblesKeysContainer.PendingCell, NoCell);
        preferenceManager.SaveValue(GamblesKeysContainer.Timer, lastPlayTime = timeManager.GetCurrentDateTime());
        var reward = new Reward { RewardName = cell.Reward.RewardName, Count = cell.Reward.Count * times };
        Give(reward);
        preferenceManager.EmergencySave();
        fortuneView.Close();
        // In the casino the player sees when the next turn is due.
        if (gameModeManager.CurrentGameMode() == GameModeType.Casino) StartGambling();
        List<RewardItem> shown = [];
        storageManager.GetUIRewardItems([reward], shown);
        rewardView.Open(shown);
    }
}
