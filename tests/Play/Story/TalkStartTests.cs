/*
 * Opens a talk of two lines in the middle of each doing and expects it to end cleanly. The doings
 * share one game and run in the order of the list, so each starts where the last one left him: he
 * can only get out of the car that he got into before.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Whatever he does when somebody wants to talk to him.</summary>
public sealed class TalkStartTests : DoingPlay
{
    private readonly DialogView view;

    public TalkStartTests() => view = (DialogView)game.Ask<IDialogView>();

    [Fact]
    public void He_hears_it_at_once_and_then_goes_on()
    {
        Wear(Board);
        Equip(AbilityNames.FlyAbility, 0);
        (string Name, Action Begin)[] doings =
        [
            ("gets into a car", GetIn),
            ("gets out of it", () => { game.Run(2); game.Tap(Keys.F); game.Run(0.3f); }),
            ("rides on his board", () => { game.ClearGround(Field, 30); game.Tap(Keys.F, 0.7f); }),
            ("flies", () => { game.Tap(Keys.Digit1); game.Tap(Keys.Space, 1); }),
            ("glides", Glide),
            ("lies on the ground", Lie),
            ("dives", () => { GoTo(openSea, 2); game.Hold(Keys.C); game.Until(player.IsUnderWater, within: 6, "Diving"); game.LetGo(Keys.C); }),
        ];
        foreach (var (name, begin) in doings)
        {
            begin();
            var (ends, health) = (0, player.GetPlayerHP());
            view.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Where is my sofa?" }, new() { Replica = "Here." }] }, () => ends++);
            Assert.True(view.IsActive(), $"Nobody talks to somebody who {name}.");
            game.Run(0.7f);
            game.Show($"He {name}");
            for (var line = 0; line < 2; line++) game.Tap(Keys.Enter, 0.7f);
            // The callback must have come exactly once. The smaller of both health values equals
            // the first only if he lost nothing: 100 and then 90 gives 90 and fails.
            Assert.Equal((name, 1, false, 1f, true, health), (name, ends, view.IsActive(), Time.Scale, game.Ask<ICommonGameView>().IsActive(), MathF.Min(health, player.GetPlayerHP())));
            // The key that began the flight ends it, or the next doing would begin in the air.
            if (actors.GetCurrentActor() is IFlyPlayerActor) game.Tap(Keys.Digit1);
            game.Run(2);
        }
        Assert.Empty(game.Problems);
    }

    private void GetIn()
    {
        Car(0, 4);
        player.TeleportPlayer(Field + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        // Waits out the walk to the door, so that the talk catches him while he gets in.
        game.Until(() => actors.GetCurrentActor() is IGoToCarPlayerActor { IsWalking: false }, within: 6, "The door");
        game.Run(0.4f);
    }
}
