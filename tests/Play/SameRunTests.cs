/*
 * Plays the same twenty seconds twice and compares a description of the world after each second.
 * Play starts a game in a folder of its own, presses keys from a fixed seed and collects what
 * State returns. State puts readable numbers beside a hash of the exact ones, so a failure shows
 * both that and roughly where the runs part.
 */
using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Play;

/// <summary>Without a window the same keys lead to the same place, to the last bit: what went wrong once can be played again.</summary>
public sealed class SameRunTests : IDisposable
{
    private static readonly Keys[] keys = [Keys.W, Keys.W, Keys.A, Keys.D, Keys.LeftShift, Keys.Space, Keys.MouseLeft, Keys.MouseRight, Keys.X, Keys.F];

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact, Trait("Length", "Long")]
    public void The_same_keys_lead_to_the_same_end()
    {
        // The first game is disposed when Play returns, so the two do not run side by side, and
        // the second finds no files of the first.
        var first = Play("first");
        var second = Play("second");
        Assert.Equal(first.Length, second.Length);
        // Goes through the seconds in order, so the message names the first one that differs.
        for (var i = 0; i < first.Length; i++) Assert.True(first[i] == second[i], $"After {i} s {first[i]} became {second[i]}.");
    }

    /// <summary>What the world looked like after each second.</summary>
    private string[] Play(string name)
    {
        using var game = new Game(Path.Combine(data, name), SceneNames.Mission);
        game.World.Scenes.Finish();
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        var (random, held) = (new RandomSource(5), new HashSet<Keys>());
        var seconds = new string[20];
        for (var second = 0; second < seconds.Length; second++)
        {
            var key = random.Pick(keys);
            if (held.Remove(key)) game.LetGo(key);
            else
            {
                held.Add(key);
                game.Hold(key);
            }
            game.Run(1);
            seconds[second] = State(game.World);
        }
        return seconds;
    }

    private static string State(World world)
    {
        var hash = new HashCode();
        var moving = 0;
        Vector3 sum = default;
        foreach (var body in world.Scenes.FindAll<Body>())
        {
            var (place, turn, speed) = (body.Transform.Position, body.Transform.Rotation, body.Velocity);
            // Hashes the raw bytes, because a difference in the last bit would vanish in the six
            // decimals of the text. HashCode has a new seed in each process, so its value can be
            // compared within this test but not with one from another run.
            hash.AddBytes(MemoryMarshal.AsBytes<float>([place.X, place.Y, place.Z, turn.X, turn.Y, turn.Z, turn.W, speed.X, speed.Y, speed.Z]));
            sum += place;
            moving++;
        }
        // An empty world would look the same in both runs and prove nothing.
        Assert.NotEqual(0, moving);
        return $"{moving} bodies around {sum / moving:F6}, {world.Scenes.Find<Animator>()?.Object.Transform.Position} ({hash.ToHashCode():x})";
    }
}
