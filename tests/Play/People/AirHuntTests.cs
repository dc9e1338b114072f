/*
 * Seats the player in a helicopter, makes him wanted and lets him climb for five seconds, then
 * watches the craft lose health. TakeOff must come first, because the test takes the current actor
 * to be one with a vehicle.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>He takes a helicopter under the eyes of the police.</summary>
public sealed class AirHuntTests(ITestOutputHelper output) : StickPlay
{
    /// <summary>He hangs in the air over the place of his crime.</summary>
    [Fact]
    public void Four_stars_soon_hurt_whoever_stays_up_there()
    {
        var police = game.Ask<IPoliceManager>();
        // He cannot be hurt until he sits in the craft.
        player.FreezeHp(true);
        TakeOff();
        player.FreezeHp(false);
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        // Adds just what is missing, so the total is 600 whatever the crime itself brought: after
        // 50, for example, 550 more.
        police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
        var craft = (IPlayerActorWithVehicle)actors.GetCurrentActor()!;
        game.Hold(Keys.Space);
        game.Run(5);
        game.LetGo(Keys.Space);
        // Ends early at a fifth of its health, before the craft is destroyed. At least 35% must be
        // gone within the 55 seconds.
        for (var second = 0; second < 55 && craft.GetVehicleHP() > craft.GetVehicleMaxHP() * 0.2f; second++) game.Run(1);
        output.WriteLine($"Of the helicopter {craft.GetVehicleHP() / craft.GetVehicleMaxHP():0%} are left.");
        Assert.InRange(craft.GetVehicleHP() / craft.GetVehicleMaxHP(), 0.1f, 0.65f);
    }

    private void TakeOff()
    {
        var pad = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.Where(static one => one.NameVehicle.EndsWith("HelicopterShark", StringComparison.Ordinal))
            .MinBy(static one => one.SpawnPoint!.Position.Length())!.SpawnPoint!;
        player.TeleportPlayer(pad.Position + pad.Right * 9 + new Vector3(0, 1.5f, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(6);
        // Now on the other side of the pad and close to it, facing its middle, so that the key
        // finds the helicopter.
        player.TeleportPlayer(pad.Position + pad.Right * -3.2f + new Vector3(0, 0.3f, 0), Maths.LookRotation(pad.Right), isForceTeleport: true);
        game.Run(1.2f);
        game.Tap(Keys.F);
        Until<IHelicopterPlayerActor>(9, "The pilot's seat");
        game.Run(1);
    }
}
