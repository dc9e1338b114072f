/*
 * Sorts the ground-level roads and the blocks of a town into square cells, so that a question
 * about one place tests only what is filed under its cell. The constructor fills both tables once,
 * and the queries only read them. Roads are also filed under neighbouring cells, blocks only under
 * those that their bounds touch.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Knows where cars drive and where pavements are, so that the things along one road are not put on another one.</summary>
public sealed class Roadways
{
    private const float Cell = 40, Step = 10;

    private readonly Dictionary<(int, int), HashSet<Road>> roads = [];
    private readonly Dictionary<(int, int), List<Block>> blocks = [];

    public Roadways(Town city)
    {
        foreach (var road in city.Streets.Roads.Where(road => road.Level == Level.Ground))
            for (float at = 0; at <= road.Length; at += Step)
            {
                var (x, z) = CellOf(road.At(at).Place);
                // Files the road under the sample's cell and the eight around it: i = 0 gives (-1,
                // -1), 4 the cell itself, 8 gives (1, 1). HasOther can then look in a single cell
                // and still find a road across its border.
                for (var i = 0; i < 9; i++)
                {
                    var cell = (x + i % 3 - 1, z + i / 3 - 1);
                    if (!roads.TryGetValue(cell, out var near)) roads[cell] = near = [];
                    near.Add(road);
                }
            }
        foreach (var block in city.Blocks)
        {
            var (left, top) = CellOf(new((float)block.Bounds.left, (float)block.Bounds.top));
            var (right, bottom) = CellOf(new((float)block.Bounds.right, (float)block.Bounds.bottom));
            for (var x = left; x <= right; x++)
                for (var z = top; z <= bottom; z++)
                {
                    if (!blocks.TryGetValue((x, z), out var near)) blocks[(x, z)] = near = [];
                    near.Add(block);
                }
        }
    }

    /// <summary>Whether a place lies on the lanes of another road.</summary>
    public bool HasOther(Road own, Vector3 place)
    {
        var flat = new Vector2(place.X, place.Z);
        if (!roads.TryGetValue(CellOf(flat), out var near)) return false;
        foreach (var road in near)
            if (road != own && Shapes.Nearest(road.Line, flat).Distance < road.Kind.Half + 0.2f) return true;
        return false;
    }

    public bool HasPavement(Vector3 place) => HasPavement(new Vector2(place.X, place.Z));

    private bool HasPavement(Vector2 place) => blocks.TryGetValue(CellOf(place), out var near) && near.Exists(block => Shapes.Contains(block.Kerb, place));

    /// <summary>The place itself if it is on a pavement, otherwise the nearest place that is.</summary>
    public Vector2 OnPavement(Vector2 place)
    {
        // With no block in this cell the place comes back unchanged, even if a pavement lies in
        // the next cell.
        if (HasPavement(place) || !blocks.TryGetValue(CellOf(place), out var near)) return place;
        var kerb = near.Select(block => Shapes.Nearest(Shapes.Points(block.Kerb), place, true)).MinBy(hit => hit.Distance).Place;
        // Goes 0.7 m past the kerb in the same direction: from (0, 0) with the kerb at (2, 0) to
        // (2.7, 0).
        return kerb + Vector2.Normalize(kerb - place) * 0.7f;
    }

    /// <summary>
    /// Floor keeps cells equally wide below zero: -5 falls in cell -1, where a plain cast would
    /// give 0.
    /// </summary>
    private static (int, int) CellOf(Vector2 place) => ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Y / Cell));
}
