namespace Ostrel.Zelkor.Content;

/// <summary>Stairs up to roofs and towers.</summary>
internal static class Stairs
{
    private const float Rise = 0.27f, Run = 0.5f, Wide = 1.5f, Headroom = 3.2f;

    /// <summary>Height of the railings in metres. A player who runs against lower ones jumps over them.</summary>
    private const float Chest = 1.3f;

    /// <summary>Steps that wind round a tower.</summary>
    /// <returns>The heading in radians at which the steps reach the top.</returns>
    public static float Wind(Site s, float height, float radius, float turn, uint colour)
    {
        var steps = (int)MathF.Round(height / Rise);
        var far = radius + Wide / 2;
        for (var i = 0; i < steps; i++)
        {
            var step = s.Turned(MathF.Sin(turn) * far, height * i / steps, MathF.Cos(turn) * far, turn);
            step.Firm(0, 0, 0, Run + 0.34f, Rise + 0.03f, Wide, colour);
            if (i % 2 == 0) step.Fence(Run / 2, Rise, Wide / 2, Run * 2.45f, Rise + Chest, 0.06f, 0x39424A, Pattern.Railing); // each railing covers two steps
            turn += Run / far;
        }
        return turn;
    }

    /// <summary>A round platform at the top of such steps, with a gap in its railing where they arrive.</summary>
    public static void Gallery(Site s, float height, float inner, float outer, float arrival, uint colour)
    {
        const int parts = 12;
        var middle = (inner + outer) / 2;
        var way = MathF.Tau - Headroom / Rise * Run / middle;
        for (var i = 0; i < parts; i++)
        {
            var turn = arrival + way * (i + 0.5f) / parts;
            var part = s.Turned(MathF.Sin(turn) * middle, height, MathF.Cos(turn) * middle, turn);
            var wide = way / parts * outer + 0.1f;
            part.Firm(0, -0.2f, 0, wide, 0.2f, outer - inner, colour);
            part.Fence(0, 0, (outer - inner) / 2 - 0.05f, wide, 1, 0.06f, 0x39424A, Pattern.Railing);
        }
    }

    /// <summary>Straight flights that go back and forth along a wall. The wall is on the side of -Z. They need 7 m by 2.5 m.</summary>
    /// <param name="isFree">Whether the stairs stand free, without a wall. A wire fence then replaces the wall, with a gap at the top to walk out.</param>
    public static void Climb(Site s, float height, uint paint, bool isFree = false)
    {
        const float half = 2.3f, lane = 1.15f, landing = 1.25f, end = half + landing;
        var flights = (int)MathF.Ceiling(height / 3.4f);
        if (flights > 1 && height / flights < 2.3f) flights--; // a landing must leave room for the head of a person below it
        var (rise, mesh, edge) = (height / flights, s.Town.GroundAt(s.Flat(0, 0)), Mesh.Rgb(paint, Ground.Plain));
        for (var i = 0; i < flights; i++)
        {
            float way = i % 2 == 0 ? 1 : -1, low = i * rise, high = low + rise, z = i % 2 == 0 ? lane * 0.5f : lane * 1.5f;
            var packed = Mesh.Rgb(0x8A9498, Ground.Concrete);
            s.Town.Quad(packed, s.Point(-half * way, low + 0.02f, z - lane / 2), s.Point(-half * way, low + 0.02f, z + lane / 2),
                s.Point(half * way, high, z + lane / 2), s.Point(half * way, high, z - lane / 2));
            for (var step = 1; step < 12; step++) // treads, drawn on the slope
                mesh.Beam(s.Point((step / 6f - 1) * half * way, low + rise * step / 12, z - lane / 2),
                    s.Point((step / 6f - 1) * half * way, low + rise * step / 12, z + lane / 2), 0.06f, edge);
            foreach (var side in (float[])[-lane / 2, lane / 2])
            {
                mesh.Beam(s.Point(-half * way, low - 0.08f, z + side), s.Point(half * way, high - 0.08f, z + side), 0.2f, edge);
                mesh.Beam(s.Point(-half * way, low + 1, z + side), s.Point(half * way, high + 1, z + side), 0.07f, edge);
            }
            s.Body(way * (half + landing / 2), high - 0.12f, lane, landing, 0.12f, lane * 2, 0x8A9498, Facade.Plain);
            s.Fence(way * end, high, lane, 0.06f, Chest, lane * 2, paint, Pattern.Railing);
            s.Fence(way * (half + landing / 2), high, lane * 2, landing, Chest, 0.06f, paint, Pattern.Railing);
        }
        foreach (var x in (float[])[-end, end])
            foreach (var z in (float[])[0.05f, lane * 2]) s.Firm(x, 0, z, 0.16f, height + (z > 1 ? Chest : -0.12f), 0.16f, paint);
        // One wire fence between the two rows of flights is the railing for both. The outer fence begins above the player's head, so that he can walk in.
        s.Fence(0, 0, lane, half * 2, height + Chest, 0.05f, paint, Pattern.Mesh);
        if (flights > 1) s.Fence(0, rise, lane * 2, half * 2, height - rise + Chest, 0.05f, paint, Pattern.Mesh);
        if (isFree)
        {
            s.Fence(0, 0, 0.03f, half * 2, height - rise + Chest, 0.05f, paint, Pattern.Mesh);
            for (var i = 1; i <= flights; i++)
                s.Fence((i % 2 == 0 ? -1 : 1) * (half + landing / 2), i * rise, 0.03f, landing, Chest, 0.06f, paint, Pattern.Railing);
            return;
        }
        // The open edge of the top landing, beside the last flight, needs a railing.
        var (last, beside) = flights % 2 == 0 ? (-1, lane * 0.5f) : (1, lane * 1.5f);
        s.Fence(last * half, height, beside, 0.06f, Chest, lane, paint, Pattern.Railing);
    }
}
