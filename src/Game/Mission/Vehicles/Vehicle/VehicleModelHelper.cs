namespace Ostrel.Zelkor.Mission;

/// <summary>Lists all parts of a vehicle's model that the game needs. The component belongs on the topmost object of the model.</summary>
public abstract class VehicleModelHelper : Component
{
    /// <summary>The share of health lost at which dents appear.</summary>
    private const float DentedFrom = 0.4f;

    /// <summary>The most wear that a vehicle shows. Only wrecks are burnt all over.</summary>
    private const float MostWear = 0.9f;

    /// <summary>The driver's seat, then the passenger's, if there is one.</summary>
    public VehicleSit[] Seats = [];

    public Hittable[] Hittables = [];
    public Collider[] AllColliders = [];

    /// <summary>Colliders on which lighter knocks are enough to throw out the people inside.</summary>
    public Collider[] DropRagdollColliders = [];

    public CollisionEnterRouter[] CollisionEnterRouters = [];
    public Collider[] IgnoreCollisionEnterColliders = [];

    /// <summary>Where smoke and fire come out.</summary>
    public Transform DamageParticlePoint = null!;

    public Turret[] MainGuns = [], SecondGuns = [];

    /// <summary>The parts that show the vehicle's colours, its frost and its dents.</summary>
    public MeshView[]? ColorizedParts = [];

    /// <summary>The shape of the first of these parts.</summary>
    public Shape?
        Whole, // when it is new
        Dented; // when it is dented

    public BeaconLights? BeaconLights;
    public FakeShadowSettings ShadowSettings;

    /// <summary>The box by which queries find the vehicle.</summary>
    public Vector3 SourceSize = new(2, 2, 3), SourceOffset = new(0, 1, 0);

    /// <summary>The parts that fly off when the vehicle explodes.</summary>
    public ScatterringPart[] PartsForScatterring = [];

    /// <summary>Ties the guns to the vehicle's body; null when there is none.</summary>
    public void SetupGuns(Body? vehicleBody)
    {
        foreach (var gun in MainGuns) gun.SetupTurret(vehicleBody);
        foreach (var gun in SecondGuns) gun.SetupTurret(vehicleBody);
    }

    public virtual void ResetGuns()
    {
        foreach (var gun in MainGuns) gun.ResetPositionsRotations();
        foreach (var gun in SecondGuns) gun.ResetPositionsRotations();
    }

    public virtual void MainGunsAimProcess(Vector3 aimPoint, float delta)
    {
        foreach (var gun in MainGuns) gun.AimProcess(aimPoint, delta);
    }

    public void SecondGunsAimProcess(Vector3 aimPoint, float delta)
    {
        foreach (var gun in SecondGuns) gun.AimProcess(aimPoint, delta);
    }

    /// <summary>A new list. A muzzle that several guns share is in it once.</summary>
    public List<Transform> GetMainGunsFireTransforms() => MuzzlesOf(MainGuns);

    public List<Transform> GetSecondGunsFireTransforms() => MuzzlesOf(SecondGuns);

    public bool IsDropRagdollCollider(Collider collider) => Array.IndexOf(DropRagdollColliders, collider) >= 0;

    public void ApplyColorToModel(VehiclePalette palette)
    {
        foreach (var part in ColorizedParts ?? [])
        {
            // A vehicle without a palette keeps the colours of its model.
            if (palette != default) part.Paint(palette.ColorRedChannel.Rgb, palette.ColorGreenChannel.Rgb);
            else if (part.Shape.Values is [var first, var second, ..]) part.Paint((uint)first, (uint)second);
        }
    }

    /// <param name="amount">0 to 1.</param>
    public void SetFreezeAmount(float amount)
    {
        foreach (var part in ColorizedParts ?? []) part["Frost"] = amount;
    }

    /// <summary>Shows scratches, soot and dents, from 0 for none to 1 for a vehicle that has lost all its health.</summary>
    public void SetWear(float share)
    {
        foreach (var part in ColorizedParts ?? [])
        {
            part["Soot"] = share * MostWear;
            if (Dented is null) continue;
            var look = share >= DentedFrom ? Dented : Whole;
            if (look is not null && part.Shape != look) part.Shape = look;
        }
    }

    public void InitDetachParts()
    {
        foreach (var part in PartsForScatterring) part.Init();
    }

    public void ResetDetachParts()
    {
        foreach (var part in PartsForScatterring) part.ResetPart();
    }

    public void DetachParts()
    {
        foreach (var part in PartsForScatterring) part.DetachPart();
    }

    protected override void OnCheck()
    {
        Require(Seats.Length <= 2);
        for (var i = 0; i < Seats.Length; i++) Require((int)Seats[i].GetSitPositionEnum() == i);
        Require(DamageParticlePoint is not null);
    }

    private static List<Transform> MuzzlesOf(Turret[] guns)
    {
        var muzzles = new List<Transform>();
        foreach (var gun in guns)
            foreach (var muzzle in gun.FireTransforms)
                if (!muzzles.Contains(muzzle)) muzzles.Add(muzzle);
        return muzzles;
    }
}

/// <summary>
/// A model with two sets of colliders, of which one is always on: a simple set while the vehicle is led along or lies about, and a full set while
/// somebody drives it.
/// </summary>
public abstract class DrivenModelHelper : VehicleModelHelper
{
    public VehiclePart SimpleBody = new(), ComplexBody = new();

    public void SetCollidersToSimpleBody()
    {
        ComplexBody.SetActivePart(false);
        SimpleBody.SetActivePart(true);
    }

    public void SetCollidersToComplexBody()
    {
        SimpleBody.SetActivePart(false);
        ComplexBody.SetActivePart(true);
    }
}

public class CarModelHelper : DrivenModelHelper
{
    /// <summary>The point of the car that has to follow its path when it drives by itself.</summary>
    public Transform WayPointDetector = null!;

    public BackLightPart BackLights = new();
    public CarVehicleParent Vehicle = null!;

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(WayPointDetector is not null && Vehicle is not null);
    }
}

public sealed class TankModelHelper : CarModelHelper;

public sealed class HelicopterModelHelper : DrivenModelHelper
{
    public HelicopterVehicleParent Vehicle = null!;
}

public sealed class AircraftModelHelper : DrivenModelHelper
{
    public AircraftVehicleParent Vehicle = null!;
}

public sealed class ShipModelHelper : DrivenModelHelper
{
    public ShipVehicleParent Vehicle = null!;
}

public sealed class MechModelHelper : DrivenModelHelper
{
    public MechVehicleParent Vehicle = null!;
    internal MechTorso torso = new();
    internal MechArm rightArm = new(), leftArm = new();

    public override void ResetGuns()
    {
        torso.ResetRotation();
        base.ResetGuns();
    }

    public override void MainGunsAimProcess(Vector3 aimPoint, float delta)
    {
        torso.AimProcess(aimPoint, delta);
        rightArm.AimProcess(aimPoint, delta);
        leftArm.AimProcess(aimPoint, delta);
        base.MainGunsAimProcess(aimPoint, delta);
    }
}

/// <summary>Marks the model of a wreck.</summary>
public sealed class DestroyedVehicleModelHelper : VehicleModelHelper;
