namespace Ostrel.Zelkor.Play;

/// <summary>
/// Everything meets everything, because faults sit where two right things meet. A whole table takes too long for one run, so each day plays another
/// share, in which every row and every column occurs. ZELKOR_CELLS plays all cells whose name contains one of its texts instead, such as
/// "helicopter,swims + call"; "+" plays the whole table.
/// </summary>
internal static class Table
{
    private static readonly int day = int.Parse(Environment.GetEnvironmentVariable("ZELKOR_LUCK") ?? "1");
    private static readonly string[]? asked = Environment.GetEnvironmentVariable("ZELKOR_CELLS")?.Split(',');

    /// <param name="days">After so many days in a row, each cell has been played.</param>
    /// <param name="part">Several parts are played side by side.</param>
    /// <param name="begin">Begins a game in which one cell after the other is played. After a fault there is another, so that no later cell suffers.</param>
    /// <param name="play">Plays the cell of this row and column, and says what is wrong, or null.</param>
    public static void Play<T>(IReadOnlyList<string> rows, IReadOnlyList<string> columns, int days, (int Number, int Of) part,
        Func<T> begin, Func<T, int, int, string?> play) where T : class, IDisposable
    {
        var cells = (from row in Enumerable.Range(0, rows.Count) from column in Enumerable.Range(0, columns.Count)
            where asked?.Any($"{rows[row]} + {columns[column]}".Contains) ?? (row + column + day) % days == 0 select (row, column)).ToList();
        var count = (cells.Count - part.Number + part.Of - 1) / part.Of;
        Console.WriteLine($"{count} cells on day {day}");
        List<string> faults = [];
        T? game = null;
        for (var i = part.Number; i < cells.Count; i += part.Of)
        {
            var (row, column) = cells[i];
            string? fault;
            try { fault = play(game ??= begin(), row, column); }
            catch (Exception e) { fault = e.ToString(); }
            if (fault is null) continue;
            faults.Add($"{rows[row]} + {columns[column]}: {fault}");
            // A long run tells each fault at once.
            Console.WriteLine(faults[^1]);
            game?.Dispose();
            game = null;
        }
        game?.Dispose();
        Assert.True(faults.Count == 0, $"{faults.Count} of {count} cells on day {day}:\n{string.Join('\n', faults)}");
    }
}
