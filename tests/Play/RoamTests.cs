/*
 * Lets a player loose in the city with random keys and checks that the game neither breaks nor
 * traps him. The long test moves him to another street every 20 seconds, switches three random
 * keys each second and then looks at problems, actor, ground and borders; before each move GoesOn
 * proves that he can still get away. The other test counts the frames that allocate memory while
 * he stands and while he walks. Both work in a temporary folder that Dispose removes.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Somebody who presses whatever there is. ZELKOR_MINUTES plays longer than the usual moment, ZELKOR_SEED another way.</summary>
public sealed class RoamTests : IDisposable
{
    /// <summary>
    /// Repeated keys are picked more often: W fills three of six places, so half of the picks go
    /// forward.
    /// </summary>
    private static readonly Keys[] ways = [Keys.W, Keys.W, Keys.W, Keys.A, Keys.S, Keys.D];
    private static readonly Keys[] others = [Keys.LeftShift, Keys.Space, Keys.Space, Keys.MouseLeft, Keys.MouseRight, Keys.X, Keys.F, Keys.C];

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly float minutes = float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "1");
    /// <summary>
    /// The same seed gives the same places and keys, so a failure can be repeated by setting it.
    /// </summary>
    private readonly int seed = int.Parse(Environment.GetEnvironmentVariable("ZELKOR_SEED") ?? "7");

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact(Skip = Lean.Elsewhere)]
    public void Most_frames_of_quiet_play_ask_for_no_memory()
    {
        const int frames = 500;
        using var game = new Game(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(15);
        foreach (var key in (Keys[])[Keys.None, Keys.W])
        {
            if (key != Keys.None) game.Hold(key);
            game.Run(1);
            // Code that the runtime has not fully compiled yet needs more memory.
            var greedy = frames;
            // Starts with greedy at its highest so that the first round is played. Further rounds
            // follow only while half of the 500 frames or more allocate: 300 greedy frames lead to
            // another round, 249 end the loop and pass.
            for (var round = 0; round < 4 && greedy >= frames / 2; round++)
            {
                greedy = 0;
                for (var i = 0; i < frames; i++)
                {
                    // Counts the bytes of this thread alone. Just the world's own frame lies
                    // between the two readings, so the bookkeeping of the test does not count.
                    var before = GC.GetAllocatedBytesForCurrentThread();
                    game.World.Frame();
                    if (GC.GetAllocatedBytesForCurrentThread() > before) greedy++;
                }
            }
            Assert.True(greedy < frames / 2, $"Pressing {key}, {greedy} of {frames} frames asked for memory.");
        }
    }

    [Fact]
    public void Whatever_is_pressed_the_player_can_go_on()
    {
        using var game = new Game(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        var (player, actors, inputs, random) = (game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>(), game.Ask<IInputManager>(), new RandomSource(seed));
        var feet = TownGrowth.Town.Networks.Foot;
        var held = new HashSet<Keys>();
        for (var second = 0; second < minutes * 60; second++)
        {
            // In the usual minute he is moved at 0, 20 and 40 seconds, and GoesOn is asked at 20
            // and 40.
            if (second % 20 == 0)
            {
                if (second > 0) GoesOn($"After {second} s");
                // Another street, now and then from the air.
                var place = feet[random.Range(0, feet.Count)].Place;
                // Three times in ten he starts between 2 and 60 above the street, otherwise just
                // off the ground.
                player.TeleportPlayer(place + new Vector3(0, random.Chance(0.3f) ? random.Range(2f, 60f) : 0.1f, 0), Maths.Euler(0, random.Range(0f, 360f), 0), isForceTeleport: true);
            }
            inputs.RaiseInputEvent(InputType.Horizontal, random.Range(-0.01f, 0.01f));
            // One walking key and two others per second. A key that is already down is released by
            // the same pick, so combinations build up and dissolve.
            for (var i = 0; i < 3; i++) Toggle(i == 0 ? random.Pick(ways) : random.Pick(others));
            game.Run(1);

            var (actor, at) = (actors.GetCurrentActor(), player.GetPlayerPosition());
            var state = $"After {second} s at {at}, {actor}, alive {player.IsAlive()}, pressing {string.Join(' ', held)}.";
            Assert.True(game.Problems.Count == 0, $"{state}\n{string.Join("\n", game.Problems.Take(3))}");
            Assert.True(actor is not null && !actor.IsStopped(), $"Nobody moves the player. {state}");
            // The ray starts 1 above his position, so that ground exactly at his feet is still
            // hit.
            Assert.True(Physics.Ray(at + Vector3.UnitY, -Vector3.UnitY, 500, out _, GameLayers.City), $"Below the ground. {state}");
            Assert.True(at.Y > -20 && MathF.Abs(at.X) < 1700 && MathF.Abs(at.Z) < 1700, $"Out of the world. {state}");
        }

        // Dead or limp, in the water or on a board: before long, one of the ways leads on. The keys roll a limp body about.
        void GoesOn(string when)
        {
            // Works on a copy, because Toggle removes keys from the set during the loop.
            foreach (var key in held.ToArray()) Toggle(key);
            inputs.RaiseInputEvent(InputType.Horizontal, 0);
            // Sixty tries of a second each go round the six ways ten times. A second spent limp
            // uses up a try, too, so the wait is bounded.
            for (var i = 0; i < 60; i++)
            {
                // Time stands still until a question is answered, or a map is closed that asks him where to.
                if (Time.Scale == 0) game.Tap(Keys.Escape);
                if (actors.GetCurrentActor() is RagdollPlayerActor)
                {
                    game.Run(1);
                    continue;
                }
                var (key, before) = (ways[i % ways.Length], player.GetPlayerPosition());
                game.Hold(key);
                game.Run(1);
                game.LetGo(key);
                if (Vector3.Distance(before, player.GetPlayerPosition()) > 0.7f) return;
            }
            // The picture has to come first, since the failure below ends the test.
            game.Show("Stuck");
            Assert.Fail($"{when} he is stuck at {player.GetPlayerPosition()}, {actors.GetCurrentActor()}, alive {player.IsAlive()}.");
        }

        void Toggle(Keys key)
        {
            if (held.Remove(key)) game.LetGo(key);
            else
            {
                held.Add(key);
                game.Hold(key);
            }
        }
    }
}
