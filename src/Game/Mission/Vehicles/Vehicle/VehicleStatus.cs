using static Ostrel.Zelkor.Mission.VehicleSit;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The record of a vehicle, with everything about it that lasts. It has exactly one owner at a time. Presenters come and go: each saves into the record,
/// and the next one reads from it.
/// </summary>
public abstract class VehicleStatus
{
    /// <summary>The id when nothing is playing.</summary>
    public const int NoSound = -1;

    /// <summary>The share of health below which the vehicle burns.</summary>
    public const float Aflame = 0.15f;

    private float freezeAmount;

    public VehiclePalette CurrentVehiclePalette { get; set; }

    /// <summary>The balloon that lifts the vehicle. While it has one, nobody can get in.</summary>
    public AerostatController? AerostatController { get; set; }

    /// <summary>The id of the sound of a siren or the like.</summary>
    public int SpecificProcessSoundID { get; set; } = NoSound;

    /// <summary>The id of the sound of the engine or rotor.</summary>
    public int EngineSoundID { get; set; } = NoSound;

    /// <summary>In m/s, for a car that drives by itself; −1 for the usual limit.</summary>
    public float OverrideSpeedLimit { get; set; } = -1;

    public bool PlayerCanUseRollAssist { get; set; } = true;
    public List<TurretPosition> MainGunsPositions { get; private set; } = [];
    public List<TurretPosition> SecondGunsPositions { get; private set; } = [];

    /// <summary>0 to 1.</summary>
    public float FreezeAmount
    {
        get => freezeAmount;
        set
        {
            value = Maths.Clamp01(value);
            if (Maths.AreClose(freezeAmount, 0) != Maths.AreClose(value, 0)) LastFreezeChange = Time.Now;
            freezeAmount = value;
        }
    }

    /// <summary>When the vehicle last began or ceased to be frozen.</summary>
    public float LastFreezeChange { get; private set; }

    public Vector3 LastWorldPosition { get; set; }
    public Quaternion LastWorldRotation { get; set; }

    /// <summary>How far each door is open. There is an entry for each of two seats, as in <see cref="DoorStates"/>.</summary>
    public List<float> DoorsRotation { get; } = [0, 0];

    public List<DoorState> DoorStates { get; } = [DoorState.CLOSE, DoorState.CLOSE];

    /// <summary>The people inside, by seat. An empty entry is an empty seat.</summary>
    public List<NPCStatus?>? NpcStatus { get; set; }

    /// <summary>The runtime id. It never changes.</summary>
    public int VehicleID { get; set; }

    public float CurrentHealth { get; set; }
    public bool IsDead { get; set; }
    public float DeadTime { get; set; }
    public required VehicleInfo Info { get; init; }
    public Vector3 LastVelocity { get; set; }
    public Vector3 LastAngularVelocity { get; set; }

    /// <summary>The player holds the vehicle from afar.</summary>
    public bool IsTelekinesisActive { get; set; }

    /// <summary>A quest wants the player to destroy the vehicle. A few good knocks with his own are enough.</summary>
    public bool IsHunted { get; set; }

    /// <summary>The point at which a car with a mind of its own joins the traffic again.</summary>
    public RoadPoint? RoadPointForReturnToTraffic { get; set; }

    /// <summary>A point beyond an obstacle that the car could not get past. It tries to join the traffic there first.</summary>
    internal RoadPoint? RoadPointBehindJam { get; set; }

    /// <summary>
    /// The seconds for which the driver had been held up when he left the traffic, and the place. If he comes back to the traffic at that place, the
    /// time goes on from there.
    /// </summary>
    internal (float Seconds, Vector3 Place) HeldUp { get; set; }

    private bool gunsWasSaved;

    /// <summary>The number of wheels that must be on the ground for the car to drive by itself.</summary>
    public int MinWheelsToDrive => Info.Prototype switch
    {
        VehiclePrototype.Car or VehiclePrototype.Tank => 3,
        VehiclePrototype.Moto or VehiclePrototype.Bicycle => 2,
        _ => 0,
    };

