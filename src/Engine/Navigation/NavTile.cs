using System.Buffers;

namespace Ostrel.Engine;

/// <summary>A rectangle to walk on. Its height is A + Bx · x + Bz · z.</summary>
internal struct NavRoom
{
    public float X0, Z0, X1, Z1, A, Bx, Bz, Cost;
    public int FirstGap, GapCount;
    public byte Area;

    public readonly float Height(float x, float z) => A + Bx * x + Bz * z;
    public readonly float Height(Vector2 at) => Height(at.X, at.Y);

    public readonly Vector3 Clamp(Vector3 point)
    {
        float x = Math.Clamp(point.X, X0, X1), z = Math.Clamp(point.Z, Z0, Z1);
        return new(x, Height(x, z), z);
    }
}

/// <summary>The stretch of border that two rooms share; one of its two extents is 0.</summary>
internal readonly record struct NavGap(int To, float X0, float Z0, float X1, float Z1)
{
    public bool IsAlongZ => X1 - X0 < Z1 - Z0;
}

/// <summary>What a search has found out about a room.</summary>
internal struct NavNote
{
    public int Seen, Done, Parent;
    public float Cost;
    public Vector3 Entry;
    public NavGap Through;
}

/// <summary>A square of ground, as the rooms that it consists of and the gaps between them.</summary>
internal sealed class NavTile
{
    public const int Cells = 128;
    public const int MostRooms = Cells * Cells;
    public const float Cell = NavMesh.TileSize / Cells;

    /// <summary>Which room each cell belongs to, counted from 1. Bridges and the streets below them are on sheets of their own.</summary>
    private readonly List<ushort[]> sheets = [];

    // Arrays of an earlier use are kept if they are not much too large.
    private NavRoom[] rooms = [];
    private NavGap[] gaps = [];
    private NavNote[] notes = [];
    private int first, roomCount, gapCount;
    private Vector2 corner;

    /// <summary>The number of the question in which the tile was last needed.</summary>
    public long Asked { get; set; }

    /// <summary>The number of its first room; all rooms of a place have different ones.</summary>
    public int First => first;
    public Vector2 Corner => corner;
    public Span<NavRoom> Rooms => rooms.AsSpan(0, roomCount);
    public Span<NavGap> Gaps => gaps.AsSpan(0, gapCount);
    public NavNote[] Notes => notes.Length >= roomCount ? notes : notes = new NavNote[roomCount];

    /// <summary>
    /// Starts again as an empty tile at another place. Cars that park and drive off change the ground all the time, so tiles are used again.
    /// </summary>
    public void Begin(int first, Vector2 corner)
    {
        (this.first, this.corner) = (first, corner);
        foreach (var borders in sheets) GiveBack(borders);
        sheets.Clear();
        (roomCount, gapCount) = (0, 0);
    }

    /// <summary>An empty grid. They are needed only while a tile is made.</summary>
    public static ushort[] BorrowSheet()
    {
        var sheet = ArrayPool<ushort>.Shared.Rent(Cells * Cells);
        Array.Clear(sheet);
        return sheet;
    }

    public static void GiveBack(ushort[] sheet) => ArrayPool<ushort>.Shared.Return(sheet);

    /// <summary>Makes rooms of equal cells, and of those that hardly differ in height.</summary>
    public void Add(ushort[] grid, NavDraft draft, float bend)
    {
        var (planes, rooms) = (draft.Planes, draft.Rooms);
        var sheet = BorrowSheet();
        for (var z = 0; z < Cells; z++)
            for (var x = 0; x < Cells; x++)
            {
                var plane = grid[z * Cells + x];
                if (plane == 0) continue;
                int width = 1, depth = 1;
                while (x + width < Cells && Fits(x + width, z, plane)) width++;
                while (z + depth < Cells && RowFits(x, z + depth, width, plane)) depth++;
                rooms.Add(planes[plane] with
                {
                    X0 = corner.X + x * Cell, Z0 = corner.Y + z * Cell,
                    X1 = corner.X + (x + width) * Cell, Z1 = corner.Y + (z + depth) * Cell,
                });
                for (var i = 0; i < depth; i++)
                {
                    grid.AsSpan((z + i) * Cells + x, width).Clear();
                    sheet.AsSpan((z + i) * Cells + x, width).Fill((ushort)rooms.Count);
                }
            }
        sheets.Add(sheet);

        bool RowFits(int x, int z, int width, ushort plane)
        {
            if (grid.AsSpan(z * Cells + x, width).IndexOfAnyExcept(plane) < 0) return true;
            for (var i = 0; i < width; i++)
                if (!Fits(x + i, z, plane)) return false;
            return true;
        }

        bool Fits(int x, int z, ushort plane)
        {
            var other = grid[z * Cells + x];
            if (other == plane) return true;
            if (other == 0 || planes[other].Area != planes[plane].Area) return false;
            float atX = corner.X + (x + 0.5f) * Cell, atZ = corner.Y + (z + 0.5f) * Cell;
            return MathF.Abs(planes[other].Height(atX, atZ) - planes[plane].Height(atX, atZ)) < bend;
        }
    }

