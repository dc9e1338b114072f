namespace Ostrel.Zelkor.Global;

/// <summary>A lent thing, and the things that had to make room for it.</summary>
[Saved]
public sealed class Loan
{
    public string Item = "";
    public bool IsGiven, IsPutOn;
    public List<string> LaidAside = [];
}

[PostResolveDependency(typeof(ISlotsManager), typeof(IStorageManager), typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class LoanManager : Behaviour, ILoanManager, IPostResolved
{
    private const string LoansKey = "LentItems";

    private List<Loan> loans = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    public bool HasLent => loans.Count > 0;

    public void PostResolved()
    {
        loans = preferenceManager.LoadValue(LoansKey, loans);
        TakeBack();
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChange, EventContextType.Global);
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
    }

    public void Lend(string itemID)
    {
        var loan = loans.Find(loan => loan.Item == itemID);
        if (loan is null) loans.Add(loan = new() { Item = itemID });
        if (!storageManager.IsItemBought(itemID))
        {
            loan.IsGiven = true;
            storageManager.ChangeItemCount(itemID, 1, false);
        }
        if (!slotsManager.IsItemEquipped(itemID))
        {
            loan.IsPutOn = true;
            List<string> worn = [.. databaseManager.GetAllInfoByType<IInfo>().Select(static info => info.GetName()).Where(slotsManager.IsItemEquipped)];
            slotsManager.EquipItem(itemID);
            // The player may wear the same pack already, for its looks. It comes off with the loan, so it must be put on again.
            var pack = databaseManager.GetInfo<IInfo>(itemID) is SupportItemInfo item ? item.GetClothName() : "";
            loan.LaidAside.AddRange(worn.Where(id => id == pack || !slotsManager.IsItemEquipped(id)));
        }
        preferenceManager.SaveValue(LoansKey, loans);
    }

    public void TakeBack()
    {
        if (!HasLent) return;
        var returned = loans;
        preferenceManager.SaveValue(LoansKey, loans = []);
        foreach (var loan in returned)
        {
            if (loan.IsGiven) storageManager.ChangeItemCount(loan.Item, -1, false);
            // Clothes that the player has put on since stay on.
            if (!loan.IsPutOn || !slotsManager.IsItemEquipped(loan.Item)) continue;
            slotsManager.UnequipItem(loan.Item);
            foreach (var item in loan.LaidAside)
                if (!slotsManager.IsItemEquipped(item)) slotsManager.EquipItem(item);
        }
    }

    private void OnSceneUnload(SceneEventParametrs unloaded) => TakeBack();

    /// <summary>The lent pieces are used up first; pieces that come later are the player's own.</summary>
    private void OnCountChange(StorageEventParametrs change)
    {
        if (!HasLent || change.NewValue >= change.OldValue || loans.Find(loan => loan.IsGiven && loan.Item == change.ItemId) is not { } used) return;
        used.IsGiven = false;
        preferenceManager.SaveValue(LoansKey, loans);
    }
}
