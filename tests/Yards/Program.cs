namespace Ostrel.Zelkor.Yards;

/// <summary>Opens a yard in a window: <c>dotnet run --project tests/Yards -- Hydrant</c>. Without a name it lists them.</summary>
public static class Program
{
    public static int Main(string[] words)
    {
        var yards = Yard.All.OrderBy(yard => yard.Name).ToArray();
        var chosen = yards.FirstOrDefault(yard => words.Length > 0 && yard.Name.Equals(words[0], StringComparison.OrdinalIgnoreCase));
        if (chosen.Type is null)
        {
            Console.WriteLine($"Yards: {string.Join(", ", yards.Select(yard => yard.Name))}");
            return words.Length == 0 ? 0 : 1;
        }
        using var window = new GameWindow($"Yard: {chosen.Name}");
        using var sounds = new Sounds(SoundOutput.Device);
        Yard.Open(chosen.Type, window, sounds);
        return 0;
    }
}
