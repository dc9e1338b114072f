namespace Ostrel.Zelkor.Mission;

/// <summary>The pose of a turret's tower and barrel, each in its parent's space.</summary>
public readonly record struct TurretPosition(Vector3 TowerStartLocalPosition, Quaternion TowerStartLocalRotation, Quaternion BarrelStartLocalRotation);

/// <summary>A gun of a vehicle. It moves only while somebody aims it.</summary>
public abstract class Turret : Component
{
    internal Transform? turretBase, turretBarrel, turretTower;
    internal Transform[] firePositionTransforms = [];
    internal TurretPosition initPosition;

    /// <summary>Shots leave from these transforms, in their forward direction.</summary>
    public Transform[] FireTransforms => firePositionTransforms;

    public TurretPosition CurrentPosition
    {
        get => turretTower is null || turretBarrel is null ? initPosition
            : new(turretTower.LocalPosition, turretTower.LocalRotation, turretBarrel.LocalRotation);
        set
        {
            if (turretTower is null || turretBarrel is null) return;
            (turretTower.LocalPosition, turretTower.LocalRotation) = (value.TowerStartLocalPosition, value.TowerStartLocalRotation);
            turretBarrel.LocalRotation = value.BarrelStartLocalRotation;
        }
    }

    public void ResetPositionsRotations() => CurrentPosition = initPosition;

    /// <summary>Stores the present pose as the first one. Templates call it.</summary>
    internal void InitPositionsRotations()
    {
        if (turretTower is null || turretBarrel is null) return;
        initPosition = new(turretTower.LocalPosition, turretTower.LocalRotation, turretBarrel.LocalRotation);
    }

    /// <summary>Ties the turret to the vehicle's body; null when the vehicle is put away.</summary>
    public abstract void SetupTurret(Body? vehicleBody);

    /// <summary>Turns towards a point in the world.</summary>
    /// <param name="delta">Seconds since the last call.</param>
    public abstract void AimProcess(Vector3 aimPoint, float delta);

    /// <summary>Pitches the barrel towards a point, within its limits.</summary>
    /// <param name="seen">The point in the space of the barrel's parent.</param>
    private protected static void Pitch(Transform barrel, Vector3 seen, float elevation, float depression, float by)
    {
        var way = Maths.RotateTowards(Vector3.UnitZ, Maths.Normalise(seen with { X = 0 }), seen.Y >= 0 ? elevation : depression, 0);
        barrel.LocalRotation = Maths.RotateTowards(barrel.LocalRotation, Maths.LookRotation(way, Vector3.UnitY, barrel.LocalRotation), by);
    }
}

/// <summary>A gun that cannot turn.</summary>
public sealed class SimpleTurret : Turret
{
    public override void SetupTurret(Body? vehicleBody) { }
    public override void AimProcess(Vector3 aimPoint, float delta) { }
}

/// <summary>A tower that turns by itself, at a steady rate.</summary>
public sealed class NonPhysicsTurret : Turret
{
    /// <summary>Degrees a second.</summary>
    internal float turnRate = 30, turnTowerRate = 30;

    /// <summary>Degrees that the barrel can go up and down.</summary>
    internal float elevation = 60, depression = 5;

    internal bool limitTraverse;
    internal float leftTraverse = 60, rightTraverse = 60;

    public override void SetupTurret(Body? vehicleBody)
    {
        if (turretTower is not null) turretTower.LocalRotation = Quaternion.Identity;
    }

    public override void AimProcess(Vector3 aimPoint, float delta)
    {
        if (turretTower is null || turretBarrel is null || turretBase is null) return;
        var seen = turretBase.ToLocal(aimPoint);
        var way = Maths.Normalise(seen with { Y = 0 });
        if (limitTraverse) way = Maths.RotateTowards(Vector3.UnitZ, way, seen.X >= 0 ? rightTraverse : leftTraverse, 0);
        turretTower.LocalRotation = Maths.RotateTowards(turretTower.LocalRotation,
            Maths.LookRotation(way, Vector3.UnitY, turretTower.LocalRotation), turnTowerRate * delta);
        Pitch(turretBarrel, turretTower.ToLocal(aimPoint), elevation, depression, turnRate * delta);
    }

    protected override void OnCheck() => Require(turretTower is null || turretBarrel is null || turretBase is not null);
}

/// <summary>A heavy tower on a hinge, which swings and overshoots with the vehicle.</summary>
public sealed class PhysicsTurret : Turret
{
    internal Body turretRigidBody = null!;
    internal HingeJoint turretJoint = null!;
    internal float turnRate = 30;
    internal float elevation = 60, depression = 5;
    internal float rotationTorque = 10;
    internal ForceMode forceMode = ForceMode.Force;

    public override void SetupTurret(Body? vehicleBody)
    {
        turretJoint.To = vehicleBody;
        turretRigidBody.IsKinematic = vehicleBody is null;
    }

    public override void AimProcess(Vector3 aimPoint, float delta)
    {
        if (turretBarrel is null || turretBase is null) return;
        var tower = turretRigidBody.Transform;
        turretRigidBody.AddTorque(tower.Up * (rotationTorque * Maths.Normalise(tower.ToLocal(aimPoint)).X), forceMode);
        Pitch(turretBarrel, turretBase.ToLocal(aimPoint), elevation, depression, turnRate * delta);
    }

    protected override void OnCheck() => Require(turretRigidBody is not null && turretJoint is not null);
}
