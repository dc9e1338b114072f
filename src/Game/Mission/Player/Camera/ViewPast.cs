namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Turns the view past the vehicle that the player has just left. It turns only as far as it must, because he runs on in the direction of
/// his view. If that does not help, the vehicle fades.
/// </summary>
internal static class ViewPast
{
    /// <summary>How far the view turns, in degrees.</summary>
    private const float
        SmallTurn = 10, // between two directions that are tried
        WidestTurn = 20; // at most

    /// <summary>Metres between the lens and the vehicle.</summary>
    private const float RoomBeside = 0.3f;

    /// <summary>The number of points on the way to the lens at which the vehicle may be.</summary>
    private const int LooksOnTheWay = 4;

    /// <param name="lens">From the player's head to the lens, in the view's axes.</param>
    /// <param name="size">The size of the vehicle, which stands at <paramref name="place"/>.</param>
    public static void Turn(ref DummyStats view, Vector3 head, Vector3 lens, Vector3 place, Quaternion rotation, Vector3 size)
    {
        // The view jumps there. The glide from the vehicle's view then leads to it, so that the player stays in the picture.
        for (var turn = 0f; turn <= WidestTurn; turn += SmallTurn)
            foreach (var side in (ReadOnlySpan<float>)[turn, -turn])
            {
                var way = Maths.Euler(0, side, 0) * view.ReqRotation;
                if (IsHidden(head, head + Vector3.Transform(lens, way), place, rotation, size)) continue;
                if (turn > 0) CameraUtils.TurnTowards(ref view, way, 1);
                return;
            }
    }

    private static bool IsHidden(Vector3 head, Vector3 lens, Vector3 place, Quaternion rotation, Vector3 size)
    {
        for (var i = 1; i <= LooksOnTheWay; i++)
        {
            var from = Vector3.Transform(Vector3.Lerp(head, lens, (float)i / LooksOnTheWay) - place, Quaternion.Conjugate(rotation));
            if (MathF.Abs(from.X) < size.X / 2 + RoomBeside && MathF.Abs(from.Z) < size.Z / 2 + RoomBeside && from.Y < size.Y + RoomBeside) return true;
        }
        return false;
    }
}
