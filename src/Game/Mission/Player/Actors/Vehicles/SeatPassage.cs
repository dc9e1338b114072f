namespace Ostrel.Zelkor.Mission;

/// <summary>Moves a body between two places of a vehicle, such as the ground beside a door and the seat. Both move with the vehicle.</summary>
internal struct SeatPassage
{
    /// <summary>Where a person stands while the door swings, relative to the place beside the door.</summary>
    public static readonly Vector3 ClearOfDoor = new(0, 0, -0.65f);

    /// <summary>Where he stands to take hold of the driver, relative to the same place.</summary>
    public static readonly Vector3 BesideSeat = new(0, 0, -0.45f);

    private readonly Transform? vehicle, target;
    private readonly Vector3 from, aside;
    private readonly Quaternion turnedFrom;
    private readonly float seconds;
    private float time;

    /// <param name="beside">Added to the target, in the vehicle's axes.</param>
    public SeatPassage(Transform body, IVehiclePresenter presenter, Transform to, float time, Vector3 beside = default)
    {
        (vehicle, target, seconds, aside) = (presenter.GetRootGameObject().Transform, to, time, beside);
        (from, turnedFrom) = (vehicle.ToLocal(body.Position), Quaternion.Conjugate(vehicle.Rotation) * body.Rotation);
    }

    /// <summary>False once the body is there.</summary>
    public bool Advance(Transform body, float delta)
    {
        if (vehicle is null) return false;
        time += delta;
        var share = seconds <= 0 ? 1 : Maths.Clamp01(time / seconds);
        share = share * share * (3 - 2 * share);
        body.Place(Vector3.Lerp(vehicle.ToWorld(from), target!.Position + vehicle.DirectionToWorld(aside), share),
            Quaternion.Slerp(vehicle.Rotation * turnedFrom, target.Rotation, share));
        return time < seconds;
    }
}
