using System.Collections.Concurrent;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// The footprints of a played game: where everybody is and what the police know, second by second, in a file of the folder ZELKOR_PRINT.
/// A change that only tidies up leaves the same files as the game before it.
/// </summary>
internal static class Print
{
    private static readonly string? folder = Environment.GetEnvironmentVariable("ZELKOR_PRINT");
    private static readonly ConcurrentDictionary<string, int> games = new();

    public static bool IsOn => folder is not null;

    public static void Begin(Game game, string name)
    {
        if (folder is null) return;
        var file = Path.Combine(Directory.CreateDirectory(folder).FullName, $"{name}-{games.AddOrUpdate(name, 1, static (_, count) => count + 1)}.txt");
        File.WriteAllText(file, "");
        var frames = 0;
        game.Passed += () =>
        {
            if (++frames % 50 != 0 || game.World.Scenes.Find(SceneNames.PortMarisol) is not { IsLoaded: true }) return;
            var (eye, police) = (game.Ask<ICameraManager>(), game.Ask<IPoliceManager>());
            File.AppendAllText(file, $"{frames / 50} {Hash(game):x16} eye {eye.GetGameCameraPosition():R} {eye.GetGameCameraRotation()} "
                + $"police {police.CurrentCriminalStars()} {police.SearchCriminalPosition():R} {police.TimeToHide:R}\n");
        };
    }

    /// <summary>The same in every process, which <see cref="HashCode"/> is not.</summary>
    private static ulong Hash(Game game)
    {
        var hash = 14695981039346656037UL;
        foreach (var body in game.World.Scenes.FindAll<Body>())
        {
            Add(body.Transform);
            Mix(body.Velocity.X, body.Velocity.Y, body.Velocity.Z);
        }
        foreach (var car in ((TrafficManager)game.Ask<ITrafficManager>()).Cars)
        {
            Add(car.Transform);
            Mix(car.Velocity, car.HeldUp);
        }
        return hash;

        void Add(Transform one)
        {
            var (place, turn) = (one.Position, one.Rotation);
            Mix(place.X, place.Y, place.Z, turn.X, turn.Y, turn.Z, turn.W);
        }

        void Mix(params ReadOnlySpan<float> values)
        {
            foreach (var value in values) hash = (hash ^ BitConverter.SingleToUInt32Bits(value)) * 1099511628211UL;
        }
    }
}
