using static Ostrel.Zelkor.Mission.VehicleSit;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Everything lasting about one vehicle. It has exactly one owner at a time and outlives the presenters that show it:
/// each saves into the record what it shows, and the next one takes it from there.
/// </summary>
public abstract class VehicleStatus
{
    /// <summary>Nothing is playing.</summary>
    public const int NoSound = -1;

    /// <summary>The share of health at which flames come out.</summary>
    public const float Aflame = 0.15f;

    private float freezeAmount;

    public VehiclePalette CurrentVehiclePalette { get; set; }

    /// <summary>The balloon that lifts it. Meanwhile one cannot get in.</summary>
    public AerostatController? AerostatController { get; set; }

    /// <summary>The playback of a siren or the like.</summary>
    public int SpecificProcessSoundID { get; set; } = NoSound;

    /// <summary>The playback of engine or rotor.</summary>
    public int EngineSoundID { get; set; } = NoSound;

    /// <summary>For a car that drives by itself; −1 for none.</summary>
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

    /// <summary>When it last began or ceased to be frozen.</summary>
    public float LastFreezeChange { get; private set; }

    public Vector3 LastWorldPosition { get; set; }
    public Quaternion LastWorldRotation { get; set; }

    /// <summary>How far each door is open. Like <see cref="DoorStates"/>, one entry for each of two seats.</summary>
    public List<float> DoorsRotation { get; } = [0, 0];

    public List<DoorState> DoorStates { get; } = [DoorState.CLOSE, DoorState.CLOSE];

    /// <summary>The people inside, by seat. An empty entry is an empty seat.</summary>
    public List<NPCStatus?>? NpcStatus { get; set; }

    /// <summary>The runtime id, the same for all its life.</summary>
    public int VehicleID { get; set; }

    public float CurrentHealth { get; set; }
    public bool IsDead { get; set; }
    public float DeadTime { get; set; }
    public required VehicleInfo Info { get; init; }
    public Vector3 LastVelocity { get; set; }
    public Vector3 LastAngularVelocity { get; set; }

    /// <summary>The player holds it from afar.</summary>
    public bool IsTelekinesisActive { get; set; }

    /// <summary>The player is to wreck it, and a few good knocks with his bumper are enough.</summary>
    public bool IsHunted { get; set; }

    /// <summary>Its driver has just parked it in a gap at the kerb.</summary>
    public bool IsAtKerb { get; set; }

    /// <summary>Where a car with a mind of its own joins the traffic again.</summary>
    public RoadPoint? RoadPointForReturnToTraffic { get; set; }

    /// <summary>Where it tries to do so first: behind what it could not get past.</summary>
    internal RoadPoint? RoadPointBehindJam { get; set; }

    /// <summary>Seconds that its driver had been held up when he left the traffic, and where: if he comes back to it there, he still is.</summary>
    internal (float Seconds, Vector3 Place) HeldUp { get; set; }

    private bool gunsWasSaved;

    /// <summary>Whether it drives by itself only with so many wheels on the ground.</summary>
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

    /// <summary>A new record of the class that this kind of vehicle has, with full health.</summary>
    /// <exception cref="ArgumentException">This kind has a record of its own elsewhere.</exception>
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

    /// <summary>Keeps what the presenter shows.</summary>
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

    /// <summary>Makes a presenter that was just set up show the vehicle as it was last saved.</summary>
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

    /// <summary>The vehicle falls silent.</summary>
    public virtual void ResetSoundController() { }

    private static void SaveGuns(Turret[] guns, List<TurretPosition> positions)
    {
        if (guns.Length == 0) return;
        positions.Clear();
        foreach (var gun in guns) positions.Add(gun.CurrentPosition);
    }

    /// <summary>A wreck may have lost some.</summary>
    private static void RestoreGuns(Turret[] guns, List<TurretPosition> positions)
    {
        for (var i = 0; i < Math.Min(guns.Length, positions.Count); i++) guns[i].CurrentPosition = positions[i];
    }
}
