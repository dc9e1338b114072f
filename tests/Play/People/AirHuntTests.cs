using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>He takes a helicopter under the eyes of the police and flies off.</summary>
public sealed class AirHuntTests(ITestOutputHelper output) : StickPlay
{
    /// <summary>High above the roofs nobody loses him soon, and a helicopter that has been sent not at all.</summary>
    [Theory]
    [InlineData(150, 60)]
    [InlineData(420, 120)]
    public void Whoever_flies_off_has_to_hide(int points, int least)
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        TakeOff();
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        police.ChangeCriminalPoints(points - police.CurrentCriminalPoints());
        var time = FlyToAndFro(new(800, 0, 560), least, () => police.CurrentCriminalStars() > 0);
        output.WriteLine($"{police.CurrentCriminalStars()} stars after {time} s, at {At:0}.");
        Assert.NotEqual(0, police.CurrentCriminalStars());
        Assert.Empty(game.Problems);
    }

    /// <summary>He flies to and fro over the town.</summary>
    [Fact]
    public void Four_stars_soon_hurt_whoever_stays_up_there()
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        TakeOff();
        player.FreezeHp(false);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
        var craft = (IPlayerActorWithVehicle)actors.GetCurrentActor()!;
        FlyToAndFro(new(400, 0, 260), 60, () => craft.GetVehicleHP() > craft.GetVehicleMaxHP() * 0.2f, ahead: 8);
        output.WriteLine($"Of the helicopter {craft.GetVehicleHP() / craft.GetVehicleMaxHP():0%} are left.");
        Assert.InRange(craft.GetVehicleHP() / craft.GetVehicleMaxHP(), 0.1f, 0.65f);
    }

    [Fact]
    public void Nobody_is_told_to_fly_lower_while_his_helicopter_stands()
    {
        var police = game.Ask<IPoliceManager>();
        player.FreezeHp(true);
        TakeOff();
        game.Until(() => !actors.GetCurrentActor()!.IsOnGround(), within: 9, "The rotor");
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        game.Ask<INPCManager>().SpawnSmartNPC("NPC/Police1Weak", At + new Vector3(0, 0, 12), Quaternion.Identity);
        game.Until(police.IsPlayerChasedOnFoot, within: 5, "The officer");
        game.Run(0.2f);
        Assert.DoesNotContain(game.World.Scenes.FindAll<Text>(), static text =>
            text.Object.IsActiveInHierarchy && text.Value.StartsWith("The whole city sees you", StringComparison.Ordinal));
    }

    /// <returns>Seconds that it took.</returns>
    /// <param name="ahead">Seconds of every twelve in which he flies on. In the others he hangs in the air.</param>
    private int FlyToAndFro(Vector3 goal, int most, Func<bool> goesOn, int ahead = 12)
    {
        var (hands, time) = (new Hands(game), 0);
        for (; time < most && goesOn(); time++)
        {
            hands.Press(Keys.Space, time < 5);
            hands.Press(Keys.W, time >= 5 && time % 12 < ahead);
            if (Vector2.Distance(new(At.X, At.Z), new(goal.X, goal.Z)) < 150) goal.X = -goal.X;
            for (var i = 0; i < 4; i++)
            {
                hands.Turn(goal);
                game.Run(0.25f);
            }
        }
        hands.LetGo();
        return time;
    }

    private void TakeOff()
    {
        var pad = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.Where(static one => one.NameVehicle.EndsWith("HelicopterShark", StringComparison.Ordinal))
            .MinBy(static one => one.SpawnPoint!.Position.Length())!.SpawnPoint!;
        player.TeleportPlayer(pad.Position + pad.Right * 9 + new Vector3(0, 1.5f, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(6);
        player.TeleportPlayer(pad.Position + pad.Right * -3.2f + new Vector3(0, 0.3f, 0), Maths.LookRotation(pad.Right), isForceTeleport: true);
        game.Run(1.2f);
        game.Tap(Keys.F);
        Until<IHelicopterPlayerActor>(9, "The pilot's seat");
        game.Run(1);
    }
}
