/*
 * Shows one reward with its picture and amount, and lets a plural amount count up. Setup fills the
 * tile and starts the count, OnFrame moves it on until animateTime is used up, and DoubleAmount
 * starts it again with twice the target.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>One thing that the player has got: its sign, and how much of it, counting up.</summary>
public sealed class RewardItemView : Behaviour
{
    private const float TotalAnimationTime = 1;

    internal Pictogram icon = null!;
    internal Text amountLabel = null!;

    /// <summary>Gems keep the colour that they have everywhere.</summary>
    internal Icon gems = null!;
    internal Colour gemsColour, plainColour;

    /// <summary>Small tiles have none.</summary>
    internal Text? nameLabel;

    private bool isPlural;
    /// <summary>
    /// The count runs from oldAmount to amount. The former catches up when a run ends, so doubling
    /// a finished 50 counts from 50 to 100.
    /// </summary>
    private int oldAmount, amount;
    private float animateTime;

    public void Setup(Icon? sprite, int amount, bool isPlural)
    {
        (this.isPlural, oldAmount, this.amount) = (isPlural, 0, amount);
        amountLabel.Element.Show(amount >= 1);
        if (amount >= 1)
        {
            animateTime = TotalAnimationTime;
            amountLabel.Write($"+{amount}");
        }
        icon.Element.Show(sprite is not null);
        if (sprite is not null) (icon.Icon, icon.Colour) = (sprite, sprite == gems ? gemsColour : plainColour);
    }

    public void Name(string name) => nameLabel?.Value = name;

    public void DoubleAmount()
    {
        if (isPlural) (amount, animateTime) = (amount * 2, TotalAnimationTime);
    }

    protected override void OnCheck() => Require(icon is not null && amountLabel is not null && gems is not null);

    protected override void OnFrame()
    {
        if (!isPlural || animateTime <= 0) return;
        // The progress is 1 - animateTime because a run lasts exactly one second: from 0 to 100
        // with 0.25 left, it writes +75. Another duration would need a division here.
        amountLabel.Write($"+{(int)MathF.Round(Maths.Lerp(oldAmount, amount, 1 - animateTime))}");
        animateTime -= Time.UnscaledDelta;
        if (animateTime > 0) return;
        oldAmount = amount;
        amountLabel.Value = $"+{OstrelUtils.FormatNumber(amount)}";
    }
}
