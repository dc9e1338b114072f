namespace Ostrel.Engine;

/// <summary>A convex outline, moved outward by a margin, to be drawn on a grid.</summary>
internal readonly struct NavOutline
{
    private readonly Vector3[] sides;                       // x · X + z · Y ≤ Z
    private readonly Vector2 min, max;

    public NavOutline(Vector2[] points, float margin)
    {
        var middle = Vector2.Zero;
        foreach (var point in points) middle += point / points.Length;
        sides = new Vector3[points.Length];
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

    /// <summary>Calls for every cell of a tile whose middle lies inside, with its number and its place.</summary>
    public void Fill(Vector2 corner, Action<int, Vector2> draw)
    {
        const int Cells = NavTile.Cells;
        const float Cell = NavTile.Cell;
        int z0 = Math.Max((int)((min.Y - corner.Y) / Cell), 0), z1 = Math.Min((int)((max.Y - corner.Y) / Cell) + 1, Cells);
        for (var z = z0; z < z1; z++)
        {
            float at = corner.Y + (z + 0.5f) * Cell, low = min.X, high = max.X;
            foreach (var side in sides)
            {
                var room = side.Z - side.Y * at;
                if (side.X > 1e-6f) high = MathF.Min(high, room / side.X);
                else if (side.X < -1e-6f) low = MathF.Max(low, room / side.X);
                else if (room < 0) high = float.MinValue;
            }
            var x0 = Math.Max((int)MathF.Ceiling((low - corner.X) / Cell - 0.5f), 0);
            var x1 = (int)MathF.Min(MathF.Floor((high - corner.X) / Cell - 0.5f), Cells - 1);
            for (var x = x0; x <= x1; x++) draw(z * Cells + x, new(corner.X + (x + 0.5f) * Cell, at));
        }
    }
}
