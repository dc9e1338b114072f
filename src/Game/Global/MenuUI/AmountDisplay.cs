namespace Ostrel.Zelkor.Global;

/// <summary>Shows how much the player owns of something, and counts to a new amount in steps.</summary>
[PostResolveDependency(typeof(IStorageManager))]
public sealed class AmountDisplay : Behaviour, IBean, IPostResolved
{
    internal Text amountText = null!;

    /// <summary>Hidden while the player owns none.</summary>
    internal Element? line;

    /// <summary>The content id that is counted.</summary>
    [SelectiveString("Currency")] internal string type = "";

    /// <summary>Whether a change is shown at once, without counting.</summary>
    internal bool fastChange;
    internal bool isGlobalContext;
    internal int numberOfValueChangeIterations = 10;
    internal float valueChangeDuration = 2;

    [Inject] private IStorageManager storageManager = null!;

    private bool isCounting;
    private float changedAt;
    private int step, from, to;

    public void PostResolved()
    {
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChanged, isGlobalContext ? EventContextType.Global : EventContextType.Scene);
        ShowOwned();
    }

    protected override void OnCheck() => Require(amountText is not null && type != "" && numberOfValueChangeIterations > 0);

    protected override void OnEnable()
    {
        isCounting = false;
        ShowOwned();
    }

    protected override void OnFrame()
    {
        if (!isCounting) return;
        // The clock counts, and not the frames. Otherwise the number would lag behind on a slow computer.
        var now = 1 + (int)((Time.UnscaledNow - changedAt) / valueChangeDuration * numberOfValueChangeIterations);
        if (now == step) return;
        step = now;
        isCounting = step < numberOfValueChangeIterations;
        Show(isCounting ? from + (to - from) / numberOfValueChangeIterations * step : to);
    }

    private void OnCountChanged(StorageEventParametrs change)
    {
        if (change.ItemId != type || !IsRunning) return;
        if (fastChange)
        {
            Show(change.NewValue);
            return;
        }
        (isCounting, step, changedAt, from, to) = (true, 1, Time.UnscaledNow, change.OldValue, change.NewValue);
    }

    private void ShowOwned() => Show(storageManager.GetItemCount(type));

    private void Show(int count)
    {
        amountText.Value = OstrelUtils.FormatNumber(count);
        line?.Show(count > 0);
    }
}
