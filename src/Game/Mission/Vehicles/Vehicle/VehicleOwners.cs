namespace Ostrel.Zelkor.Mission;

/// <summary>Questions to all managers that own vehicles.</summary>
public static class VehicleOwners
{
    /// <summary>Whether the player could get into this vehicle right now.</summary>
    public static bool LetPlayerIn(this IVehicleManager[] owners, int id)
    {
        foreach (var owner in owners)
            if (owner.IsContainsParentId(id)) return owner.IsPlayerCanGetInVehicle(id);
        return false;
    }

    /// <summary>The kind of a vehicle; null if nobody owns it.</summary>
    public static VehicleInfo? InfoOf(this IVehicleManager[] owners, int id)
    {
        foreach (var owner in owners)
            if (owner.GetVehicleInfo(id) is { } info) return info;
        return null;
    }
}
