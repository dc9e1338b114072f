namespace Ostrel.Zelkor.Mission;

/// <summary>An actor of the player that takes a vehicle by its runtime id.</summary>
public interface IVehicleIdPlayerActor : IPlayerActor
{
    /// <summary>The calling actor has stopped before.</summary>
    void Play(int vehicleId);
}

/// <summary>Walks the player to the vehicle and into it.</summary>
public interface IGoToCarPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>He is still on his way, and could stop to talk.</summary>
    bool IsWalking { get; }

    /// <summary>Like a start with the id, without the way there.</summary>
    void SitDownIn(int vehicleId);
}

/// <summary>Drives cars, motorbikes and bicycles.</summary>
public interface ICarPlayerActor : IPlayerActor
{
    /// <summary>The player sits in the driver's seat. Record and presenter are the actor's from now on.</summary>
    void Play(CarStatus status, IComplexCarPresenter presenter);

    /// <summary>The engine lies under water and pulls no more.</summary>
    bool IsEngineDrowned { get; }

    /// <summary>How fast, in m/s, a jump would lift the vehicle now.</summary>
    float JumpSpeed { get; }

    /// <summary>When he last ran into something hard enough to hear it.</summary>
    float LastCrash { get; }
}

/// <summary>Brings the player out of a vehicle, and the vehicle back to an owner.</summary>
public interface IGetOutFromCarPlayerActor : IPlayerActor
{
    /// <summary>The calling actor has stopped before. Record and presenter are this actor's from now on.</summary>
    /// <param name="controller">Keeps the hands on the wheel, and lets go now.</param>
    void Play(VehicleStatus status, IPhysicsVehiclePresenter vehiclePresenterInstance, HumanoidInVehicleIKController? controller);
}

public interface ITankPlayerActor : IVehicleIdPlayerActor;

public interface IHelicopterPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>For a helicopter that the player has already walked into.</summary>
    void Play(HelicopterStatus helicopterStatus, IComplexHelicopterPresenter helicopterPresenter);
}

public interface IAircraftPlayerActor : IVehicleIdPlayerActor;

public interface IMechPlayerActor : IVehicleIdPlayerActor
{
    /// <summary>For a mech that somebody else has already taken and set up.</summary>
    void Play(MechStatus status, IComplexMechPresenter presenter);
}

public interface IShipPlayerActor : IVehicleIdPlayerActor;
