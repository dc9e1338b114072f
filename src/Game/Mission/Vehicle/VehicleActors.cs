namespace Ostrel.Zelkor.Mission;

/// <summary>An actor of the player that takes a vehicle by its runtime id.</summary>
public interface IVehicleIdPlayerActor : IPlayerActor
{
    /// <summary>The calling actor has stopped before.</summary>
    void Play(int vehicleId);
}

/// <summary>Walks the player to the vehicle and into it.</summary>
public interface IGoToCarPlayerActor : IVehicleIdPlayerActor;

public interface ITankPlayerActor : IVehicleIdPlayerActor;
public interface IHelicopterPlayerActor : IVehicleIdPlayerActor;
public interface IAircraftPlayerActor : IVehicleIdPlayerActor;
public interface IMechPlayerActor : IVehicleIdPlayerActor;
public interface IShipPlayerActor : IVehicleIdPlayerActor;
