namespace Ostrel.Zelkor.Mission;

/// <summary>The common part of planes and helicopters. The player has keys for the height, and opponents aim at the whole machine.</summary>
public abstract class FlyingPlayerActor : DriverPlayerActor, IJumperReactableManager
{
    [Inject] private IAircraftUIController aircraftUiController = null!;

    /// <summary>Up or down, −1 to 1.</summary>
    protected float climb;

    protected override IVehicleInteractUIController InteractControls => aircraftUiController;
    protected override Transform AimedAt => vehicleTransform;

    public override bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport)
    {
        if (!base.TeleportPlayer(position, rotation, isForceTeleport)) return false;
        cameraManager.GetCurrentMode().ResetCameraToDefaultPosition();
        return true;
    }

    protected override void TakeKeys()
    {
        base.TakeKeys();
        inputManager.SubscribeToInputEvent(InputType.VerticalHelicopter, UpdateYInput, true);
    }

    protected override void LeaveKeys()
    {
        base.LeaveKeys();
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalHelicopter, UpdateYInput);
        climb = 0;
    }

    private void UpdateYInput(float value) => climb = value;
}
