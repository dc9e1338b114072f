/*
 * Sends a new player from the roofs to the car in six ways and checks that each of them gets him
 * there in time. A Neighbour plays up to the flight; then the test steps on the pad, pauses and
 * resumes in the view from above, and comes down as the case demands, while the walker skips all
 * that. From wherever he ends up, one loop brings him to the mark by swimming or walking. The
 * words in the parameter how are not only a label: the test compares them to choose its way, so
 * they cannot be reworded alone.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>From the first fight to the car by the sea: over the roofs as it is meant, and in all the ways in which it goes wrong.</summary>
public sealed class FirstFlightTests(ITestOutputHelper output) : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    /// <param name="key">Held from the first second of the glide to the last.</param>
    [Theory]
    [InlineData("lets go", null, 60)]
    [InlineData("dives, as everybody does who holds W", Keys.W, 120)]
    [InlineData("turns away from it all", Keys.A, 200)]
    [InlineData("never opens it", null, 120)]
    [InlineData("wears a jetpack that he has found", null, 60)]
    [InlineData("walks", null, 120)]
    public void He_gets_to_his_car(string how, Keys? key, float within)
    {
        using var game = new Game(data, isFirstStart: true);
        game.Arrive();
        var (player, quests, actors, hands) = (game.Ask<IPlayerManager>(), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ICurrentActorProcessor>(), new Hands(game));
        game.Until(quests.HasQuest, 30, "The first quest");
        new Neighbour(game).PlayUntil(() => quests.CurrentQuest?.CurrentTask is FlyToTask, 2);
        // The task object is kept, as its pad and its position are still needed while he is under
        // way.
        var (flight, feet, began) = ((FlyToTask)quests.CurrentQuest!.CurrentTask!, new Walker(game, hands), Time.Now);
        if (how.StartsWith("wears", StringComparison.Ordinal))
        {
            game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Jetpack", 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
            // No key is pressed: picking the jetpack up must also equip it.
            game.Until(() => game.Ask<ISlotsManager>().IsItemEquipped("Item/Parachute/Jetpack"), 2, "The jetpack");
        }
        if (how != "walks")
        {
            hands.Press(Keys.W);
            game.Until(() =>
            {
                hands.Turn(flight.pad.Position);
                // A height above 12 shows that the pad has thrown him.
                return player.GetPlayerPosition().Y > 12;
            }, 20, "The pad");
            hands.LetGo();
            // Time stops for the view. Escape must open the menu from there, and a second Escape
            // must lead back to the stopped view and not into the running fall.
            game.Until(static () => Time.Scale == 0, 8, "The view from above");
            game.Tap(Keys.Escape);
            game.Run(0.5f);
            Assert.True(game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, "He cannot pause here.");
            game.Tap(Keys.Escape);
            game.Run(0.5f);
            Assert.True(Time.Scale == 0 && game.World.Scenes.Find<IMainUIView>()?.IsActive() != true, "He does not come back to where he was.");
            game.Show($"{how} above");
            // Space opens the parachute, and Backspace leaves the view without it.
            game.Tap(how == "never opens it" ? Keys.Backspace : Keys.Space);
            if (key is { } held) hands.Press(held);
            // Both conditions are needed: he who never opens it has no parachute actor from the
            // start, so only his low speed shows that he has come to rest.
            game.Until(() => actors.GetCurrentActor() is not IParachutePlayerActor && player.GetPlayerVelocity().Length() < 3, 60, "The way down");
            hands.LetGo();
            output.WriteLine($"down at {player.GetPlayerPosition():0} after {Time.Now - began:0} s, {Vector3.Distance(player.GetPlayerPosition(), flight.Transform.Position):0} m before the car");
            game.Show($"{how} down");
        }
        // What he does depends on the actor of the moment. A swimmer heads for a fixed point on
        // the shore and presses W only while he looks less than 60 degrees past it; on foot the
        // walker takes him to the mark; in any other state the keys are let go until he can move.
        game.Until(() =>
        {
            // Out of the sea, off the roof: on to where the mark is.
            if (actors.GetCurrentActor() is ISwimmingPlayerActor) hands.Press(Keys.W, MathF.Abs(hands.Turn(new(-960, 0, -450))) < 60);
            else if (actors.GetCurrentActor() is IDefaultPlayerActor) feet.GoTo(flight.Transform.Position);
            else hands.LetGo();
            return quests.CurrentQuest?.CurrentTask is not FlyToTask;
        }, within, "Getting to the car");
        output.WriteLine($"at the car after {Time.Now - began:0} s");
        new Neighbour(game).PlayUntil(() => quests.CurrentQuest?.CurrentTask is ShowDialogTask, 3);
        var said = ((ShowDialogTask)quests.CurrentQuest!.CurrentTask!).dialog!.Replics[0].ReplicaKey;
        // The comparison of two truths works both ways: he who flew must hear of the parachute,
        // and he who walked must not.
        Assert.True(said.Contains("parachute", StringComparison.Ordinal) == (how != "walks"), $"He who {how} hears: {said}");
        Assert.Empty(game.Problems);
    }
}
