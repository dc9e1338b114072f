namespace Ostrel.Zelkor.Mission;

/// <summary>
/// After getting out he runs on the way he was looking, so his view turns no further past the vehicle than it must. Where that does not help, the
/// vehicle fades.
/// </summary>
internal static class ViewPast
{
    /// <summary>In degrees.</summary>
    private const float SmallTurn = 10, WidestTurn = 20;

    /// <summary>Metres between the lens and the vehicle, and at how many places on the way to the lens it is looked for.</summary>
    private const float RoomBeside = 0.3f;

    private const int LooksOnTheWay = 4;

    /// <param name="lens">From his head, in the view's frame.</param>
    /// <param name="size">Of the vehicle, which stands at that place.</param>
    public static void Turn(ref DummyStats view, Vector3 head, Vector3 lens, Vector3 place, Quaternion rotation, Vector3 size)
    {
        // At once: the glide from the vehicle's view then leads there, and he stays in the picture.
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
