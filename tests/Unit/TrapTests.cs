namespace Ostrel.Zelkor.Tests;

/// <summary>Wherever somebody comes down, on the ground or on a roof, he gets back to the streets on foot: he walks, jumps and falls.</summary>
public sealed class TrapTests
{
    /// <summary>Metres.</summary>
    private const float
        Coarse = 1.25f, Fine = 0.25f, // between places that are looked at
        Leap = 1.65f, // the highest step that a jump gets up
        Half = 1350; // of the city

    /// <summary>If a fine look has come to so many places, the ground is no trap.</summary>
    private const int Wide = 200_000;

    private static readonly QueryFilter walls = new(GameLayers.City) { PastCloth = true };
    private static readonly (int X, int Z)[] ways = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    private readonly Dictionary<(int X, int Z), Vector3> floors = [];
    private readonly HashSet<(int X, int Z)> safe = [], left = [];

    [Fact]
    public void A_way_leads_back_from_everywhere()
    {
        var town = TownGrowth.Town;
        var test = new TestWorld();
        test.World.Equip();
        test.World.Scenes.Active.AddCity(town);
        test.World.Frame();
        for (var x = -Half; x < Half; x += Coarse)
            for (var z = -Half; z < Half; z += Coarse)
                if (FindFloor(new(x, 200, z), 203, 0.6f, out var floor)) floors.Add(Cell(floor), floor);
        Spread([.. town.Networks.Foot.Select(static foot => foot.Place),
            .. town.Plan.All("pad").Select(static pad => TownGrowth.Ground.PlaceFor(pad, 1.6f)!.Value)]);

        // The coarse look misses narrow lanes. Slits in which he could hardly turn round do not count.
        left.UnionWith(floors.Keys.Where(cell => !safe.Contains(cell)));
        var wide = left.Where(cell => ways.Count(way => left.Contains((cell.X + way.X, cell.Z + way.Z))) > 2).ToArray();
        Assert.Empty(wide.Where(cell => left.Contains(cell) && !GetsOut(floors[cell])).Select(cell => floors[cell]));
    }

    /// <summary>Goes backwards from the streets and jump pads, to all places from which a way leads there.</summary>
    private void Spread(Vector3[] goals)
    {
        var next = new Queue<(int X, int Z)>();
        foreach (var goal in goals)
            if (floors.TryGetValue(Cell(goal), out var floor) && MathF.Abs(floor.Y - goal.Y) < 0.5f && safe.Add(Cell(goal))) next.Enqueue(Cell(goal));
        while (next.TryDequeue(out var to))
            foreach (var (x, z) in ways)
                if ((to.X + x, to.Z + z) is var from && !safe.Contains(from) && floors.TryGetValue(from, out var floor) && CanGo(floor, floors[to]))
                {
                    safe.Add(from);
                    next.Enqueue(from);
                }
    }

    private bool GetsOut(Vector3 start)
    {
        HashSet<(int, int, int)> been = [];
        var open = new Queue<Vector3>([start]);
        while (open.TryDequeue(out var here) && been.Count < Wide)
        {
            if (safe.Contains(Cell(here)) && MathF.Abs(floors[Cell(here)].Y - here.Y) < 0.3f) return true;
            left.Remove(Cell(here));
            foreach (var (x, z) in ways)
                for (var far = Fine; far <= 3 * Fine; far += Fine) // who steps off a roof comes down some way from its wall
                {
                    var there = here + new Vector3(x, 0, z) * far;
                    if (been.Add(((int)MathF.Round(there.X / Fine), (int)MathF.Round(here.Y), (int)MathF.Round(there.Z / Fine)))
                        && FindFloor(there + Vector3.UnitY * (Leap + 0.1f), 200, 0.5f, out there) && CanGo(here, there)) open.Enqueue(there);
                }
        }
        return been.Count >= Wide;
    }

    private static (int, int) Cell(Vector3 place) => ((int)MathF.Round(place.X / Coarse), (int)MathF.Round(place.Z / Coarse));

    /// <summary>Ground with room to stand on.</summary>
    private static bool FindFloor(Vector3 above, float deep, float steepest, out Vector3 floor)
    {
        var isFloor = Physics.Ray(above, -Vector3.UnitY, deep, out var hit, walls) && hit.Normal.Y >= steepest;
        floor = hit.Point;
        return isFloor && Physics.IsFree(Form.Capsule(floor + Vector3.UnitY * 0.75f, floor + Vector3.UnitY * 1.46f, 0.27f), walls);
    }

    private static bool CanGo(Vector3 from, Vector3 to)
    {
        if (to.Y - from.Y > Leap) return false;
        from.Y = to.Y = MathF.Max(from.Y, to.Y) + 0.75f;
        return !Physics.Sweep(Form.Sphere(from, 0.24f), Maths.Normalise(to - from), Vector3.Distance(from, to), out _, walls);
    }
}
