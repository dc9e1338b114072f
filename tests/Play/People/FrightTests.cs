/*
 * Checks how people in the street take a fright. In one test the player fires over their heads in
 * three districts; whoever starts running is noted with time and distance, and judged some seconds
 * later by whether he is nearer or farther. The things they drop are looked for on the ground
 * afterwards. The other test startles four shoppers three times and checks that those who come
 * back have no trolley.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What shots do to a street.</summary>
public sealed class FrightTests(ITestOutputHelper output) : StickPlay
{
    [Fact]
    public void They_run_from_the_gun()
    {
        var (people, networks, inventory) = ((NPCManager)game.Ask<INPCManager>(), TownGrowth.Town.Networks, game.Ask<IInventoryManager>());
        // The shots shall not turn into a police hunt, which would mix with the fright.
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
        player.FreezeHp(true);
        game.Ask<IStorageManager>().ChangeItemCount("Ammo/9mm", 300, false);
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
        var (nearer, farther, dropped) = (0, 0, 0);
        Dictionary<int, IBaseNPCPresenter> awake = [];
        foreach (var (x, z) in ((float, float)[])[(-230, 175), (-655, -405), (520, 130)])
        {
            player.TeleportPlayer(networks.Foot[networks.NearestFoot(new(x, 0, z))].Place + Vector3.UnitY * 0.3f, Quaternion.Identity, true);
            game.Run(10);
            // For each runner this holds when and how far away he was first seen running. A time
            // of -1 marks one who has been judged already.
            var alarms = new Dictionary<int, (float Time, float Away)>();
            for (var time = 0f; time < 16; time += Clock.Step)
            {
                LeadTo(At + player.GetPlayerTransform().Forward * 5 + Vector3.UnitY * 9, haste: 6);
                // He fires for the first fifth of each second during ten seconds. The last six are
                // for watching.
                Press(InputType.Shoot, time < 10 && time % 1 < 0.2f ? 1 : 0);
                game.Frame();
                people.GetPresenters(awake);
                foreach (var (id, one) in awake)
                {
                    if (people.Find(id) is not { Status.NPCInfo.PreferedBehaviour: NPCBehaviourType.Running }) continue;
                    var away = Vector3.Distance(one.GetTransform().Position, At);
                    // TryAdd is true when the runner is new, and then there is nothing to compare
                    // yet. After that he is left alone for three seconds.
                    if (alarms.TryAdd(id, (time, away)) || alarms[id].Time < 0 || time - alarms[id].Time < 3) continue;
                    // The way out may lead round a corner first.
                    if (away < alarms[id].Away - 1 && time - alarms[id].Time < 5) continue;
                    // Someone alarmed at 12 m who is at 14 m three seconds later counts as
                    // farther. At 9 m he is given until the fifth second before he counts as
                    // nearer. A change of up to 1 m counts as neither.
                    if (away < alarms[id].Away - 1) nearer++; else if (away > alarms[id].Away + 1) farther++;
                    alarms[id] = (-1, 0);
                }
            }
            output.WriteLine($"{x}, {z}: so far {farther} ran away and {nearer} came nearer");
            // The things that they carried must lie on the ground.
            var fallen = game.World.Scenes.FindAll<CarriedThing>().Where(static thing => thing.Body.IsEnabled).Select(static thing => thing.Transform.Position).ToList();
            output.WriteLine($"On the ground: {string.Join(", ", fallen.Select(place => $"{Vector3.Distance(place, At):0} m away, {place.Y - At.Y:0.0} m up"))}");
            dropped += fallen.Count(place => MathF.Abs(place.Y - At.Y) < 1.3f);
            if (fallen.Count == 0 || !Game.TakesPictures) continue;
            Aim(fallen.MinBy(place => Vector3.Distance(place, At)));
            game.Show($"fright {x} {z}");
        }
        // At most one in twenty may come nearer: with 38 who ran away, two are allowed.
        Assert.True(farther > 30 && nearer * 19 <= farther, $"{farther} ran away, {nearer} came nearer.");
        Assert.True(dropped > 3, $"{dropped} things lie on the ground.");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_has_dropped_his_trolley_comes_back_without_one()
    {
        var (streets, people) = (game.Ask<IPedestrianManager>(), new Dictionary<int, IBaseNPCPresenter>());
        List<int> shoppers = [.. Enumerable.Range(0, 4).Select(i => streets.SpawnGuardNPCOnPoint("NPC/Shopper1", At + new Vector3(i * 2 - 3, 0, 4), Quaternion.Identity))];
        game.Run(0.5f);
        Assert.Equal(shoppers.Count, Pushed());
        for (var fright = 0; fright < 3; fright++)
        {
            foreach (var shopper in shoppers) streets.JumpAside(shopper);
            game.Run(0.5f);
            Assert.DoesNotContain(shoppers, streets.IsContainsParentId);
            // One shopper back in the charge of the pedestrian manager is enough to go on. Pushed
            // counts only those whom that manager presents, so without this wait its zero would
            // say nothing.
            game.Until(() => shoppers.Any(streets.IsContainsParentId), within: 60, "Calm");
            game.Run(1);
            Assert.Equal(0, Pushed());
        }

        int Pushed()
        {
            streets.GetPresenters(people);
            return shoppers.Count(shopper => people.TryGetValue(shopper, out var one) && one.GetModel().Find<CarriedThing>() is not null);
        }
    }
}
