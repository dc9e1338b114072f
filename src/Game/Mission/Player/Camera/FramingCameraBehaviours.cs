namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the target from a direction that the mode chooses. The player cannot turn the view.</summary>
public abstract class FramingCameraBehaviour : Behaviour, ICameraBehaviour
{
    private protected readonly CameraPosture newPosture = new(default, Quaternion.Identity);

    private CameraStand stand = null!;

    public abstract string GetName();
    public virtual float GetSpeedMultiplier() => 0;
    public virtual bool IsModeForPlayer() => true;
    public virtual bool IgnoresPause() => false;
    public virtual float GetFieldOfView(Transform target, float usual) => usual;
    public string GetCurrentConfig() => "";
    public virtual void Init(CameraBehaviourReferences references) => stand = new(references);
    public virtual void OnActivate(Transform target) => stand.Reset();
    public virtual void OnDeactivate() { }
    public void SetNewTarget(Transform target) { }
    public void SetConfig(string configName, bool onActivate) { }

    public abstract CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput);

    /// <param name="offset">From the target to the middle of the picture: to the view's right, up, and along the view.</param>
    private protected CameraPosture Frame(Transform target, Quaternion rotation, Vector3 offset, float distance, float deltaTime)
    {
        newPosture.Set(stand.Behind(target, GetFramed(target, rotation, offset), rotation, distance, deltaTime), rotation);
        return newPosture;
    }

    private protected static Vector3 GetFramed(Transform target, Quaternion rotation, Vector3 offset)
    {
        var (right, view) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitZ, rotation));
        return target.Position + (right with { Y = 0 }) * offset.X + Vector3.UnitY * offset.Y + (view with { Y = 0 }) * offset.Z;
    }
}

/// <summary>Looks back at the player's face from the end of the stick.</summary>
public sealed class SelfieStickCameraBehaviour : FramingCameraBehaviour
{
    internal Vector3 offset;

    /// <summary>The axis around which the picture is tilted.</summary>
    internal Vector3 rotateOffset = Vector3.UnitX;

    /// <summary>Degrees by which the picture is tilted.</summary>
    internal float angle;
    internal float distance;

    public override string GetName() => CameraBehaviourNames.SelfieStickCameraName;

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var rotation = Maths.LookRotation(-target.Forward, Vector3.UnitY, newPosture.rotation) * Maths.AngleAxis(angle, rotateOffset);
        return Frame(target, rotation, offset, distance, deltaTime);
    }

    protected override void OnCheck() => Require(distance > 0 && rotateOffset != Vector3.Zero);
}

/// <summary>Changes how a speaker is shown. It belongs to the thing that the dialog camera follows.</summary>
public sealed class DialogFraming : Component
{
    /// <summary>Metres from the speaker to the camera.</summary>
    public float Distance;

    /// <summary>Metres between the upper and lower edge of the picture, measured where the speaker stands.</summary>
    public float Height;

    /// <summary>Metres from the speaker's feet to the middle of the picture: to the view's right, and up.</summary>
    public Vector2 Middle;

    /// <summary>Metres by which the line of sight falls on each metre.</summary>
    public float Drop;
}

/// <summary>Looks at the speaker's face, from a little above. After the dialog the camera is back where it was.</summary>
public sealed class DialogCameraBehaviour : FramingCameraBehaviour
{
    internal Vector3 Offset;
    internal float Distance;

    /// <summary>Metres by which the line of sight falls on each metre.</summary>
    internal float drop = 0.5f;

    private ICameraManager cameraManager = null!;
    private Vector3 lastCameraPosition;
    private Quaternion lastCameraRotation;

    public override string GetName() => CameraBehaviourNames.DialogCameraName;
    public override bool IsModeForPlayer() => false;
    public override bool IgnoresPause() => true;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        cameraManager = references.CameraManager;
    }

    public override void OnActivate(Transform target) =>
        (lastCameraPosition, lastCameraRotation) = (cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation());

    public override void OnDeactivate() => cameraManager.GetGameCameraTransform().Place(lastCameraPosition, lastCameraRotation);

    public override float GetFieldOfView(Transform target, float usual) =>
        target.Object.Get<DialogFraming>() is { } framing ? 2 * MathF.Atan2(framing.Height / 2, framing.Distance) * Maths.ToDegrees : usual;

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var (offset, distance, fall) = target.Object.Get<DialogFraming>() is { } framing
            ? (new(framing.Middle, 0), framing.Distance, framing.Drop) : (Offset, Distance, drop);
        var rotation = Maths.LookRotation(-target.Forward - fall * Vector3.UnitY, Vector3.UnitY, newPosture.rotation);
        newPosture.Set(GetFramed(target, rotation, offset) - Vector3.Transform(Vector3.UnitZ, rotation) * distance, rotation);
        return newPosture;
    }

    protected override void OnCheck() => Require(Distance > 0);
}

/// <summary>Looks at the player from one side of the world, whatever he does.</summary>
public sealed class HardControllThirdPersonCameraBehaviour : FramingCameraBehaviour
{
    internal Vector3 Offset;
    internal float Distance;
    internal Vector3 direction = Vector3.UnitZ;

    public override string GetName() => CameraBehaviourNames.HardControllThirdPersonCameraBehaviourName;
    public override float GetSpeedMultiplier() => 1;
    public void LookOnDirection(Vector3 direction) => this.direction = direction;

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput) =>
        Frame(target, Maths.LookRotation(direction, Vector3.UnitY, newPosture.rotation), Offset, Distance, deltaTime);

    protected override void OnCheck() => Require(Distance > 0 && direction != Vector3.Zero);
}
