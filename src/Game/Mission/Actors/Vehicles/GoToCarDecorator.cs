namespace Ostrel.Zelkor.Mission;

/// <summary>Holds a car by its brake while the player walks to it. Who lies on his roof and can get up is waited for.</summary>
internal sealed class GoToCarDecorator(CarVehicleParent carParent)
{
    private const float TeleportDotThreshold = 0.7f;

    public void ProcessFixedUpdate()
    {
        carParent.SetAccel(0, parking: true);
        carParent.SetSteer(0);
        carParent.FixedUpdateProcess(false);
    }

    /// <summary>True while the player has to wait at the door.</summary>
    /// <param name="dotPlayerCar">How upright the car is beside him.</param>
    public bool Chase(float dotPlayerCar) =>
        carParent.VehicleAssistForUpdate is { autoRollOver: true } assist && (dotPlayerCar < TeleportDotThreshold || assist.RolledOver);
}
