namespace Ostrel.Zelkor.Mission;

/// <summary>Brakes a car while the player walks to it. If it lies on its roof and can right itself, he waits for that.</summary>
/// <param name="isLight">
/// Whether the vehicle is a light one. It is held in its place, or the player would push it along, and he puts it up himself if it lies on its side.
/// </param>
internal sealed class GoToCarDecorator(CarVehicleParent carParent, Body body, bool isLight)
{
    private const float TeleportDotThreshold = 0.7f, StandsFirmly = 0.9f;

    private const float
        PutUpSpeed = 250, // degrees a second at which the player puts it up
        Ground = 1.5f; // metres below it within which there must be ground

    private bool isPutUp;

    public void ProcessFixedUpdate()
    {
        if (isLight) body.IsKinematic = isPutUp || carParent.upDot > StandsFirmly && carParent.groundedWheels > 0;
        carParent.SetAccel(0, parking: true);
        carParent.SetSteer(0);
        carParent.FixedUpdateProcess(false);
    }

    /// <summary>One step of lifting the vehicle on to its wheels, without moving these. False when it stands.</summary>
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

    /// <summary>Whether the player has to wait at the door.</summary>
    /// <param name="dotPlayerCar">How upright the car stands beside the player, as a cosine.</param>
    public bool Chase(float dotPlayerCar) =>
        carParent.VehicleAssistForUpdate is { autoRollOver: true } assist && (dotPlayerCar < TeleportDotThreshold || assist.RolledOver);
}
