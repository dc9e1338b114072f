namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the place on the screen where a thing is shown. A thing outside the picture is shown near the edge.</summary>
internal readonly struct ScreenEdge(ICameraManager camera)
{
    /// <summary>In pixels.</summary>
    private const float Offset = 45;

    /// <summary>Share of the width. If a target behind the player is no farther than this from the middle, he may turn either way.</summary>
    private const float StraightBehind = 0.06f;

    private readonly Vector2 size = ToScreen(camera, 1, 1);

    /// <summary>The place in pixels. Its depth counts only for a target that is in the picture.</summary>
    public Vector3 Place(Vector3 target, out TurnSide turn)
    {
        var seen = camera.WorldToScreenPoint(target);
        // A thing behind the player is shown at the lower edge, on the side to which he should turn.
        var isBehind = Vector3.Dot(camera.GetGameCameraForward(), target - camera.GetGameCameraPosition()) < 0;
        if (isBehind) seen = new(size.X - seen.X, 0, seen.Z);
        else if (IsBehindPlayer(target) && !IsWithin(seen)) (isBehind, seen) = (true, new(Maths.Clamp(seen.X, 0, size.X), 0, seen.Z));
        turn = FindTurn(seen.X / size.X - 0.5f, isBehind);
        var (middle, point) = (size / 2, new Vector2(seen.X, seen.Y));
        Vector2 inwards = new(0, Offset), aside = new(Offset, 0);
        if (Cross(middle, point, inwards, new Vector2(size.X, 0) + inwards, out var held)
            || Cross(middle, point, new Vector2(0, size.Y) - inwards, size - inwards, out held)
            || Cross(middle, point, aside, new Vector2(0, size.Y) + aside, out held)
            || Cross(middle, point, new Vector2(size.X, 0) - aside, size - aside, out held)) return new(held, 0);
        return seen;
    }

    /// <param name="aside">The distance from the middle of the picture, as a share of its width. Negative values are on the left.</param>
    private static TurnSide FindTurn(float aside, bool isBehind) =>
        !isBehind && MathF.Abs(aside) <= 0.5f ? TurnSide.None : MathF.Abs(aside) < StraightBehind ? TurnSide.Either
        : aside < 0 ? TurnSide.Left : TurnSide.Right;

    /// <summary>Whether the target is behind the player. It may still be before the camera, which is farther back.</summary>
    private bool IsBehindPlayer(Vector3 target) =>
        camera.GetFollowTarget() is { IsAlive: true } player && Vector3.Dot(camera.GetGameCameraForward(), target - player.Position) < 0;

    private bool IsWithin(Vector3 seen) => seen.X > Offset && seen.X < size.X - Offset && seen.Y > Offset && seen.Y < size.Y - Offset;

    private static Vector2 ToScreen(ICameraManager camera, float x, float y)
    {
        var point = camera.ViewportToScreenPoint(new(x, y, 0));
        return new(point.X, point.Y);
    }

    /// <summary>Whether two lines cross between their ends, and where.</summary>
    private static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d, out Vector2 at)
    {
        var (ab, cd) = (b - a, d - c);
        float fromC = Turn(cd, a - c), toC = Turn(cd, b - c);
        at = a + ab * (fromC / (fromC - toC));
        return fromC * toC < 0 && Turn(ab, c - a) * Turn(ab, d - a) < 0;
    }

    private static float Turn(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
