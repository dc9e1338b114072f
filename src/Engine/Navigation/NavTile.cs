using System.Buffers;

namespace Ostrel.Engine;

/// <summary>A rectangle of ground. Its height at (x, z) is A + Bx · x + Bz · z.</summary>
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

/// <summary>The line that two neighbouring rooms share. It is parallel to the x or the z axis.</summary>
internal readonly record struct NavGap(int To, float X0, float Z0, float X1, float Z1)
{
    public bool IsAlongZ => X1 - X0 < Z1 - Z0;
}

/// <summary>The notes of a search about one room.</summary>
internal struct NavNote
{
    public int Seen, Done, Parent;
    public float Cost;
    public Vector3 Entry;
    public NavGap Through;
}

/// <summary>A square of ground. It consists of rooms, with gaps through which one gets from one to the next.</summary>
internal sealed class NavTile
{
    public const int Cells = 128;
    public const int MostRooms = Cells * Cells;
    public const float Cell = NavMesh.TileSize / Cells;

    /// <summary>
    /// For each cell, the number of its room, from 1 on. There are several sheets, because a bridge and the street below it cover the same cells.
    /// </summary>
    private readonly List<ushort[]> sheets = [];

    // The arrays are kept for the next use, unless they are much too large.
    private NavRoom[] rooms = [];
    private NavGap[] gaps = [];
    private NavNote[] notes = [];
    private int first, roomCount, gapCount;
    private Vector2 corner;

    /// <summary>The number of the request that needed the tile last.</summary>
    public long Asked { get; set; }

    /// <summary>The number of its first room. All rooms of a ground have different numbers.</summary>
    public int First => first;
    public Vector2 Corner => corner;
    public Span<NavRoom> Rooms => rooms.AsSpan(0, roomCount);
    public Span<NavGap> Gaps => gaps.AsSpan(0, gapCount);
    public NavNote[] Notes => notes.Length >= roomCount ? notes : notes = new NavNote[roomCount];

    /// <summary>Makes it an empty tile at another place. Tiles are reused, because parking cars change the ground all the time.</summary>
    public void Begin(int first, Vector2 corner)
    {
        (this.first, this.corner) = (first, corner);
        foreach (var borders in sheets) GiveBack(borders);
        sheets.Clear();
        (roomCount, gapCount) = (0, 0);
    }

    /// <summary>An empty grid. Grids are only needed while a tile is made.</summary>
    public static ushort[] BorrowSheet()
    {
        var sheet = ArrayPool<ushort>.Shared.Rent(Cells * Cells);
        Array.Clear(sheet);
        return sheet;
    }

    public static void GiveBack(ushort[] sheet) => ArrayPool<ushort>.Shared.Return(sheet);

    /// <summary>Joins cells of the same or nearly the same height to rooms.</summary>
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

    /// <summary>Stores the rooms and finds the gaps between them. Only the borders of the sheets are kept, for the neighbouring tiles.</summary>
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

    /// <summary>
    /// Finds the gaps between one of its rooms and the rooms on one side of it, in this tile or in the next one. The sides are 0 to 3 for −x, x, −z, z.
    /// </summary>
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
                        ? new NavGap(other.First + next - 1, side == 0 ? room.X0 : room.X1, corner.Y + start * Cell,
                            side == 0 ? room.X0 : room.X1, corner.Y + end * Cell)
                        : new NavGap(other.First + next - 1, corner.X + start * Cell, side == 2 ? room.Z0 : room.Z1,
                            corner.X + end * Cell, side == 2 ? room.Z0 : room.Z1);
                    float x = (gap.X0 + gap.X1) / 2, z = (gap.Z0 + gap.Z1) / 2;
                    if (MathF.Abs(room.Height(x, z) - other.Rooms[next - 1].Height(x, z)) <= step) into.Add(gap);
                }
                start = end;
            }

        ushort At(ushort[] sheet, int along) =>
            other != this ? sheet[(side ^ 1) * Cells + along] : side < 2 ? sheet[along * Cells + line] : sheet[line * Cells + along];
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
