namespace Ostrel.Zelkor.Mission;

/// <summary>Circles a vehicle with guns. Only the player turns it, because the guns aim along the view.</summary>
public sealed class ThirdPersonTankCameraBehaviour : VehicleCameraBehaviour
{
    /// <summary>The number of places, on the way to the vehicle, that the camera tries.</summary>
    private const int Places = 8;

    private const float
        Level = 0.5f, // the upward share of a surface's normal from which on it is a roof
        ComeTime = 0.15f, // seconds for most of the way to such a place
        GoTime = 0.8f; // seconds for most of the way back

    private QueryFilter walls;
    private float near;

    public override string GetName() => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    public override bool NeedResetTargetBounds() => false;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        stand = new(references, growTime: 1) { LooksPastCloth = true };
        walls = references.Walls with { PastCloth = true };
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        near = 0;
        CameraUtils.TurnTowards(ref dummyStats, target.Rotation, 1);
    }

    /// <summary>Keeps the view's angle up or down.</summary>
    public override void ResetCameraToDefaultPosition()
    {
        dummyStats.RotationY = CameraUtils.GetAngles(targetTransform!.Rotation).Heading;
        dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
    }

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var rotation = CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        var pivot = targetTransform!.Position + Vector3.UnitY * Offset.Y;
        postureToCheck.Set(ComeOffRoof(stand.Behind(targetTransform, pivot, rotation, Distance, deltaTime), pivot, deltaTime), rotation);
        return postureToCheck;
    }

    /// <summary>Brings the camera nearer if it stands above a roof that hides the whole vehicle.</summary>
    private Vector3 ComeOffRoof(Vector3 place, Vector3 pivot, float deltaTime)
    {
        var (body, needed) = (targetTransform!.Position + Vector3.UnitY * (Offset.Y / 2), 0f);
        while (needed < 1 && Physics.Line(Maths.Lerp(place, pivot, needed), body, out var hit, walls) && hit.Normal.Y > Level) needed += 1f / Places;
        if (needed >= 1) needed = 0; // the camera itself stands under the roof
        near = Maths.Lerp(near, needed, 1 - MathF.Exp(-deltaTime / (needed > near ? ComeTime : GoTime)));
        return Maths.Lerp(place, pivot, near);
    }
}
