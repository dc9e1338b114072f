namespace Ostrel.Zelkor.Mission;

/// <summary>Circles a vehicle with guns as the hand wants and never turns by itself, since the guns aim along the view.</summary>
public sealed class ThirdPersonTankCameraBehaviour : VehicleCameraBehaviour
{
    public override string GetName() => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    public override bool NeedResetTargetBounds() => false;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        stand = new(references, growTime: 1) { LooksPastCloth = true };
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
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
        postureToCheck.Set(stand.Behind(targetTransform, pivot, rotation, Distance, deltaTime), rotation);
        return postureToCheck;
    }
}
