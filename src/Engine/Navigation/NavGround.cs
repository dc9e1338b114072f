namespace Ostrel.Engine;

/// <summary>The ground of a mesh in one world, with its obstacles. Its tiles are made when they are first needed.</summary>
internal sealed class NavGround(NavMesh mesh)
{
    /// <summary>The greatest number of tiles that are kept. One part of a town needs fewer.</summary>
    private const int MostTiles = 600;

    private readonly NavTile?[] tiles = new NavTile?[mesh.TilesX * mesh.TilesZ];
    private readonly List<NavTile> kept = [];
    private readonly Dictionary<int, List<NavBlock>> standing = [];
    private readonly HashSet<int> outdated = [];

    /// <summary>Tiles that are not needed any more. Their memory is used for new ones.</summary>
    private readonly Stack<NavTile> spare = new();
    private readonly NavDraft draft = new();
    private long questions;

    /// <summary>The number of tiles that have been made. Making them is most of the work.</summary>
    public int Made { get; private set; }

    /// <summary>Counts the changes that may have made other paths better.</summary>
    public int Changes { get; private set; }

    public void Put(NavBlock block)
    {
        foreach (var tile in mesh.TilesOf(block))
        {
            if (!standing.TryGetValue(tile, out var there)) standing[tile] = there = [];
            there.Add(block);
            if (tiles[tile] is not null) outdated.Add(tile);
        }
    }

    public void Take(NavBlock block)
    {
        foreach (var tile in mesh.TilesOf(block))
        {
            standing[tile].Remove(block);
            if (tiles[tile] is not null) outdated.Add(tile);
        }
    }

    /// <summary>Removes tiles that have changed or were not needed for a long time. It must not be called during a search on this ground.</summary>
    public void Refresh()
    {
        questions++;
        if (outdated.Count > 0)
        {
            foreach (var tile in outdated) Forget(tile);
            kept.RemoveAll(tile => tiles[tile.First / NavTile.MostRooms] != tile);
            outdated.Clear();
            Changes++;
        }
        if (kept.Count <= MostTiles) return;
        kept.Sort(static (a, b) => b.Asked.CompareTo(a.Asked));
        foreach (var tile in kept[(MostTiles / 2)..]) Forget(tile.First / NavTile.MostRooms);
        kept.RemoveRange(MostTiles / 2, kept.Count - MostTiles / 2);
    }

    public NavTile TileOf(int room) => TileAt(room / NavTile.MostRooms);

    public ref NavRoom Room(int room) => ref TileOf(room).Rooms[room % NavTile.MostRooms];
    public ref NavNote Note(int room) => ref TileOf(room).Notes[room % NavTile.MostRooms];

    /// <summary>Finds the nearest point on the ground within a radius. Returns the number of its room, or −1 if there is none.</summary>
    public int Nearest(Vector3 point, float radius, NavAreas areas, out Vector3 on)
    {
        var best = -1;
        var least = radius * radius;
        on = point;
        var (place, reach) = (new Vector2(point.X, point.Z), new Vector2(radius));
        foreach (var number in mesh.TilesAt(place - reach, place + reach))
        {
            var tile = TileAt(number);
            var rooms = tile.Rooms;
            for (var i = 0; i < rooms.Length; i++)
            {
                if (!areas.Has(rooms[i].Area)) continue;
                var there = rooms[i].Clamp(point);
                var distance = Vector3.DistanceSquared(point, there);
                if (distance <= least) (least, best, on) = (distance, tile.First + i, there);
            }
        }
        return best;
    }

    /// <summary>Adds the gaps of a room.</summary>
    public void FindGaps(int number, List<NavGap> into)
    {
        var tile = TileOf(number);
        ref var room = ref tile.Rooms[number % NavTile.MostRooms];
        foreach (ref var gap in tile.Gaps.Slice(room.FirstGap, room.GapCount)) into.Add(gap);
        var (at, width) = (number / NavTile.MostRooms, mesh.TilesX);
        if (room.X0 == tile.Corner.X && at % width > 0) tile.FindGaps(room, 0, TileAt(at - 1), mesh.Kind.Step, into);
        if (room.X1 == tile.Corner.X + NavMesh.TileSize && at % width < width - 1) tile.FindGaps(room, 1, TileAt(at + 1), mesh.Kind.Step, into);
        if (room.Z0 == tile.Corner.Y && at >= width) tile.FindGaps(room, 2, TileAt(at - width), mesh.Kind.Step, into);
        if (room.Z1 == tile.Corner.Y + NavMesh.TileSize && at + width < tiles.Length) tile.FindGaps(room, 3, TileAt(at + width), mesh.Kind.Step, into);
    }

    /// <summary>Makes one missing tile around a point. Returns false if none is missing.</summary>
    public bool Prepare(Vector3 point, float radius)
    {
        var (place, reach) = (new Vector2(point.X, point.Z), new Vector2(radius));
        foreach (var tile in mesh.TilesAt(place - reach, place + reach))
            if (tiles[tile] is null)
            {
                TileAt(tile);
                return true;
            }
        return false;
    }

    private NavTile TileAt(int number)
    {
        if (tiles[number] is not { } tile)
        {
            Made++;
            tile = spare.TryPop(out var old) ? old : new();
            mesh.MakeTile(number, tile, draft, standing.GetValueOrDefault(number));
            kept.Add(tiles[number] = tile);
        }
        tile.Asked = questions;
        return tile;
    }

    private void Forget(int number)
    {
        if (tiles[number] is { } tile && spare.Count < MostTiles) spare.Push(tile);
        tiles[number] = null;
    }
}
