/*
 * Throws thousands of random uses at a small crowd of cars, tanks and people, and checks that
 * nothing stays behind once he stops. Each round picks a target and an action: change a power, tie
 * a balloon, blow one, jump elsewhere, aim, or press or release a key. Every fifty rounds Refill
 * restores stamina and the crowd. At the end keys, powers and balloons are let go in that order,
 * and the scene is searched for remains.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Somebody plays with his powers as fast as he can press keys.</summary>
public sealed class PowerStormTests : PowerPlay
{
    private const int Uses = 10_000;

    private static readonly string[] active = ["Kick", "Rope", "Telekinesis", "EyeLaser"], passive = ["Drone", "WallClimbing", "ImpactLanding"];
    private static readonly string[] vehicles = ["Vehicle/Car/Brisko", "Vehicle/Moto/Sport", "Vehicle/Car/Van"], characters = ["NPC/DefaultNPC", "NPC/Police1Weak", "NPC/BlackGangster1"];
    private static readonly InputType[] keys = [InputType.Ability1, InputType.Ability2, InputType.Ability3, InputType.Shoot, InputType.Jump, InputType.AerostatBind, InputType.AerostatUnbind];

    /// <summary>
    /// Holds the targets that Refill has set down. Some may have vanished since, so a round has to
    /// reckon with an id that Find does not know.
    /// </summary>
    private readonly List<int> ids = [];
    /// <summary>
    /// The seed is fixed, so the choices come from the same sequence in each run.
    /// </summary>
    private readonly RandomSource random = new(11);

    [Fact, Trait("Length", "Long")]
    public void Ten_thousand_uses_leave_nothing_held_tied_or_burning()
    {
        player.FreezeHp(true);
        Equip("Kick", 0);
        Equip("Telekinesis", 1);
        Equip("EyeLaser", 2);
        Equip("Drone", 3);
        var police = game.Ask<IPoliceManager>();
        for (var use = 0; use < Uses; use++)
        {
            // Round 0 refills too, so there are targets before the first one is picked.
            if (use % 50 == 0)
            {
                Refill(police);
                // Chance may have taken them from him for long.
                if (use % 100 == 0) Equip("Kick", 0);
                // Kick returns to slot 0 in rounds 0, 100, 200 and Rope to slot 1 in rounds 50,
                // 150, 250, as the random changes may have put something else there.
                if (use % 100 == 50) Equip("Rope", 1);
                if (Vector3.Distance(At, Field) > 30) player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            }
            var target = random.Pick(ids);
            // Numbers from 10 up end in the default, and so do 2 to 4 and 7 to 9 when the target
            // is gone. Keys are therefore the commonest choice, and one may stay down for many
            // rounds.
            switch (random.Range(0, 24))
            {
                case 0: Equip(random.Pick(active), random.Range(0, 3)); break;
                case 1: Equip(random.Pick(passive), 3 + random.Range(0, 3)); break;
                case 2 or 3 or 4 when Find(target) is { } place: dialer.Dial<IAerostatAttacherManager>(target).AttachAerostat(target, place + Vector3.UnitY); break;
                case 5: game.Ask<IAerostatManager>().ForceBlow(target); break;
                case 6: player.TeleportPlayer(Field + random.OnSphere() with { Y = 0 } * 8, Maths.Euler(0, random.Range(0f, 360f), 0), isForceTeleport: true); break;
                case 7 or 8 or 9 when Find(target) is { } place:
                    LeadTo(place + Vector3.UnitY * 0.6f, 25);
                    game.Run(0.04f);
                    Press(InputType.Horizontal, 0);
                    Press(InputType.Vertical, 0);
                    break;
                default: Press(random.Pick(keys), random.Chance(0.6f) ? 1 : 0); break;
            }
            game.Run(0.02f * random.Range(1, 6));
        }

        var statistics = game.Ask<IGameStatisticsManager>();
        // More than 50 uses of each must have been counted, or the storm would have proved nothing
        // about them.
        foreach (var used in (GameStatisticsType[])[GameStatisticsType.UseKickAbility, GameStatisticsType.UseRopeAbility, GameStatisticsType.UseAerostat])
            Assert.True(statistics.GetRate(used) > Uses / 200, $"{used}: {statistics.GetRate(used)}");

        // He takes his fingers off the keys, and everything comes down.
        foreach (var key in keys) Press(key, 0);
        foreach (var ability in (string[])[.. active, .. passive]) game.Ask<ISlotsManager>().UnequipItem(ability);
        foreach (var id in ids) game.Ask<IAerostatManager>().ForceBlow(id);
        // Balloons, drone and whatever was held get two seconds to disappear.
        game.Run(2);
        var scene = game.World.Scenes.Find(SceneNames.Mission)!;
        Assert.Empty(scene.FindAll<Ballon>());
        Assert.Empty(scene.FindAll<DronePresenter>());
        Assert.False(game.Ask<IPlayerWeaponManager>().IsShooting());
        // A vehicle may belong to any of these three. An id that none of them knows, such as a
        // person's, is passed over below.
        var owners = (IVehicleManager[])[game.Ask<ISmartCarManager>(), game.Ask<ISpecialVehicleManager>(), game.Ask<ITrafficManager>()];
        foreach (var id in ids)
            if (Array.Find(owners, owner => owner.IsContainsParentId(id))?.RemoveVehicleControl(id) is { } status)
                Assert.False(status.IsTelekinesisActive || status.AerostatController is not null, $"{status.Info.GetName()} is still held.");
        Assert.True(game.Problems.Count == 0, $"{game.Problems.Count}: {string.Join("\n", game.Problems.Distinct().Take(6))}");
    }

    private void Refill(IPoliceManager police)
    {
        ReadNews();
        police.ResetCriminalPoints(false);
        player.AddStamina(500);
        // Forgets what can no longer be found, so that the loop below fills the gaps up to ten.
        ids.RemoveAll(id => Find(id) is null);
        while (ids.Count < 10)
        {
            var (x, z) = (random.Range(-9f, 9f), random.Range(-9f, 9f));
            // If no tank can be spawned, the last arm sets down a person instead, so each pass
            // adds one target.
            ids.Add(random.Range(0, 3) switch
            {
                0 => Car(x, z, random.Pick(vehicles)),
                1 when game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle("Vehicle/Special/Tank", Field + new Vector3(x, 0.3f, z), Quaternion.Identity, out var tank) => tank,
                _ => Person(x, z, random.Pick(characters)),
            });
        }
    }

    private Vector3? Find(int id) => dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id)?.Position;
}
