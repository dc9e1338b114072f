namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps a car braked while the player walks to it. If the car has turned over and can right itself, he waits until it has done so.</summary>
/// <param name="isLight">
/// Whether the vehicle is light, such as a bicycle. The player would push a light vehicle along when he touches it, so it is held in its place. If it
/// lies on its side, he sets it upright himself.
/// </param>
internal sealed class GoToCarDecorator(CarVehicleParent carParent, Body body, bool isLight)
{
    private const float TeleportDotThreshold = 0.7f, StandsFirmly = 0.9f;

    private const float
        PutUpSpeed = 250, // degrees a second by which the player turns it upright
        Ground = 1.5f; // metres; the ground is looked for from half of this above the vehicle to one and a half times this below it

    private bool isPutUp;

    public void ProcessFixedUpdate()
    {
        if (isLight) body.IsKinematic = isPutUp || carParent.upDot > StandsFirmly && carParent.groundedWheels > 0;
        carParent.SetAccel(0, parking: true);
        carParent.SetSteer(0);
        carParent.FixedUpdateProcess(false);
    }

    /// <summary>One step of setting the vehicle upright, on the ground below it. False when it stands.</summary>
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
        if (Physics.Ray(place + Vector3.UnitY * (Ground / 2), -Vector3.UnitY, Ground * 2, out var hit, new QueryFilter(ground, except: body)))
            place = Vector3.Lerp(place, hit.Point, share);
        vehicle.Place(place, Quaternion.Slerp(vehicle.Rotation, upright, share));
        return share < 1;
    }

    public void Release() => body.IsKinematic = false;

    /// <summary>Whether the player has to wait at the door.</summary>
    /// <param name="dotPlayerCar">
    /// The cosine of the angle between the upward directions of player and car: 1 for a car that stands upright, −1 for one on its roof.
    /// </param>
    public bool Chase(float dotPlayerCar) =>
        carParent.VehicleAssistForUpdate is { autoRollOver: true } assist && (dotPlayerCar < TeleportDotThreshold || assist.RolledOver);
}
