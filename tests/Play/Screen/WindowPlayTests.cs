/*
 * Plays the city in a game with a window by putting random events, repeatable by their seed, into
 * the queue of SDL. Toggle and Click remember what is held down, so that press and release
 * alternate, and Push hands the events over. Problems end the test within the second, while slow
 * frames, memory and the distance covered are judged after the last one.
 */
using SDL;
using static SDL.SDL3;

namespace Ostrel.Zelkor.Play;

/// <summary>
/// Ten minutes in the city, with key and mouse events as the system sends them to a window. No other game runs beside this
/// one: collecting the garbage of one that loads its city would hold up all of them.
/// </summary>
[Collection("Alone")]
public sealed class WindowPlayTests : IDisposable
{
    private const int Minutes = 10;

    /// <summary>In milliseconds.</summary>
    private const int Hitch = 50;

    /// <summary>Minutes after which the memory has grown to what play needs.</summary>
    private const int WarmUp = 1;

    /// <summary>
    /// W takes three of the ten places, so that he walks forward more often than he does anything
    /// else.
    /// </summary>
    private static readonly SDL_Scancode[] keys =
    [
        SDL_Scancode.SDL_SCANCODE_W, SDL_Scancode.SDL_SCANCODE_W, SDL_Scancode.SDL_SCANCODE_W,
        SDL_Scancode.SDL_SCANCODE_A, SDL_Scancode.SDL_SCANCODE_D, SDL_Scancode.SDL_SCANCODE_LSHIFT,
        SDL_Scancode.SDL_SCANCODE_SPACE, SDL_Scancode.SDL_SCANCODE_X, SDL_Scancode.SDL_SCANCODE_R, SDL_Scancode.SDL_SCANCODE_F,
    ];

    /// <summary>
    /// xUnit makes a new instance for each seed, so each run starts with an empty folder. The game
    /// is closed at the end of the test method, before Dispose deletes it.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly HashSet<SDL_Scancode> held = [];
    private readonly HashSet<byte> buttons = [];

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory, Trait("Length", "Long")]
    [InlineData(11)]
    [InlineData(12)]
    public void Ten_minutes_go_by_without_a_hitch(int seed)
    {
        // Has to come before the game opens its window, since SDL picks its video driver when it
        // starts. This one needs no display.
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        using var game = new Game(data, SceneNames.Mission, inWindow: true);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 300, "The city");
        // Chosen by hand, the quality stays: a driver without a graphics card would take long over memory for finer shadows.
        GlobalContext.Instance.GetBean<IQualityManager>().SetConfig(0);
        game.Run(3);
        var (random, memory, hitches) = (new RandomSource(seed), 0L, new List<string>());
        // The game and the test share this object. It is emptied before each frame, so the dearest
        // entries belong to the slow frame alone.
        var costs = game.World.Costs = new();
        var (player, farthest) = (game.Ask<IPlayerManager>(), 0f);
        var start = player.GetPlayerPosition();
        for (var second = 0; second < Minutes * 60; second++)
        {
            // Taken once, at second 60, after a full collection, so that what the city loads at
            // first does not count as growth.
            if (second == WarmUp * 60) memory = GC.GetTotalMemory(true);
            Toggle(random.Pick(keys));
            if (random.Chance(0.3f)) Click(random.Chance(0.7f) ? (byte)1 : (byte)3);
            // One turn holds for all 50 frames, which gives a steady sweep instead of a tremble.
            var turn = random.Range(-12f, 12f);
            for (var frame = 0; frame < 50; frame++)
            {
                Push(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, xrel = turn, yrel = random.Range(-1f, 1f) } });
                costs.Clear();
                game.Frame();
                if (game.Work.TotalMilliseconds < Hitch) continue;
                var dearest = costs.Dearest(static cost => cost.Milliseconds).Take(3).Select(static cost => $"{cost.Name} {cost.Milliseconds:F0}");
                hitches.Add($"{game.Work.TotalMilliseconds:F0} ms after {second + frame / 50f:F2} s ({string.Join(", ", dearest)})");
            }
            farthest = MathF.Max(farthest, Vector3.Distance(start, player.GetPlayerPosition()));
            Assert.True(game.Problems.Count == 0, $"After {second} s: {string.Join("\n", game.Problems.Take(3))}");
        }
        // Up to 20 MiB of growth are allowed, and any shrinking.
        Assert.InRange(GC.GetTotalMemory(true) - memory, long.MinValue, 20 << 20);
        Assert.True(farthest > 20, "Nobody has gone anywhere.");
        Assert.True(hitches.Count == 0, $"Frames took too long: {string.Join("; ", hitches)}");
    }

    /// <summary>
    /// Add returns false for a key that is already held. So W picked twice goes down the first time
    /// and up the second.
    /// </summary>
    private void Toggle(SDL_Scancode key)
    {
        var down = held.Add(key);
        if (!down) held.Remove(key);
        Push(new() { key = new() { type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = key, down = down } });
    }

    private void Click(byte button)
    {
        var down = buttons.Add(button);
        if (!down) buttons.Remove(button);
        var type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        Push(new() { button = new() { type = type, button = button, down = down } });
    }

    /// <summary>
    /// SDL copies the event into its queue, so a pointer to the parameter is enough.
    /// </summary>
    private static unsafe void Push(SDL_Event one) => SDL_PushEvent(&one);
}

/// <summary>
/// Carries the name used above. Without the switch, xUnit could run other collections beside this
/// one.
/// </summary>
[CollectionDefinition("Alone", DisableParallelization = true)]
public sealed class Alone;
