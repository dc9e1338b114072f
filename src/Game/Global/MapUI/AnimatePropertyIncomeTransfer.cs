/*
 * Shows the collected sum and lowers it in steps 0.2 seconds apart, in unscaled time.
 * StartTransfer sets up the count and shows the element, and OnFrame takes the steps and hides the
 * element after the last one.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Counts the collected money down to 0 while it goes to the player.</summary>
public sealed class AnimatePropertyIncomeTransfer : Behaviour
{
    private const int NumberOfValueChangeIterations = 10;
    private const float ValueChangeDuration = 2, AnimationStepLength = ValueChangeDuration / NumberOfValueChangeIterations;

    internal Text textWithMoneyAmount = null!;

    private float timeThreshold;
    /// <summary>
    /// Despite its name, lastSetValue keeps the starting sum during the whole count.
    /// </summary>
    private int currentStep, transactionAnimationSize, lastSetValue;
    private bool valeIsChanging;

    public void StartTransfer(int sum)
    {
        (currentStep, transactionAnimationSize, lastSetValue) = (1, -(sum / NumberOfValueChangeIterations), sum);
        (timeThreshold, valeIsChanging) = (Time.UnscaledNow + AnimationStepLength, true);
        textWithMoneyAmount.Value = OstrelUtils.FormatNumber(sum);
        Need<Element>().Show();
    }

    protected override void OnCheck() => Require(textWithMoneyAmount is not null);

    protected override void OnFrame()
    {
        if (!valeIsChanging || Time.UnscaledNow <= timeThreshold) return;
        currentStep++;
        // Adding to the old threshold, not to the present time, keeps late frames from stretching
        // the count.
        timeThreshold += AnimationStepLength;
        // Each amount is worked out from the starting sum. For 100 the step is -10, and as
        // currentStep starts at 1, the amounts after 100 are 80, 70 and so on to 0 at step 10.
        textWithMoneyAmount.Value = OstrelUtils.FormatNumber(lastSetValue + transactionAnimationSize * currentStep);
        if (currentStep < NumberOfValueChangeIterations) return;
        (currentStep, valeIsChanging) = (0, false);
        Need<Element>().Show(false);
    }
}
