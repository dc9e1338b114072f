namespace Ostrel.Zelkor.Mission;

/// <summary>Holds a car by its brake while the player walks to it. A car that lies on its roof and can get up is waited for.</summary>
/// <param name="isLight">The player would push it along before him for ever. He puts it up himself when it lies.</param>
internal sealed class GoToCarDecorator(CarVehicleParent carParent, Body body, bool isLight)
{
    private const float TeleportDotThreshold = 0.7f, StandsFirmly = 0.9f;

    /// <summary>Degrees a second at which he puts it up, and metres in which there is ground below it.</summary>
    private const float PutUpSpeed = 250, Ground = 1.5f;

    private bool isPutUp;

    public void ProcessFixedUpdate()
    {
        if (isLight) body.IsKinematic = isPutUp || carParent.upDot > StandsFirmly && carParent.groundedWheels > 0;
        carParent.SetAccel(0, parking: true);
        carParent.SetSteer(0);
        carParent.FixedUpdateProcess(false);
    }

    /// <summary>One step of lifting it on to its wheels, where these are; false once it stands.</summary>
    public bool PutUp(LayerMask ground)
    {
        var vehicle = body.Transform;
        if (!isPutUp && vehicle.Up.Y > StandsFirmly) return false;
        body.IsKinematic = isPutUp = true;
        var ahead = vehicle.Forward with { Y = Maths.Clamp(vehicle.Forward.Y, -0.4f, 0.4f) };
        var upright = Maths.LookRotation(ahead);
        var left = Maths.Angle(vehicle.Rotation, upright);
        var share = MathF.Min(1, PutUpSpeed * Time.Delta / MathF.Max(left, 0.01f));
        var place = vehicle.Position;
        if (Physics.Ray(place + Vector3.UnitY * (Ground / 2), -Vector3.UnitY, Ground * 2, out var hit, new QueryFilter(ground, except: body))) place = Vector3.Lerp(place, hit.Point, share);
        vehicle.Place(place, Quaternion.Slerp(vehicle.Rotation, upright, share));
        return share < 1;
    }

    public void Release() => body.IsKinematic = false;

    /// <summary>True while the player has to wait at the door.</summary>
    /// <param name="dotPlayerCar">How upright the car is beside him.</param>
    public bool Chase(float dotPlayerCar) =>
        carParent.VehicleAssistForUpdate is { autoRollOver: true } assist && (dotPlayerCar < TeleportDotThreshold || assist.RolledOver);
}
