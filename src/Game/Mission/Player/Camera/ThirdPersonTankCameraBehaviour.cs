namespace Ostrel.Zelkor.Mission;

/// <summary>Circles a vehicle with guns as the hand wants and never turns by itself, since the guns aim along the view.</summary>
public sealed class ThirdPersonTankCameraBehaviour : VehicleCameraBehaviour
{
    /// <summary>How many places it tries on its way to the vehicle, what it takes for a roof, and the seconds in which it comes and goes.</summary>
    private const int Places = 8;
    private const float Level = 0.5f, ComeTime = 0.15f, GoTime = 0.8f;

    private QueryFilter walls;
    private float near;

    public override string GetName() => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    public override bool NeedResetTargetBounds() => false;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        stand = new(references, growTime: 1) { LooksPastCloth = true };
        walls = new(references.Walls) { PastCloth = true };
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        near = 0;
        CameraUtils.TurnTowards(ref dummyStats, target.Rotation, 1);
    }

    /// <summary>Keeps looking as far up or down as before.</summary>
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

    /// <summary>It looks over the vehicle, so it can stand above a roof that hides all of it.</summary>
    private Vector3 ComeOffRoof(Vector3 place, Vector3 pivot, float deltaTime)
    {
        var (body, needed) = (targetTransform!.Position + Vector3.UnitY * (Offset.Y / 2), 0f);
        while (needed < 1 && Physics.Line(Maths.Lerp(place, pivot, needed), body, out var hit, walls) && hit.Normal.Y > Level) needed += 1f / Places;
        if (needed >= 1) needed = 0; // It stands under the roof itself.
        near = Maths.Lerp(near, needed, 1 - MathF.Exp(-deltaTime / (needed > near ? ComeTime : GoTime)));
        return Maths.Lerp(place, pivot, near);
    }
}
