namespace Ostrel.Zelkor.Mission;

/// <summary>Makes wrecks of vehicles whose health has run out, and clears them away.</summary>
public interface IDestroyedVehiclesManager : IBean
{
    /// <summary>
    /// Blows the vehicle up where its record says it is. The caller has saved into the record before and forgets it
    /// now. Returns the wreck, which goes back to its pool after a few seconds: hang nothing below it for longer.
    /// </summary>
    Transform DestroyVehicle(VehicleStatus vehicleStatus);
}
