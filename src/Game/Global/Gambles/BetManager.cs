/*
 * Keeps the chosen bet of the current table and moves stakes and prizes between the storage and
 * the player's round. Init must come first, as it sets the game, whose currency is used, and the
 * list of bets. A round calls TakeStake, then Promise once or more, then Settle. The saved
 * OpenStake is what the player is still owed: first the stake, then the promised prize, and 0 once
 * settled.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>
/// Stakes and prizes of the open table. The result of a round is saved before the player sees it. If the game is closed in the middle of the round,
/// he is paid that result at the next start: no more and no less than if he had stayed.
/// </summary>
[PostResolveDependency(typeof(IStorageManager), typeof(IPreferenceManager))]
public sealed class BetManager : Behaviour, IBetManager, IPostResolved
{
    private const int NoBet = -1;

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private int[] bets = [];
    private IGamble? gamble;
    private ICurrentGambleView? currentGambleView;
    private int currentBetValue, currentBetIndex = NoBet;

    public void PostResolved()
    {
        // After a stake of 100 and a promise of 200, this pays the 200 that Settle would have
        // paid. A promised loss is 0 and pays nothing.
        var open = preferenceManager.LoadValue(GamblesKeysContainer.OpenStake, 0);
        if (open > 0) storageManager.ChangeItemCount(preferenceManager.LoadValue(GamblesKeysContainer.OpenStakeCurrency, ""), open, false);
        if (open != 0) preferenceManager.SaveValue(GamblesKeysContainer.OpenStake, 0);
    }

    public void Init(IGamble gamble, int[] bets, ICurrentGambleView currentGambleView) =>
        (this.gamble, this.bets, this.currentGambleView) = (gamble, bets, currentGambleView);

    public int[] GetBets() => bets;
    public int GetCurrentBetValue() => currentBetValue;

    public void ResetBet() => Choose(0, NoBet);

    public void SetCurrentBetByValue(int value)
    {
        // A value that is not in the list is still chosen, but its index is -1 like NoBet, so
        // GetNextBetValue then begins at the first bet.
        if (Owned < value) ResetBet();
        else Choose(value, Array.IndexOf(bets, value));
    }

    /// <summary>
    /// Gives the largest bet the player can afford only if the bets are in ascending order, and 0
    /// if he can afford none.
    /// </summary>
    public int GetMaxBetValue() => Array.FindLast(bets, bet => Owned >= bet);

    /// <summary>
    /// Goes round the list and ends with the current bet itself. With bets of 10, 50 and 100, 60
    /// owned and 50 chosen, it skips 100 and returns 10.
    /// </summary>
    public int GetNextBetValue()
    {
        for (var i = currentBetIndex + 1; i < bets.Length; i++)
            if (Owned >= bets[i]) return bets[i];
        for (var i = 0; i <= currentBetIndex; i++)
            if (Owned >= bets[i]) return bets[i];
        return 0;
    }

    public bool TakeStake()
    {
        // Checked again here, because the amount owned may have changed since the bet was chosen.
        if (gamble is null || currentBetValue <= 0 || Owned < currentBetValue) return false;
        preferenceManager.SaveValue(GamblesKeysContainer.OpenStake, currentBetValue);
        preferenceManager.SaveValue(GamblesKeysContainer.OpenStakeCurrency, gamble.CurrencyType);
        storageManager.ChangeItemCount(gamble.CurrencyType, -currentBetValue, true);
        return true;
    }

    public void Promise(int prize)
    {
        preferenceManager.SaveValue(GamblesKeysContainer.OpenStake, prize);
        preferenceManager.EmergencySave();
    }

    public void Settle(int prize)
    {
        // Cleared before the payment, so that the next start does not pay the same prize again.
        preferenceManager.SaveValue(GamblesKeysContainer.OpenStake, 0);
        if (prize > 0) storageManager.ChangeItemCount(gamble!.CurrencyType, prize, false);
        preferenceManager.EmergencySave();
    }

    private int Owned => gamble is null ? 0 : storageManager.GetItemCount(gamble.CurrencyType);

    private void Choose(int value, int index)
    {
        (currentBetValue, currentBetIndex) = (value, index);
        currentGambleView?.InteractButtons();
        currentGambleView?.HighlightBets(index);
    }
}
