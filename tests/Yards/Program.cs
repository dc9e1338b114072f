using System.Globalization;

namespace Ostrel.Zelkor.Yards;

/// <summary>
/// Opens a yard in a window: <c>dotnet run --project tests/Yards -- Effects</c>. Without a name it lists them.
/// <c>-- Effects pictures 0.5 1 2</c> saves pictures after this many seconds into the folder "pictures" and ends;
/// <c>pictures@2560x1080</c> does so in a window of this size. <c>-- trials</c> measures how the vehicles drive (<c>-- trials sheet.svg</c> draws it), and
/// <c>-- economy</c> writes down what an hour brings and what it buys.
/// </summary>
public static class Program
{
    public static int Main(string[] words)
    {
        if (words is ["trials", .. var vehicles]) return TrialSheet.Print(vehicles);
        if (words is ["economy"]) return EconomySheet.Print();
        var yards = Yard.All.OrderBy(yard => yard.Name).ToArray();
        var chosen = yards.FirstOrDefault(yard => words.Length > 0 && yard.Name.Equals(words[0], StringComparison.OrdinalIgnoreCase));
        if (chosen.Type is null)
        {
            Console.WriteLine($"Yards: {string.Join(", ", yards.Select(yard => yard.Name))}");
            return words.Length == 0 ? 0 : 1;
        }
        var (folder, width, height) = words.Length > 1 && words[1].Split('@', 'x') is [var name, var across, var down] ? (name, int.Parse(across), int.Parse(down)) : (words.ElementAtOrDefault(1), 1280, 720);
        using var window = new GameWindow($"Yard: {chosen.Name}", width, height);
        using var sounds = new Sounds(SoundOutput.Device);
        var moments = new Queue<float>(words.Skip(2).Select(word => float.Parse(word, CultureInfo.InvariantCulture)));
        if (moments.Count > 0)
        {
            window.FrameTime = 1 / 60f;
            window.Drawn += () =>
            {
                var world = World.Current;
                var drawing = world.Part<DrawingPart>();
                if (moments.Count == 0) return;
                if (Time.Now >= moments.Peek())
                    drawing.Renderer!.SavePicture(Path.Combine(folder!, $"{chosen.Name}-{moments.Dequeue().ToString(CultureInfo.InvariantCulture)}.png"));
                if (moments.Count == 0) world.Part<App>().Quit();
                // What nobody will see need not be drawn.
                else drawing.IsOn = !drawing.Renderer!.IsWarm || Time.Now >= moments.Peek() - 3 * window.FrameTime;
            };
        }
        Yard.Open(chosen.Type, window, sounds);
        return 0;
    }
}
