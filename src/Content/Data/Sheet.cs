using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// A text file with a table that designers can change, such as <c>Guns.txt</c>. The first line names the columns;
/// cells are two or more spaces apart, "-" is an empty cell, and lines that begin with # are notes.
/// </summary>
internal sealed class Sheet
{
    private readonly List<SheetRow> rows = [];

    private Sheet(string name, string text)
    {
        string[]? columns = null;
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            if (line.StartsWith('#') || string.IsNullOrWhiteSpace(line)) continue;
            var cells = line.Split("  ", StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (columns is null) columns = cells;
            else if (cells.Length == columns.Length) rows.Add(new($"{name}, line {number}", columns, cells));
            else throw new AuthoringException($"{name}, line {number} has {cells.Length} cells for {columns.Length} columns: {line.Trim()}");
        }
    }

    public static IReadOnlyList<SheetRow> Read(string name)
    {
        using var file = new StreamReader(typeof(Sheet).Assembly.GetManifestResourceStream($"sheet {name}")
            ?? throw new AuthoringException($"There is no sheet {name}"));
        return new Sheet(name, file.ReadToEnd()).rows;
    }
}

internal sealed class SheetRow(string place, string[] columns, string[] cells)
{
    /// <summary>The text of a cell, or "" if it is empty.</summary>
    public string this[string column] => Array.IndexOf(columns, column) is >= 0 and var at
        ? cells[at] is "-" ? "" : cells[at]
        : throw new AuthoringException($"{place}: there is no column \"{column}\"");

    /// <summary>The number in a cell, or 0 if it is empty.</summary>
    public float Number(string column) => this[column] is "" ? 0
        : float.TryParse(this[column], CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(column, "number");

    public int Whole(string column) => (int)Number(column) is var whole && whole == Number(column) ? whole : throw Wrong(column, "whole number");

    public T Choice<T>(string column) where T : struct, Enum =>
        Enum.TryParse<T>(this[column], out var choice) ? choice : throw Wrong(column, typeof(T).Name);

    public Colour Colour(string column) => Ostrel.Engine.Colour.TryParse(this[column], out var colour) ? colour : throw Wrong(column, "colour");

    private AuthoringException Wrong(string column, string wanted) => new($"{place}, {column}: \"{this[column]}\" is no {wanted}");
}
