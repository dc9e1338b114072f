namespace Ostrel.Zelkor.Mission;

/// <summary>Makes wrecks of vehicles whose health has run out, and clears them away.</summary>
public interface IDestroyedVehiclesManager : IBean
{
    /// <summary>
    /// Blows the vehicle up at the place that its record names. Before this call, the caller saves the vehicle's state into the record and gives the
    /// vehicle up. The wreck that is returned goes back to its pool after a few seconds, so do not attach anything to it for longer.
    /// </summary>
    Transform DestroyVehicle(VehicleStatus vehicleStatus);
}
