namespace Ostrel.Zelkor.Global;

/// <summary>The number of things that wait behind a button.</summary>
public sealed class CounterDisplay : Behaviour
{
    internal Text amountText = null!;

    /// <summary>Shown or hidden with the number on it.</summary>
    internal Element backgroundIcon = null!;

    public void Setup(int amount)
    {
        if (amount > 0) amountText.Write(amount);
        backgroundIcon.Show(amount > 0);
    }

    protected override void OnCheck() => Require(amountText is not null && backgroundIcon is not null);
}
