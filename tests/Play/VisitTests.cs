/*
 * Plays one long trip from three different stretches of beach: a jump pad throws the player up, he
 * glides to the shore, swims, dives, walks to the end of the pier and rides home. Each leg waits
 * for a state or a place within a time limit, and the next leg starts from where that one ended. A
 * Walker steers the legs on land through the same Hands that tap the keys.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What everybody does on the first day: over the roofs to the beach, a swim, the pier, and home on the board.</summary>
public sealed class VisitTests : StickPlay
{
    private static readonly Vector3 pier = new(-962, 0, 38), pierEnd = new(-1040, 0, 38);

    [Theory, Trait("Length", "Long")]
    [InlineData(-360)]
    [InlineData(-250)]
    [InlineData(-130)]
    public void From_home_to_the_sea_and_back(float z)
    {
        game.Film($"visit {-z:0}", every: 2);
        // Home is noted before he moves: it is the goal of the last leg and the height from which
        // the jump is measured.
        var (home, hands) = (At, new Hands(game));
        var walker = new Walker(game, hands);
        foreach (var item in (string[])["Item/Parachute/Controllable", "Clothes/SkateBoard/Default"])
        {
            game.Ask<IStorageManager>().ChangeItemCount(item, 2, false);
            if (!game.Ask<ISlotsManager>().IsItemEquipped(item)) game.Ask<ISlotsManager>().EquipItem(item);
        }
        game.Run(2);

        var pad = game.World.Scenes.FindAll<SimpleJumper>().MinBy(one => Vector3.Distance(one.Transform.Position, home))!.Transform.Position;
        // The pad may throw him up before he is within 0.3 of its middle, so 4 above home also
        // ends the walk.
        game.Until(() => walker.GoTo(pad, 0.3f) || At.Y > home.Y + 4, 25, "The pad");
        hands.LetGo();
        // The parachute is opened only on the way down, and only with more than 20 of height left
        // above home.
        game.Until(() => player.GetPlayerVelocity().Y < 0 && At.Y > home.Y + 20, 8, "The top");
        game.Tap(Keys.Space);
        Until<IParachutePlayerActor>(3, "The parachute");
        var beach = new Vector3(-985, 0, z);
        Glide(beach, () => actors.GetCurrentActor() is not IParachutePlayerActor, 90, "The way down");
        // A good wind carries him past the beach: then he is in the water already.
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor or ISwimmingPlayerActor, 8, "Standing up");
        // The sea lies towards smaller X. The beach is at -985, so he may land up to 45 short of
        // it, but no more.
        Assert.True(At.X < -940, $"The glide ends at {At}, before the beach.");

        var sea = new Vector3(-1090, 0, z);
        Go(sea, () => actors.GetCurrentActor() is ISwimmingPlayerActor, 60, "Wading into the sea");
        var shore = At;
        Go(sea, () => Vector3.Distance(At, shore) > 12, 40, "Swimming");
        Press(InputType.Dive, -1);
        game.Run(3);
        Press(InputType.Dive, 1);
        game.Run(4);
        Press(InputType.Dive, 0);
        // The height is left out because the beach is given with Y 0, wherever the sand really
        // lies.
        Go(beach, () => actors.GetCurrentActor() is IDefaultPlayerActor && ((At - beach) with { Y = 0 }).Length() < 5, 90, "Coming ashore");

        game.Until(() => walker.GoTo(pier, 2), 150, "The pier");
        game.Until(() => walker.GoTo(pierEnd, 2), 60, "The end of the pier");
        hands.LetGo();
        game.Run(2);
        // On the board he may run into somebody who strikes back.
        Assert.Equal((true, player.GetPlayerMaxHP()), (At.Y > 0, player.GetPlayerHP()));
        game.Tap(Keys.F);
        Until<ISkateBoardPlayerActor>(4, "The board");
        // The place where he last made headway, and the seconds since then.
        var (stood, since) = (At, 0f);
        game.Until(() =>
        {
            since += Clock.Step;
            // More than 4 away from the last noted place counts as headway and starts the clock
            // anew. Circling within 4 of it does not, so after 6 s he gets off.
            if (Vector3.Distance(At, stood) > 4) (stood, since) = (At, 0);
            // In a corner he gets off the board and carries it.
            if (since > 6 && actors.GetCurrentActor() is ISkateBoardPlayerActor)
            {
                hands.Tap(Keys.F);
                // Gives him another 6 s before the key is tapped again. Once he is on foot, the
                // check for the board keeps the key untouched.
                since = 0;
            }
            return walker.GoTo(home, 3);
        }, 240, "Home");
        hands.LetGo();
        game.Run(2);
        Assert.Empty(game.Problems);
    }
}