    /// <summary>Takes its rooms and finds the gaps between them. Of the sheets only the borders are kept, for the tiles next to it.</summary>
    public void Connect(float step, NavDraft draft)
    {
        var gaps = draft.Gaps;
        Keep(draft.Rooms, ref rooms, out roomCount);
        if (notes.Length > 4 * roomCount) notes = [];
        else Array.Clear(notes);
        for (var i = 0; i < roomCount; i++)
        {
            ref var room = ref rooms[i];
            room.FirstGap = gaps.Count;
            for (var side = 0; side < 4; side++) FindGaps(room, side, this, step, gaps);
            room.GapCount = gaps.Count - room.FirstGap;
        }
        Keep(gaps, ref this.gaps, out gapCount);
        for (var i = 0; i < sheets.Count; i++)
        {
            var borders = ArrayPool<ushort>.Shared.Rent(4 * Cells);
            for (var k = 0; k < Cells; k++)
                (borders[k], borders[Cells + k], borders[2 * Cells + k], borders[3 * Cells + k]) =
                    (sheets[i][k * Cells], sheets[i][k * Cells + Cells - 1], sheets[i][k], sheets[i][(Cells - 1) * Cells + k]);
            GiveBack(sheets[i]);
            sheets[i] = borders;
        }
    }

    /// <summary>The gaps between one of its rooms and those of a tile: its own, or the next one on that side, which is 0 to 3 for −x, x, −z, z.</summary>
    public void FindGaps(in NavRoom room, int side, NavTile other, float step, List<NavGap> into)
    {
        int x0 = CellOf(room.X0 - corner.X), x1 = CellOf(room.X1 - corner.X), z0 = CellOf(room.Z0 - corner.Y), z1 = CellOf(room.Z1 - corner.Y);
        var line = side switch { 0 => x0 - 1, 1 => x1, 2 => z0 - 1, _ => z1 };
        if (line is >= 0 and < Cells != (other == this)) return;
        var (from, to) = side < 2 ? (z0, z1) : (x0, x1);
        foreach (var sheet in other.sheets)
            for (var start = from; start < to;)
            {
                var next = At(sheet, start);
                var end = start + 1;
                while (end < to && At(sheet, end) == next) end++;
                if (next != 0)
                {
                    var gap = side < 2
                        ? new NavGap(other.First + next - 1, side == 0 ? room.X0 : room.X1, corner.Y + start * Cell, side == 0 ? room.X0 : room.X1, corner.Y + end * Cell)
                        : new NavGap(other.First + next - 1, corner.X + start * Cell, side == 2 ? room.Z0 : room.Z1, corner.X + end * Cell, side == 2 ? room.Z0 : room.Z1);
                    float x = (gap.X0 + gap.X1) / 2, z = (gap.Z0 + gap.Z1) / 2;
                    if (MathF.Abs(room.Height(x, z) - other.Rooms[next - 1].Height(x, z)) <= step) into.Add(gap);
                }
                start = end;
            }

        ushort At(ushort[] sheet, int along) => other != this ? sheet[(side ^ 1) * Cells + along] : side < 2 ? sheet[along * Cells + line] : sheet[line * Cells + along];
    }

    private static void Keep<T>(List<T> found, ref T[] kept, out int count)
    {
        count = found.Count;
        if (kept.Length < count || kept.Length > 4 * count) kept = new T[count];
        found.CopyTo(kept);
        found.Clear();
    }

    private static int CellOf(float way) => (int)MathF.Round(way / Cell);
}
