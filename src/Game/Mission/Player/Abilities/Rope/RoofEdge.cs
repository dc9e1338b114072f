namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The edge of a roof. A rope that is shot at the wall below the edge pulls the player over the edge, so that he is not left hanging at the wall.
/// </summary>
/// <param name="Place">Just outside of the eaves, at the height of the roof.</param>
/// <param name="Away">Level, away from the wall.</param>
internal readonly record struct RoofEdge(Vector3 Place, Vector3 Away)
{
    /// <summary>A surface whose normal points up or down by no more than this is a wall.</summary>
    public const float MaxWallNormalY = 0.5f;

    /// <summary>Metres from the wall within which eaves are looked for.</summary>
    public const float WidestEaves = 1.5f;

    private const float Reach = 4.5f, Depth = 0.6f, Step = 0.15f, OffWall = 0.4f;

    /// <summary>A shot at a wall means its roof if the wall ends less than this many times <see cref="Reach"/> above the point that was hit.</summary>
    private const int Storeys = 3;

    /// <summary>Metres from a wall. A player who is nearer cannot see its roof, so he means the wall.</summary>
    private const float AtItsFoot = 2;

    /// <summary>
    /// Metres beyond an edge. If a wall goes up within them, the edge is only a ledge. A shot below it then means the wall, and the player
    /// climbs on.
    /// </summary>
    private const float Ledge = 6;

    /// <summary>In metres, for the player who is pulled up.</summary>
    private const float
        Chest = 1, // from his feet up to his chest
        Girth = 0.35f, // the room that he needs on his way
        Arrives = 1; // between the edge and the end of the pull

    /// <summary>The edge that a shot leads over; null for a plain wall or for the ground.</summary>
    /// <param name="wall">The direction away from the wall that holds the rope; zero if there is no wall.</param>
    public static RoofEdge? Of(in RopeShootInfo shot, Vector3 from, LayerMask solid, out Vector3 wall)
    {
        wall = default;
        var hold = shot.RopeRayHitPosition;
        var way = Maths.Normalise(hold - from);
        var ahead = Maths.Normalise(way with { Y = 0 });
        if (!shot.GotObject || shot.TargetID >= 0 || !Physics.Ray(hold - way / 2, way, 1, out var held, solid)) return null;
        if (MathF.Abs(held.Normal.Y) > MaxWallNormalY) return held.Normal.Y < 0 ? Above(hold, -ahead, solid)
            // This is a shot at a roof from below. The edge is where the roof ends in a step.
            : way.Y > 0 ? Above(hold - Vector3.UnitY, -ahead, solid) : null;
        wall = held.Normal with { Y = 0 };
        if (Above(hold, held.Normal, solid) is { } near) return near;
        if (((hold - from) with { Y = 0 }).Length() < AtItsFoot) return null;
        for (var storey = 1; storey < Storeys; storey++)
            if (Above(hold + Vector3.UnitY * (Reach * storey), held.Normal, solid) is { } edge)
                return !Physics.Ray(edge.Place + Vector3.UnitY * Reach, -edge.Away, Ledge, out _, solid) && IsOnTheWay(from, edge.Place, solid) ? edge : null;
        return null;
    }

    /// <summary>The edge close above a hold, if there is room on the roof.</summary>
    public static RoofEdge? Above(Vector3 hold, Vector3 normal, LayerMask solid)
    {
        var (above, away) = (hold + Vector3.UnitY * Reach, Maths.Normalise(normal with { Y = 0 }));
        if (Physics.Ray(above + away, -away, 1 + Depth, out _, solid)) return null;
        var highest = float.MinValue;
        for (var off = -Depth; off < WidestEaves; off += Step)
        {
            if (Physics.Ray(above + away * off, -Vector3.UnitY, Reach, out var top, solid)) highest = MathF.Max(highest, top.Point.Y);
            else if (off > 0) return highest < hold.Y ? null : new((hold + away * (off + OffWall)) with { Y = highest }, away);
        }
        return null;
    }

    /// <summary>Whether no balcony or awning is in between.</summary>
    private static bool IsOnTheWay(Vector3 from, Vector3 edge, LayerMask solid)
    {
        var way = edge + Vector3.UnitY * Chest - (from + Vector3.UnitY * Chest);
        return !Physics.Sweep(Form.Sphere(from + Vector3.UnitY * Chest, Girth), Maths.Normalise(way), MathF.Max(0.01f, way.Length() - Arrives), out _, solid);
    }
}
