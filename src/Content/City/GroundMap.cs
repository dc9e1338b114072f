/*
 * Sorts the city's walkable areas, solids and small things into square cells, so that a question
 * about one place looks at a few lists instead of the whole city. The constructor fills the three
 * grids once, so whatever is added to the city later is not seen. HeightAt and MaterialAt read the
 * ground, and IsFree reads solids and things. FreeNear, TopNear and OpenSide try one place after
 * another and put these questions to each. A cell only narrows the choice, so each reader still
 * tests the exact shape or distance.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Finds the height of the ground and free places, for things that are added to the finished city.</summary>
public sealed class GroundMap
{
    /// <summary>
    /// Side of a cell in metres. IsFree looks one cell further in each direction, so it finds every
    /// thing in range only while room + 1.2 is at most this.
    /// </summary>
    private const float Cell = 15;

    private readonly Dictionary<(int, int), List<WalkGround>> ground = [];
    private readonly Dictionary<(int, int), List<Solid>> solids = [];
    /// <summary>
    /// Points only, each in a single cell: the places of scenery and also those of lanes, so that
    /// nothing is put where cars drive.
    /// </summary>
    private readonly Dictionary<(int, int), List<Vector3>> things = [];

    public GroundMap(Town town)
    {
        foreach (var area in town.Data.WalkAreas)
            File(ground, area, area.Corners.Min(corner => corner.X), area.Corners.Max(corner => corner.X),
                area.Corners.Min(corner => corner.Z), area.Corners.Max(corner => corner.Z));
        foreach (var solid in town.Data.Solids)
        {
            var corners = solid.Lot.Corners;
            File(solids, solid, corners.Min(corner => corner.X), corners.Max(corner => corner.X), corners.Min(corner => corner.Y),
                corners.Max(corner => corner.Y));
        }
        // Relies on the order of the enum: kinds before Tree never block a place, and a new kind
        // after it does.
        for (var piece = Piece.Tree; (int)piece < Pieces.Count; piece++)
            if (piece != Piece.Bush)
                foreach (var one in town.Data.Scenery.Pieces[(int)piece])
                    File(things, one.Position, one.Position.X, one.Position.X, one.Position.Z, one.Position.Z);
        foreach (var lane in town.Networks.Lanes) File(things, lane.Place, lane.Place.X, lane.Place.X, lane.Place.Z, lane.Place.Z);
    }

    /// <summary>The height of the ground at a place, without roofs; null in the sea.</summary>
    public float? HeightAt(float x, float z) => HeightAt(x, z, offRoad: false);

    /// <summary>The material below somebody's feet, one of <see cref="Ground"/>. Roofs and other buildings count as Plain.</summary>
    public byte MaterialAt(Vector3 feet)
    {
        // Only ground less than 0.4 m above or below the feet counts, and the closest wins. With
        // feet at 5.1 on a bridge at 5, a road at 0 is ignored.
        var (material, nearest) = (Ground.Plain, 0.4f);
        foreach (var area in At(ground, feet.X, feet.Z))
            if (HeightOf(area, feet.X, feet.Z) is { } height && MathF.Abs(height - feet.Y) < nearest)
                (material, nearest) = (area.Material, MathF.Abs(height - feet.Y));
        return material;
    }

    /// <summary>The nearest place on the ground, away from roads, with this many free metres around it.</summary>
    public Vector3? FreeNear(float x, float z, float room, float within = 60)
    {
        // Searches ring by ring outwards, so the first hit is the nearest to within the 1.5 m
        // between rings. The number of tries grows with the ring, from 1 in the middle to 4 at 1.5
        // m and 180 at 60 m, which keeps them about 2 m apart.
        for (var distance = 0f; distance <= within; distance += 1.5f)
            for (int i = 0, steps = Math.Max(1, (int)(distance * 3)); i < steps; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / steps);
                var (px, pz) = (x + sin * distance, z + cos * distance);
                if (HeightAt(px, pz, offRoad: true) is { } height && IsFree(new(px, height, pz), room)) return new(px, height, pz);
            }
        return null;
    }

    /// <summary>Where something that the plan names lies: on the ground, or on a roof.</summary>
    public Vector3? PlaceFor(PlanItem item, float room) => item.Has("on") ? TopNear(item.At.X, -item.At.Y, room) : FreeNear(item.At.X, -item.At.Y, room);

    /// <summary>The nearest place on a roof or platform, with this many free metres around it.</summary>
    private Vector3? TopNear(float x, float z, float room)
    {
        for (var i = 0; i < 200; i++)
        {
            // Turning by 2.4 radians, nearly the golden angle, while the radius grows with the
            // root of i spreads the tries evenly over a disc. The last one lies about 8.5 m out.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var (px, pz) = (x + sin * 0.6f * MathF.Sqrt(i), z + cos * 0.6f * MathF.Sqrt(i));
            var top = Top(px, pz);
            var isLevel = top > 2;
            // Compares the four corners of a square around the place. A corner that differs by 5
            // cm or more means an edge or a step, so the place is refused.
            for (var side = 0; side < 4 && isLevel; side++)
                isLevel = MathF.Abs(Top(px + (side % 2 * 2 - 1) * room * 0.8f, pz + (side / 2 * 2 - 1) * room * 0.8f) - top) < 0.05f;
            if (isLevel && IsFree(new(px, top, pz), room)) return new(px, top, pz);
        }
        return null;

        // The highest solid over a point, or 0 where there is none, which the limit of 2 m then
        // rules out.
        float Top(float x, float z)
        {
            var top = 0f;
            foreach (var solid in At(solids, x, z))
                if (solid.High > top && solid.Lot.Contains(new(x, z))) top = solid.High;
            return top;
        }
    }

    /// <summary>The heading with the longest free view, in degrees, so that somebody who stands here does not face a wall.</summary>
    public float OpenSide(Vector3 place)
    {
        (float Heading, float Free) best = default;
        // Tries 16 headings, where 0 looks along +Z and 90 along +X. Each view is followed up to 9
        // m and ends at the sea, a solid or a thing. If several are equally long, the first wins.
        for (var heading = 0f; heading < 360; heading += 22.5f)
        {
            var (sin, cos) = MathF.SinCos(heading * Maths.ToRadians);
            var free = 1.5f;
            while (free < 9 && HeightAt(place.X + sin * free, place.Z + cos * free) is not null && IsFree(place + new Vector3(sin, 0, cos) * free, 0))
                free += 0.5f;
            if (free > best.Free) best = (heading, free);
        }
        return best.Heading;
    }

    /// <summary>
    /// True if no thing is within room + 1.2 metres and no solid, widened by room, covers the
    /// place. Solids count only if they reach into the space from 0.2 to 3 m above it, so a low
    /// kerb or a high bridge does not block, nor does the roof on which the place lies.
    /// </summary>
    public bool IsFree(Vector3 place, float room)
    {
        for (var dx = -1; dx <= 1; dx++)
            for (var dz = -1; dz <= 1; dz++)
            {
                foreach (var thing in At(things, place.X + dx * Cell, place.Z + dz * Cell))
                    if (Vector3.DistanceSquared(thing, place) < (room + 1.2f) * (room + 1.2f)) return false;
                foreach (var solid in At(solids, place.X + dx * Cell, place.Z + dz * Cell))
                    if (solid.High > place.Y + 0.2f && solid.Low < place.Y + 3 && solid.Lot.Grown(room).Contains(new(place.X, place.Z))) return false;
            }
        return true;
    }

    /// <summary>
    /// The highest area at a place wins. With offRoad, a road gives null unless a higher area was
    /// found before it; one at equal height still counts, because only lower areas are skipped.
    /// </summary>
    private float? HeightAt(float x, float z, bool offRoad)
    {
        float? height = null;
        foreach (var area in At(ground, x, z))
        {
            if (HeightOf(area, x, z) is not { } found || found < height) continue;
            height = found;
            if (offRoad && Ground.IsRoad(area.Material)) return null;
        }
        return height;
    }

    /// <summary>
    /// Null if the point lies outside. The area must be convex: the point is inside if it is on the
    /// same side of all edges, whichever way the corners run, and a point on an edge counts as
    /// inside.
    /// </summary>
    private static float? HeightOf(in WalkGround area, float x, float z)
    {
        var corners = area.Corners;
        var side = 0;
        for (var i = 0; i < corners.Length; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Length]);
            var turn = MathF.Sign((b.X - a.X) * (z - a.Z) - (b.Z - a.Z) * (x - a.X));
            if (turn == 0) continue;
            if (side != 0 && turn != side) return null;
            side = turn;
        }
        // The height comes from the plane through the first three corners. For (0, 0, 0), (0, 0,
        // 10) and (10, 1, 0) the normal is (−10, 100, 0), so x = 5 gives 0.5. An upright plane has
        // no single height and gives null.
        var normal = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
        return MathF.Abs(normal.Y) < 1e-6f ? null : corners[0].Y - (normal.X * (x - corners[0].X) + normal.Z * (z - corners[0].Z)) / normal.Y;
    }

    /// <summary>
    /// Adds an item to every cell that its bounding box touches: 14 to 31 covers cells 0, 1 and 2.
    /// A slanting shape therefore also lands in cells that it does not reach.
    /// </summary>
    private static void File<T>(Dictionary<(int, int), List<T>> cells, T one, float left, float right, float near, float far)
    {
        for (var x = Index(left); x <= Index(right); x++)
            for (var z = Index(near); z <= Index(far); z++)
            {
                if (!cells.TryGetValue((x, z), out var list)) cells[(x, z)] = list = [];
                list.Add(one);
            }
    }

    /// <summary>
    /// For reading only: empty cells of one type share a single list, so anything added to it would
    /// turn up in all of them.
    /// </summary>
    private static List<T> At<T>(Dictionary<(int, int), List<T>> cells, float x, float z) => cells.GetValueOrDefault((Index(x), Index(z))) ?? Nothing<T>.List;

    /// <summary>
    /// Rounds down, not towards zero, so −1 falls into cell −1. A plain cast would put it into cell
    /// 0 and make that one twice as wide.
    /// </summary>
    private static int Index(float value) => (int)MathF.Floor(value / Cell);

    /// <summary>An empty result that is used again and again. Wheels ask for the ground many times a frame.</summary>
    private static class Nothing<T>
    {
        public static readonly List<T> List = [];
    }
}
