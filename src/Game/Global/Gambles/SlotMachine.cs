namespace Ostrel.Zelkor.Global;

public enum SlotSymbol { Diamond = 0, Cherry = 1, Seven = 2, Lemon = 3, Horseshoe = 4, Heart = 5 }

/// <summary>Symbols that win together, and what they pay.</summary>
public sealed record WinSlotsCombination(SlotSymbol[] SlotCombination, int[] Prizes) : PrizeLine(Prizes)
{
    /// <summary>Whether the reels show this combination, in any order. If one list is longer, its other symbols do not matter.</summary>
    public bool Matches(SlotSymbol[] reels)
    {
        var (longer, shorter) = reels.Length >= SlotCombination.Length ? (reels, SlotCombination) : (SlotCombination, reels);
        var count = 0;
        foreach (var slot in longer)
            if (Array.IndexOf(shorter, slot) >= 0) count++;
        return count == shorter.Length;
    }
}

public interface ISlotMachine : IPrizeTable
{
    /// <summary>Takes the stake and draws the symbols; false if there is no stake.</summary>
    bool GenerateCombination(SlotSymbol[] slots);

    /// <summary>Pays what was drawn, once.</summary>
    void CheckCombination(SlotSymbol[] slots);
}

public interface ISlotMachineView : ICurrentGambleView;

/// <summary>A slot machine. Its result is decided when the reels start.</summary>
public sealed class SlotMachine : TableGame, ISlotMachine
{
    private const int SlotsInReel = 6;

    /// <summary>The first combination that matches the reels pays.</summary>
    internal WinSlotsCombination[] winSlotsCombinations = [];

    [Inject] private ISlotMachineView slotMachineView = null!;

    private bool isPlaying;

    protected override ICurrentGambleView Table => slotMachineView;

    public override GambleType GetGambleType() => GambleType.SlotMachine;

    public int GetPrize(int line) => winSlotsCombinations[line].GetPrize(BetManager.GetCurrentBetValue(), BetManager.GetBets());

    public bool GenerateCombination(SlotSymbol[] slots)
    {
        if (isPlaying || !BetManager.TakeStake()) return false;
        isPlaying = true;
        for (var i = 0; i < slots.Length; i++) slots[i] = (SlotSymbol)Chance.Range(0, SlotsInReel);
        BetManager.Promise(PrizeOf(RowOf(slots)));
        return true;
    }

    public void CheckCombination(SlotSymbol[] slots)
    {
        if (!isPlaying) return;
        isPlaying = false;
        var row = RowOf(slots);
        var prize = PrizeOf(row);
        Settle(prize, isPrize: true);
        slotMachineView.ShowResult(prize);
        if (row >= 0) slotMachineView.HighlightCombination(row);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(winSlotsCombinations.Length > 0);
    }

    private int RowOf(SlotSymbol[] slots) => Array.FindIndex(winSlotsCombinations, row => row.Matches(slots));
    private int PrizeOf(int row) => row < 0 ? 0 : GetPrize(row);
}
