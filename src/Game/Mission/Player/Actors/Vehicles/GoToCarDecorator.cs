namespace Ostrel.Zelkor.Mission;

/// <summary>Holds a car by its brake while the player walks to it. Who lies on his roof and can get up is waited for.</summary>
/// <param name="isLight">The player would push it along before him for ever.</param>
internal sealed class GoToCarDecorator(CarVehicleParent carParent, Body body, bool isLight)
{
    private const float TeleportDotThreshold = 0.7f, StandsFirmly = 0.9f;

    public void ProcessFixedUpdate()
    {
        // What lies on its side has to get up first.
        if (isLight) body.IsKinematic = carParent.upDot > StandsFirmly && carParent.groundedWheels > 0;
        carParent.SetAccel(0, parking: true);
        carParent.SetSteer(0);
        carParent.FixedUpdateProcess(false);
    }

    public void Release() => body.IsKinematic = false;

    /// <summary>True while the player has to wait at the door.</summary>
    /// <param name="dotPlayerCar">How upright the car is beside him.</param>
    public bool Chase(float dotPlayerCar) =>
        carParent.VehicleAssistForUpdate is { autoRollOver: true } assist && (dotPlayerCar < TeleportDotThreshold || assist.RolledOver);
}
