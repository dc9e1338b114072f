namespace Ostrel.Zelkor.Mission;

/// <summary>An actor of the player that takes a vehicle by its runtime id.</summary>
public interface IVehicleIdPlayerActor : IPlayerActor
{
    /// <summary>The calling actor must have stopped before.</summary>
    void Play(int vehicleId);
}

/// <summary>Walks the player to the vehicle and into it.</summary>
public interface IGoToCarPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>What the player is getting into.</summary>
    VehicleInfo? Vehicle { get; }

    /// <summary>Whether the player is still on his way, and can be stopped.</summary>
    bool IsWalking { get; }

    /// <summary>Puts the player into the vehicle at once, without the way there.</summary>
    void SitDownIn(int vehicleId);
}

/// <summary>Drives cars, motorbikes and bicycles.</summary>
public interface ICarPlayerActor : IPlayerActor
{
    /// <summary>The player sits in the driver's seat. Record and presenter are the actor's from now on.</summary>
    void Play(CarStatus status, IComplexCarPresenter presenter);

    /// <summary>Whether the engine is under water and has stopped.</summary>
    bool IsEngineDrowned { get; }

    /// <summary>The speed, in m/s, that a jump would give the vehicle now.</summary>
    float JumpSpeed { get; }

    /// <summary>The time of the last crash that was loud enough to hear.</summary>
    float LastCrash { get; }
}

/// <summary>Brings the player out of a vehicle, and the vehicle back to an owner.</summary>
public interface IGetOutFromCarPlayerActor : IPlayerActor
{
    /// <summary>The calling actor must have stopped before. Record and presenter are this actor's from now on.</summary>
    /// <param name="controller">Keeps the hands on the wheel, and lets go now.</param>
    void Play(VehicleStatus status, IPhysicsVehiclePresenter vehiclePresenterInstance, HumanoidInVehicleIKController? controller);
}

public interface ITankPlayerActor : IVehicleIdPlayerActor;

public interface IHelicopterPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>Flies a helicopter in which the player already sits.</summary>
    void Play(HelicopterStatus helicopterStatus, IComplexHelicopterPresenter helicopterPresenter);
}

public interface IAircraftPlayerActor : IVehicleIdPlayerActor;

public interface IMechPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>Drives a mech that the calling actor has already taken and set up.</summary>
    void Play(MechStatus status, IComplexMechPresenter presenter);
}

public interface IShipPlayerActor : IVehicleIdPlayerActor;
