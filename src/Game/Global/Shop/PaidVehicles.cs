namespace Ostrel.Zelkor.Global;

/// <summary>
/// Vehicles that were paid and that he has not sat in yet. It is kept with what he owns, so that money and vehicle change hands
/// in one piece.
/// </summary>
public static class PaidVehicles
{
    private const string UnfetchedPrefix = "Unfetched:";

    public static bool IsUnfetched(this IStorageManager storage, string vehicleName) => storage.IsItemBought(UnfetchedPrefix + vehicleName);
    public static void SetPaid(this IStorageManager storage, string vehicleName) => storage.SetItemCount(UnfetchedPrefix + vehicleName, 1, false);
    public static void SetFetched(this IStorageManager storage, string vehicleName) => storage.SetItemCount(UnfetchedPrefix + vehicleName, 0, false);
}
