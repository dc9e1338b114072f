namespace Ostrel.Zelkor.Play;

/// <summary>Whatever he does when somebody wants to talk to him.</summary>
public sealed class TalkStartTests : PowerPlay
{
    private const string Board = "Clothes/SkateBoard/Default";

    private readonly DialogView view;

    public TalkStartTests() => view = (DialogView)game.Ask<IDialogView>();

    /// <summary>In the door of a car or in the air he could not be shown while he speaks.</summary>
    [Fact]
    public void He_stands_on_his_feet_or_sits_at_a_wheel_before_he_speaks()
    {
        Equip(Board);
        Equip(AbilityNames.FlyAbility, 0);
        (string Name, bool AtTheWheel, Action Begin)[] doings =
        [
            ("gets into a car", true, () => GetIn()),
            ("gets out of it", false, () => { game.Run(2); game.Tap(Keys.F); game.Until(() => !player.IsPlayerCarDrive(), within: 3, "The way out"); }),
            ("rides on his board", false, () => { game.ClearGround(Field, 30); game.Tap(Keys.F, 0.7f); }),
            ("flies", false, () => { game.Tap(Keys.Digit1); game.Tap(Keys.Space, 1); }),
        ];
        foreach (var (name, atTheWheel, begin) in doings)
        {
            begin();
            Assert.False(IsSettled, $"He no longer {name}: {actors.GetCurrentActor()!.GetType().Name}");
            view.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.Player, Replica = "Where is my sofa?" }] }, null);
            game.Run(0.5f);
            if (actors.GetCurrentActor() is IFlyPlayerActor) game.Tap(Keys.Digit1);
            game.Until(view.IsActive, within: 6, $"A talk with somebody who {name}");
            Assert.Equal((name, true, atTheWheel), (name, IsSettled, player.IsPlayerCarDrive()));
            view.BreakOff();
            game.Run(1);
        }
        Assert.Empty(game.Problems);
    }

    private bool IsSettled => player.IsPlayerCarDrive() || actors.GetCurrentActor() is IDefaultPlayerActor;

    private void GetIn()
    {
        Car(0, 4);
        player.TeleportPlayer(Field + new Vector3(0, 0.1f, 2), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IGoToCarPlayerActor { IsWalking: false }, within: 6, "The door");
        game.Run(0.4f);
    }

    private void Equip(string item)
    {
        game.Ask<IStorageManager>().SetItemCount(item, 1, false);
        game.Ask<ISlotsManager>().EquipItem(item);
    }
}
