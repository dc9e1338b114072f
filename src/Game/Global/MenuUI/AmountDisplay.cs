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

    private bool valeIsChanging;
    private float timeThreshold, animationStepLength;
    private int currentStep, transactionAnimationSize, lastSetValue, newValueToSet;

    public void PostResolved()
    {
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChanged, isGlobalContext ? EventContextType.Global : EventContextType.Scene);
        animationStepLength = valueChangeDuration / numberOfValueChangeIterations;
        ShowOwned();
    }

    protected override void OnCheck() => Require(amountText is not null && type != "" && numberOfValueChangeIterations > 0);

    protected override void OnEnable()
    {
        valeIsChanging = false;
        ShowOwned();
    }

    protected override void OnFrame()
    {
        if (!valeIsChanging || Time.UnscaledNow <= timeThreshold) return;
        currentStep++;
        timeThreshold += animationStepLength;
        valeIsChanging = currentStep < numberOfValueChangeIterations;
        Show(valeIsChanging ? lastSetValue + transactionAnimationSize * currentStep : newValueToSet);
    }

    private void OnCountChanged(StorageEventParametrs change)
    {
        if (change.ItemId != type || !IsRunning) return;
        if (fastChange)
        {
            Show(change.NewValue);
            return;
        }
        (valeIsChanging, currentStep) = (true, 1);
        (lastSetValue, newValueToSet) = (change.OldValue, change.NewValue);
        transactionAnimationSize = (newValueToSet - lastSetValue) / numberOfValueChangeIterations;
        timeThreshold = Time.UnscaledNow + animationStepLength;
    }

    private void ShowOwned() => Show(storageManager.GetItemCount(type));

    private void Show(int count)
    {
        amountText.Value = OstrelUtils.FormatNumber(count);
        line?.Show(count > 0);
    }
}
