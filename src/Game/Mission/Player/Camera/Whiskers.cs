namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Looks for corners on both sides of the line from the target to the camera. A corner that comes near brings the camera nearer little by
/// little, so that it does not jump when the corner cuts into the view. Walls along the line are no corners.
/// </summary>
internal static class Whiskers
{
    private const int Count = 16;
    private const int Halvings = 5;

    /// <summary>Radians.</summary>
    private const float
        Widest = 1.45f, // the angle to each side within which corners are looked for
        Influence = 0.45f; // the angle between the camera and a corner beyond which the corner does not matter

    /// <summary>Metres. Two surfaces whose distance differs by less are one wall.</summary>
    private const float Corner = 0.3f;

    /// <summary>Metres to the sides in which corners are looked for, on a line of this length.</summary>
    public static float GetWidth(float reach) => 0.8f + 0.3f * reach;

    /// <summary>How far the camera may be from the target.</summary>
    /// <param name="way">The direction from the target to the camera.</param>
    /// <param name="side">The direction across the way. Corners are looked for on both sides.</param>
    /// <param name="halfWidth">Half the width that must pass the corner.</param>
    public static float GetRoom(Vector3 from, Vector3 way, Vector3 side, float reach, float halfWidth, Surroundings walls) =>
        MathF.Min(GetRoomOnOneSide(from, way, side, reach, halfWidth, walls), GetRoomOnOneSide(from, way, -side, reach, halfWidth, walls));

    private static float GetRoomOnOneSide(Vector3 from, Vector3 way, Vector3 side, float reach, float halfWidth, Surroundings walls)
    {
        var room = reach;
        float angle = 0, depth = Feel(0);
        for (var i = 1; i <= Count; i++)
        {
            var nextAngle = Widest * i / Count;
            var nextDepth = Feel(nextAngle);
            if (nextDepth < depth - Corner && FindCorner(angle, depth, nextAngle, nextDepth) is var (at, distance) && distance > 0)
                room = MathF.Min(room, distance + reach * MathF.Max(0, at - MathF.Asin(MathF.Min(1, halfWidth / distance))) / Influence);
            (angle, depth) = (nextAngle, nextDepth);
        }
        return room;

        float Feel(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            var length = MathF.Min(reach, LengthThatMatters(angle));
            return walls.Ray(from, way * cos + side * sin, length, out var hit) ? hit.Distance : reach;
        }

        // The length up to which a corner between this look and the last one could still bring the camera nearer.
        float LengthThatMatters(float angle)
        {
            var half = reach * (1 - (angle - Widest / Count) / Influence) / 2;
            return half + MathF.Sqrt(half * half + reach * halfWidth * MathF.PI / 2 / Influence) + Corner;
        }

        // Halves the gap until it is clear whether the surface ends there or only slants.
        (float At, float Distance) FindCorner(float inner, float far, float outer, float near)
        {
            for (var i = 0; i < Halvings; i++)
            {
                var middle = (inner + outer) / 2;
                var depth = Feel(middle);
                if (far - depth > depth - near) (outer, near) = (middle, depth);
                else (inner, far) = (middle, depth);
            }
            return far - near > Corner ? (outer, near) : (0, 0);
        }
    }
}
