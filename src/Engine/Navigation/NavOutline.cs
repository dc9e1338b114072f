namespace Ostrel.Engine;

/// <summary>A convex outline that is enlarged by a margin and drawn on a grid.</summary>
internal readonly ref struct NavOutline
{
    /// <summary>
    /// One line for each side: (X, Y) is its direction outwards, and Z its distance from the origin. A point (x, z) is inside if x · X + z · Y ≤ Z for all.
    /// </summary>
    private readonly Span<Vector3> sides;
    private readonly Vector2 min, max;

    /// <param name="sides">Memory for the sides, one for each point.</param>
    public NavOutline(ReadOnlySpan<Vector2> points, float margin, Span<Vector3> sides)
    {
        this.sides = sides;
        var middle = Vector2.Zero;
        foreach (var point in points) middle += point / points.Length;
        (min, max) = (points[0], points[0]);
        for (var i = 0; i < points.Length; i++)
        {
            Vector2 from = points[i], side = points[(i + 1) % points.Length] - from, outward = Vector2.Normalize(new(side.Y, -side.X));
            if (Vector2.Dot(middle - from, outward) > 0) outward = -outward;
            sides[i] = new(outward, Vector2.Dot(outward, from) + margin);
            (min, max) = (Vector2.Min(min, from), Vector2.Max(max, from));
        }
        min -= new Vector2(margin);
        max += new Vector2(margin);
    }

    /// <summary>The rows of cells that the outline may touch.</summary>
    public (int First, int End) RowsIn(Vector2 corner) =>
        (Math.Max((int)((min.Y - corner.Y) / NavTile.Cell), 0), Math.Min((int)((max.Y - corner.Y) / NavTile.Cell) + 1, NavTile.Cells));

    /// <summary>The cells of a row whose middle is inside the outline.</summary>
    public (int First, int End) CellsIn(Vector2 corner, int row)
    {
        const float Cell = NavTile.Cell;
        float at = corner.Y + (row + 0.5f) * Cell, low = min.X, high = max.X;
        foreach (var side in sides)
        {
            var room = side.Z - side.Y * at;
            if (side.X > 1e-6f) high = MathF.Min(high, room / side.X);
            else if (side.X < -1e-6f) low = MathF.Max(low, room / side.X);
            else if (room < 0) high = float.MinValue;
        }
        return (Math.Max((int)MathF.Ceiling((low - corner.X) / Cell - 0.5f), 0),
            (int)MathF.Min(MathF.Floor((high - corner.X) / Cell - 0.5f), NavTile.Cells - 1) + 1);
    }
}
