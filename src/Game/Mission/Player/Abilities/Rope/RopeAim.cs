namespace Ostrel.Zelkor.Mission;

/// <summary>Finds what a rope would catch, and how a thing has to fly to end just short of the player.</summary>
public static class RopeAim
{
    private const float GroundCheckDistance = 0.5f, CheckPercentOffset = 0.99f;

    public static RopeShootInfo Create(RopeAbilityParametrs parameters, Vector3 playerPosition, ICameraManager cameraManager, IUniversalDialer universalDialer)
    {
        var focus = cameraManager.GetCameraFocus(parameters.MaxRopeDistance);
        var point = focus.RayHit.Point;
        var distance = Vector3.Distance(point, playerPosition);
        if (!focus.GotObject || distance > parameters.MaxRopeDistance)
        {
            var (from, direction) = cameraManager.GetShootRay();
            return new(false, -1, false, from + direction * parameters.MaxRopeDistance, default);
        }

        var velocity = Vector3.Zero;
        if (focus.HittedId != -1)
        {
            var kind = GetRopeParameters(universalDialer.Dial<IRopeDraggableManager>(focus.HittedId).GetTargetType(), parameters);
            velocity = FindInitialVelocity(point, playerPosition, MaxHeightOffset(distance, kind.HeightOffsetFactor), RangeOffset(distance, kind.RangeFactor));
        }
        var isGround = Physics.Ray(point + Vector3.UnitY * (GroundCheckDistance * CheckPercentOffset), -Vector3.UnitY, GroundCheckDistance, out _);
        return new(true, focus.HittedId, isGround, point, velocity);
    }

    public static RopeParameter GetRopeParameters(EntityType type, RopeAbilityParametrs parameters)
    {
        foreach (var one in parameters.RopeParameters)
            if (one.TargetType == type) return one;
        throw new InvalidOperationException($"Not found rope parameters for type: '{type}'.");
    }

    public static float MaxHeightOffset(float distance, float factor) => MathF.Log(distance + 1) * factor;
    public static float RangeOffset(float distance, float factor) => -(distance * factor + 1);

    /// <summary>The velocity with which a thing flies over the player's head and comes down beside him.</summary>
    public static Vector3 FindInitialVelocity(Vector3 startPosition, Vector3 finalPosition, float maxHeightOffset, float rangeOffset)
    {
        var gravity = -Physics.Gravity.Y;
        var way = (finalPosition - startPosition) with { Y = 0 };
        var top = MathF.Max(finalPosition.Y + maxHeightOffset, startPosition.Y);
        var up = MathF.Sqrt(MathF.Max(2 * gravity * (top - startPosition.Y), 0));
        var time = MathF.Sqrt(MathF.Max(2 * (top - startPosition.Y) / gravity, 0)) + MathF.Sqrt(MathF.Max(2 * (top - finalPosition.Y) / gravity, 0));
        // A thing below the player's feet has nothing to fall down to, so it flies straight.
        return Maths.Normalise(way) * ((way.Length() + rangeOffset) / MathF.Max(time, 0.1f)) + Vector3.UnitY * up;
    }
}
