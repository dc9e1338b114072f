/*
 * Checks that small events do not disturb what the player is in the middle of. Play runs one
 * scenario from a fixed start and sums up in a text how he is afterwards; the first test compares
 * the text of an undisturbed run with those of the disturbed ones. The runs share one game, so
 * Play undoes at its beginning and end what the run before may have left behind. The second test
 * stands apart and watches the camera while he shoots from the board.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// What does not touch the player leaves him at what he does, wherever that is. For what does touch him see <see cref="InterruptedTests"/>.
/// </summary>
public sealed class MomentTests : DoingPlay
{
    private const string Gun = "Weapon/Pistol/G71", Hat = "Clothes/Head/Hat/Hat1";

    [Fact]
    public void He_goes_on_as_if_nothing_had_happened()
    {
        (string Name, Action Begin)[] doings =
        [
            ("falls", () => GoTo(Field + new Vector3(0, 130, 0), 1)),
            ("hangs from a parachute", Glide),
            ("flies", Fly),
            ("swims", () => GoTo(openSea, 2)),
            ("rides on the board", () => game.Tap(Keys.F, 0.7f)),
            ("drives", () => { Car(0, 4); GoTo(Field + new Vector3(0, 0.1f, 2), 1); game.Tap(Keys.F); Until<ICarPlayerActor>(6, "The wheel"); }),
            ("sits in a helicopter", () => { Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark"); game.Tap(Keys.Space, 3); }),
        ];
        (string Name, Action Act)[] happenings =
        [
            ("gives up his quest", () => quests.AbortCurrentQuest(needRestart: false)),
            ("gets a gun", () => Wear(Gun)),
            ("puts on a hat", () => Wear(Hat)),
            ("looks at the map", () => { game.Tap(Keys.M, 0.3f); game.Tap(Keys.M); }),
        ];
        // Faults are gathered first and asserted once, so a failure names each combination that
        // went wrong.
        List<string> faults = [];
        foreach (var (doing, begin) in doings)
        {
            // The undisturbed run is the yardstick. Nothing here says what a doing should look
            // like, only that a happening must not change it.
            var expected = Play(begin, static () => { });
            faults.AddRange(happenings.Select(one => (one.Name, Now: Play(begin, one.Act))).Where(one => one.Now != expected).Select(one => $"He {doing} and {one.Name}: {one.Now} instead of {expected}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Empty(game.Problems);
    }

    /// <summary>The board rolls in another direction.</summary>
    [Fact]
    public void On_the_board_he_goes_on_looking_where_he_shoots()
    {
        const string rifle = "Weapon/Rifle/MA";
        storage.SetItemCount("Ammo/5.56mm", 200, false);
        foreach (var item in (string[])[Board, rifle]) Wear(item);
        StandAt(Field);
        Draw(rifle);
        Skate();
        game.Run(2);
        game.LetGo(Keys.W);
        game.World.Part<Input>().Look(new(500, 0));
        game.Run(0.3f);
        // The view is taken after the turn and before the first shot. A dot product above 0.99
        // allows it to drift by about 8 degrees in three seconds of firing.
        var sight = camera.GetGameCameraForward();
        game.Hold(Keys.MouseLeft);
        game.Run(3);
        Assert.True(actors.GetCurrentActor() is ISkateBoardPlayerActor && Vector3.Dot(sight, camera.GetGameCameraForward()) > 0.99f);
    }

    /// <summary>How he finds himself three seconds later.</summary>
    private string Play(Action begin, Action act)
    {
        // The happenings put these on, so they would otherwise be carried into the next run.
        foreach (var item in (string[])[Gun, Hat]) slots.UnequipItem(item);
        foreach (var item in (string[])[Board, Parachute]) Wear(item);
        quests.PlayNow("Main/2");
        while (new Local(game).Read()) { }
        GoTo(Field, 1);
        player.HealPlayer(1000);
        begin();
        // Health is read after the doing has begun, so harm taken on the way into it does not
        // count.
        var health = player.GetPlayerHP();
        act();
        game.Run(3);
        var now = $"{actors.GetCurrentActor()!.GetType().Name} with {game.Ask<IPanelManager>().GetCurrentOpenedContentView()}, unhurt {player.GetPlayerHP() >= health - 1}";
        // The quest, the place and the vehicles of this run must be gone before the next one
        // starts on the same field.
        quests.FailCurrentQuest();
        StandAt(Field);
        game.ClearGround(Field, 50, all: true);
        return now;
    }

    private void Fly()
    {
        // Slot 0 answers to the key 1, which is tapped below.
        Equip(AbilityNames.FlyAbility, 0);
        game.Run(0.3f);
        game.Tap(Keys.Digit1);
        game.Tap(Keys.Space, 1);
    }
}
