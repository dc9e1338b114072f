namespace Ostrel.Zelkor.Mission;

/// <summary>A part that flies off when its vehicle explodes. The model is used again for other vehicles, so the part is put back then.</summary>
public sealed class ScatterringPart : VehiclePart
{
    public const float StartForce = 1000, DefaultMass = 100;

    public Body ControlledRigidBody = null!;
    public Vector3 LocalInitialPosition;
    public Quaternion LocalInitialRotation;
    private bool inited;

    public void Init()
    {
        if (inited) return;
        inited = true;
        ControlledRigidBody.Mass = DefaultMass;
        (LocalInitialPosition, LocalInitialRotation) = (ControlledRigidBody.Transform.LocalPosition, ControlledRigidBody.Transform.LocalRotation);
    }

    public void ResetPart()
    {
        if (!inited) return;
        (ControlledRigidBody.Transform.LocalPosition, ControlledRigidBody.Transform.LocalRotation) = (LocalInitialPosition, LocalInitialRotation);
    }

    public void DetachPart()
    {
        var from = Root?.Transform.Position ?? default;
        ControlledRigidBody.AddForce(Maths.Normalise(ControlledRigidBody.Transform.Position - from) * StartForce, ForceMode.Impulse);
        ControlledRigidBody.AddTorque(World.Current.Random.OnSphere() * StartForce, ForceMode.Impulse);
    }
}

/// <summary>The upper body of a walking machine, which turns to the target.</summary>
public sealed class MechTorso : VehiclePart
{
    internal Transform spine = null!;
    internal float turnTowerRate = 80;

    public void AimProcess(Vector3 aimPoint, float delta)
    {
        if (Root is not { Transform: var turned }) return;
        var way = spine.ToLocal(aimPoint) with { Y = 0 };
        turned.LocalRotation = Maths.RotateTowards(turned.LocalRotation, Maths.LookRotation(way, Vector3.UnitY, turned.LocalRotation), turnTowerRate * delta);
    }

    public void ResetRotation()
    {
        if (Root is not null) Root.Transform.LocalRotation = Quaternion.Identity;
    }
}

public sealed class MechArm : VehiclePart
{
    internal Transform spine = null!;
    internal float armTurnRate = 120, armTurnLimit = 30;

    public void AimProcess(Vector3 aimPoint, float delta)
    {
        if (Root is not { Transform: var turned }) return;
        var way = Maths.RotateTowards(Vector3.UnitZ, Maths.Normalise(spine.ToLocal(aimPoint) - turned.LocalPosition), armTurnLimit, 0);
        turned.LocalRotation = Maths.RotateTowards(turned.LocalRotation, Maths.LookRotation(way, Vector3.UnitY, turned.LocalRotation), armTurnRate * delta);
    }
}

/// <summary>The glow of the brake lamps. It always faces the viewer, and is wide from behind and narrow from the side.</summary>
public sealed class BackLightPart : VehiclePart
{
    /// <summary>The width of the glow, depending on the angle between the lamp and the view in degrees.</summary>
    internal Curve angleMultiply = Curve.Constant(1);

    private Light[]? backLights;

    private readonly record struct Light(Transform Transform, Quaternion DefaultRotation, Vector3 DefaultScale);

    public void Init()
    {
        if (backLights is not null) return;
        backLights = new Light[Root?.Children.Count ?? 0];
        for (var i = 0; i < backLights.Length; i++)
        {
            var flare = Root!.Children[i].Transform;
            backLights[i] = new(flare, flare.LocalRotation, flare.LocalScale);
        }
    }

    /// <param name="sightPoint">Where the camera is.</param>
    public void UpdateLights(Vector3 sightPoint)
    {
        if (backLights is null || !IsActivePart()) return;
        foreach (var (flare, turn, size) in backLights)
        {
            var sight = flare.Position - sightPoint;
            flare.Rotation = Maths.LookRotation(sight, Vector3.UnitY, flare.Rotation);
            var facing = Vector3.Transform(Vector3.UnitZ, turn * Quaternion.Conjugate(flare.LocalRotation) * flare.Rotation);
            var angle = Maths.Angle(sight with { Y = 0 }, facing with { Y = 0 });
            flare.LocalScale = size with { X = size.X * MathF.Max(0, angleMultiply[90 - angle]) };
        }
    }
}