    /// <summary>The share of health left.</summary>
    public float HealthShare => MaxHealth() > 0 ? CurrentHealth / MaxHealth() : 0;

    public virtual float MaxHealth() => Info.DefaultHealth;
    public virtual bool PlayerCantUse() => Info.PlayerCantUseVehicle;

    /// <summary>A new record for this kind of vehicle, with full health.</summary>
    /// <exception cref="ArgumentException">Records for this kind are made elsewhere.</exception>
    public static VehicleStatus Create(VehicleInfo info, int id, Vector3 position, Quaternion rotation, VehiclePalette palette = default)
    {
        VehicleStatus made = info.Prototype switch
        {
            VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle => new CarStatus { Info = info },
            VehiclePrototype.Tank => new TankStatus { Info = info },
            VehiclePrototype.Mech => new MechStatus { Info = info },
            VehiclePrototype.Heli => new HelicopterStatus { Info = info },
            VehiclePrototype.Aircraft => new AircraftStatus { Info = info },
            VehiclePrototype.Ship => new ShipStatus { Info = info },
            var other => throw new ArgumentException($"{info.GetName()}: there is no record for a {other}."),
        };
        (made.VehicleID, made.CurrentHealth, made.CurrentVehiclePalette) = (id, info.DefaultHealth, palette);
        (made.LastWorldPosition, made.LastWorldRotation) = (position, rotation);
        return made;
    }

    /// <summary>Stores what the presenter shows.</summary>
    public virtual void SaveData(IVehiclePresenter presenter)
    {
        for (var i = 0; i < DoorStates.Count; i++) (DoorsRotation[i], DoorStates[i]) = (0, DoorState.OPEN);
        var root = presenter.GetRootGameObject().Transform;
        (LastWorldPosition, LastWorldRotation) = (root.Position, root.Rotation);
        var seats = presenter.GetSeats();
        for (var i = 0; i < seats.Length; i++) (DoorsRotation[i], DoorStates[i]) = (seats[i].GetCurrentAnimationProgress(), seats[i].GetCurrentDoorState());
        if (presenter is IRigidBody moving) (LastVelocity, LastAngularVelocity) = (moving.GetRigidBody().Velocity, moving.GetRigidBody().AngularVelocity);
        SaveGuns(presenter.GetMainGuns(), MainGunsPositions);
        SaveGuns(presenter.GetSecondGuns(), SecondGunsPositions);
        gunsWasSaved = true;
    }

    /// <summary>Makes a new presenter show the vehicle as it was last stored.</summary>
    public virtual void RestoreData(IVehiclePresenter presenter)
    {
        presenter.GetRootGameObject().Transform.Place(LastWorldPosition, LastWorldRotation);
        var seats = presenter.GetSeats();
        for (var i = 0; i < seats.Length; i++)
        {
            seats[i].SetCurrentAnimationProgress(DoorsRotation[i]);
            seats[i].SetCurrentDoorState(DoorStates[i]);
        }
        if (presenter is IRigidBody moving) (moving.GetRigidBody().Velocity, moving.GetRigidBody().AngularVelocity) = (LastVelocity, LastAngularVelocity);
        if (!gunsWasSaved) return;
        RestoreGuns(presenter.GetMainGuns(), MainGunsPositions);
        RestoreGuns(presenter.GetSecondGuns(), SecondGunsPositions);
    }

    /// <summary>Ends all sounds of the vehicle.</summary>
    public virtual void ResetSoundController() { }

    private static void SaveGuns(Turret[] guns, List<TurretPosition> positions)
    {
        if (guns.Length == 0) return;
        positions.Clear();
        foreach (var gun in guns) positions.Add(gun.CurrentPosition);
    }

    /// <summary>Restores the pose of each gun. A wreck may have lost some.</summary>
    private static void RestoreGuns(Turret[] guns, List<TurretPosition> positions)
    {
        for (var i = 0; i < Math.Min(guns.Length, positions.Count); i++) guns[i].CurrentPosition = positions[i];
    }
}
