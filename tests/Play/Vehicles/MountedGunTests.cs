/*
 * Puts the player into armed vehicles on an open field and checks what their guns hit and whether
 * they can be hit themselves. The first test boards one vehicle after another, sends a ray at its
 * side, fires its guns at a standing man and collects the failures, so that one bad vehicle
 * doesn't hide the rest. The second turns the police on the player and waits for their tank to
 * hurt his own.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Whoever stands under the crosshair is hit, from whatever the player sits in. Others hit that, too.</summary>
public sealed class MountedGunTests(ITestOutputHelper output) : PowerPlay
{
    [Fact]
    public void Every_gun_of_every_vehicle_hits()
    {
        game.Desert();
        player.FreezeHp(true);
        List<string> wrong = [];
        foreach (var name in (string[])["Tank", "PoliceTank", "PinkiTank", "MechBD100", "HelicopterShark", "Aircraft"])
        {
            Board<DriverPlayerActor>($"Vehicle/Special/{name}");
            var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>($"Vehicle/Special/{name}");
            // Others aim at the hull, not at its wheels or skids.
            var (side, low) = (player.GetPlayerTransform().Right * 20, player.GetAimPoint() - Vector3.UnitY * 0.3f);
            // The ray starts 20 m to the left, 0.3 m below the point others aim at, and has to
            // meet the player's own vehicle first. Anything else in between counts as a miss.
            if (!Physics.Ray(low - side, side, 20, out var met) || !player.IsCarIDPlayer(met.Root.IdOf())) wrong.Add($"{name} is missed from the side");
            foreach (var key in (Keys[])[Keys.G, Keys.MouseLeft])
            {
                if (!(key == Keys.G ? info.SecondGunAvailable : info.MainGunAvailable)) continue;
                // A shot or the aiming may have moved the vehicle, so it goes back to the same
                // spot before the next gun.
                player.TeleportPlayer(Field + new Vector3(0, 0.4f, 0), Quaternion.Identity, isForceTeleport: true);
                game.Run(0.5f);
                var man = Person(0, 22, "NPC/SimpleMan1");
                people.SetNPCBehaviour(man, NPCBehaviourType.Frozen);
                people.SetNPCCurrentHP(man, 10000);
                AimAt(man, () => PlaceOf(man));
                game.Hold(key);
                // The trigger stays down for at most 4 s and ends at the first loss of health. The
                // aim is led anew before each frame, because the gun and the man may both move. A
                // man who is gone reads as 0, which counts as a hit too.
                for (var time = 0f; time < 4 && Health() == 10000; time += Clock.Step)
                {
                    LeadTo(PlaceOf(man), 8);
                    game.Frame();
                }
                game.LetGo(key);
                output.WriteLine($"{name}, {key}: {10000 - Health():0}");
                if (Health() == 10000) wrong.Add($"{name}, {key}");
                people.ForcedRemoveObjectByID(man);

                float Health() => ((NPCManager)people).Find(man)?.Status.CurrentHP ?? 0;
            }
            game.Tap(Keys.F);
            Until<IDefaultPlayerActor>(within: 8, "Getting out");
            // The vehicle he has just left goes before the next one is boarded, or it would still
            // stand on the field and could be taken for the next one here.
            game.Ask<ISpecialVehicleManager>().ForcedRemoveObjectByID(game.World.Scenes.FindAll<IVehiclePresenter>().MinBy(one => Vector3.Distance(one.GetPosition(), At))!.ID);
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            game.Run(0.5f);
        }
        Assert.Empty(wrong);
    }

    /// <summary>The pink tank is lower than a person who stands on its seat.</summary>
    [Fact]
    public void The_tank_of_the_police_hits_a_low_one()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        Board<ITankPlayerActor>("Vehicle/Special/PinkiTank");
        player.FreezeHp(false);
        var (police, cars, own) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), (IPlayerActorWithVehicle)actors.GetCurrentActor()!);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, At);
        // The crime may already have brought points, so only the difference to 600 is added: after
        // 50 it is 550.
        police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
        var tank = cars.SpawnSmartCar("Vehicle/Special/PoliceTank", ["NPC/Police1Normal"], At + new Vector3(0, 0.1f, 40), Maths.Euler(0, 180, 0), -1);
        cars.SetCarBehaviour(tank, CarBehaviourType.PoliceTank);
        // Officers with pistols take less at once.
        game.Until(() => own.GetVehicleHP() < own.GetVehicleMaxHP() - 200, within: 9, "A hit");
    }
}
