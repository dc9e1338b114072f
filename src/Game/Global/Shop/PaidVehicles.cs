namespace Ostrel.Zelkor.Global;

/// <summary>
/// Vehicles that the player has paid for and not sat in yet. The list is saved with his other belongings, so that money and vehicle change hands
/// together.
/// </summary>
public static class PaidVehicles
{
    private const string UnfetchedPrefix = "Unfetched:";

    public static bool IsUnfetched(this IStorageManager storage, string vehicleName) => storage.IsItemBought(UnfetchedPrefix + vehicleName);
    public static void SetPaid(this IStorageManager storage, string vehicleName) => storage.SetItemCount(UnfetchedPrefix + vehicleName, 1, false);
    public static void SetFetched(this IStorageManager storage, string vehicleName) => storage.SetItemCount(UnfetchedPrefix + vehicleName, 0, false);
}
