namespace Ostrel.Zelkor.Mission;

/// <summary>What stands between a seat and the place beside its door. The door can be used only if the way is clear.</summary>
public enum CheckObstaclesResult
{
    /// <summary>There is no such door.</summary>
    NoSitPosition = -1,
    Clear = 0,

    /// <summary>At least one thing that never moves stands there.</summary>
    ExistNoBody = 1,

    /// <summary>Only things that may move away stand there: people, vehicles, or loose things.</summary>
    ExistWithBody = 2,
}

/// <summary>Checks whether the doors of a vehicle can be used where it stands now, and finds a free place around it.</summary>
public sealed class VehicleExitObstacleChecker
{
    private const float capsuleRadius = 0.25f, pointYOffset = 0.6f, Beside = 0.125f, Run = 0.25f;

    /// <summary>Metres by which the ground around the vehicle may be higher, as on a hillside.</summary>
    private const float Rise = 6;

    private readonly Hit[] raycastHitsBuffer = new Hit[100];
    private Transform carPivot = null!, driverSitPivot = null!, driverExitPivot = null!;
    private Transform? passengerSitPivot, passengerExitPivot;
    private LayerMask obstacleLayerMask;
    private Vector3 carDimensions;
    private float capsuleHeight = 0.5f;

    public void SetLayerMask(LayerMask lm) => obstacleLayerMask = lm;

    /// <param name="carSize">Width, height and length.</param>
    public void SetVehicleParams(IVehiclePresenter presenter, Vector3 carSize)
    {
        var seats = presenter.GetSeats();
        carPivot = presenter.GetRootGameObject().Transform;
        (driverSitPivot, driverExitPivot) = (seats[0].GetSitPosition(), seats[0].GetOpenPosition());
        (passengerSitPivot, passengerExitPivot) = seats.Length > 1 ? (seats[1].GetSitPosition(), seats[1].GetOpenPosition()) : (null, null);
        carDimensions = carSize;
        capsuleHeight = MathF.Max(0.1f, 0.3f * carSize.Y);
    }

    public void ResetVehicleParams() => (carPivot, driverSitPivot, driverExitPivot, passengerSitPivot, passengerExitPivot) = (null!, null!, null!, null, null);

    public CheckObstaclesResult CheckDriverExit() => HasObstacle(driverSitPivot.Position, driverExitPivot.Position);

    public CheckObstaclesResult CheckPassengerExit() =>
        passengerSitPivot is null ? CheckObstaclesResult.NoSitPosition : HasObstacle(passengerSitPivot.Position, passengerExitPivot!.Position);

    /// <summary>A free place behind the vehicle, before it or on its roof, in this order; in its middle if there is no room at all.</summary>
    public Vector3 GetFreeAroundExitPoint()
    {
        var (middle, ahead, right, up) = (carPivot.Position, carPivot.Forward, carPivot.Right, carPivot.Up);
        var (toEnd, toSide, toRoof) = (carDimensions.Z / 2 + Beside, carDimensions.X / 2, carDimensions.Y);
        return IsFree(middle - ahead * toEnd, ahead) ?? IsFree(middle + ahead * toEnd, -ahead)
            ?? IsFree(middle + up * toRoof - right * toSide, -up) ?? IsFree(middle + up * toRoof + right * toSide, -up) ?? OnGround(middle);

        Vector3? IsFree(Vector3 end, Vector3 from)
        {
            end = OnGround(end);
            return HasObstacle(end + from * Run, end) == CheckObstaclesResult.Clear ? end : null;
        }
    }

    /// <summary>The ground at a place. It is looked for from above, because a hill is solid only from outside; but not from above a roof.</summary>
    private Vector3 OnGround(Vector3 place) =>
        Meet(place, Vector3.UnitY) is null && Meet(place + Vector3.UnitY * Rise, -Vector3.UnitY) is { } ground ? ground : place;

    /// <summary>The first thing on the way that never moves.</summary>
    private Vector3? Meet(Vector3 from, Vector3 direction)
    {
        var count = Physics.RayAll(from, direction, Rise, raycastHitsBuffer, obstacleLayerMask);
        var (nearest, met) = (float.PositiveInfinity, (Vector3?)null);
        foreach (var hit in raycastHitsBuffer.AsSpan(0, count))
            if (hit.Body is null && hit.Distance < nearest && !hit.Collider.Object.IsInside(carPivot.Object)) (nearest, met) = (hit.Distance, hit.Point);
        return met;
    }

    /// <summary>What an upright body would hit on the way. The vehicle and the people in it are never in the way.</summary>
    public CheckObstaclesResult HasObstacle(Vector3 startCast, Vector3 endCast)
    {
        var (up, way) = (carPivot.Up, endCast - startCast);
        var feet = startCast + up * pointYOffset;
        var count = Physics.SweepAll(Form.Capsule(feet, feet + up * capsuleHeight, capsuleRadius),
            Maths.Normalise(way), way.Length(), raycastHitsBuffer, obstacleLayerMask);
        var result = CheckObstaclesResult.Clear;
        foreach (var hit in raycastHitsBuffer.AsSpan(0, count))
        {
            if (hit.Collider.Object.IsInside(carPivot.Object)) continue;
            // Passers-by have no body, because they are moved along a path. But they do move away.
            if (hit.Body is null && hit.Collider.Object.FindUp<INPCPresenter>() is null) return CheckObstaclesResult.ExistNoBody;
            result = CheckObstaclesResult.ExistWithBody;
        }
        return result;
    }
}
