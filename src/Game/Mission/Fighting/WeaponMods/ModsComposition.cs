namespace Ostrel.Zelkor.Mission;

/// <summary>One line of a grid: the ids of its modifications.</summary>
public readonly record struct Line(string[] rows)
{
    public string this[int row] => rows[row];
    public int Length => rows.Length;
    public string[] Rows => rows;
}

/// <summary>The grid of modifications that one or more weapons have. Each modification stands in it once.</summary>
public sealed class ModsComposition : IInfo
{
    [SelectiveString("ModsCompositions")] internal string identificator = "";
    internal Line[] lines = [];

    public string GetName() => identificator;
    public Line this[int line] => lines[line];
    public Line[] Lines => lines;
    public int Length => lines.Length;
    public bool Empty => lines.Length == 0;

    /// <summary>A new grid of zeros.</summary>
    public int[][] GetDefaultLevels() => Array.ConvertAll(lines, static line => new int[line.Length]);
}

public sealed class ModsCompositionsDatabase : Database<ModsComposition>;
