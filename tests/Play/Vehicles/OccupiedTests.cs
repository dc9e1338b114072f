/*
 * Compares vehicles with and without people in them, and checks that harm done to a vehicle
 * reaches whoever sits inside. The tests share one routine: Spawn puts a vehicle at the same
 * place, the test pushes, freezes, shoots or strikes it, and Clear empties the ground before the
 * next. The longer tests go through the land vehicles of the database and gather faults in a list,
 * which they assert only at the end. So a single run names all the vehicles that fail.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Whoever sits in a vehicle changes nothing about how it answers, and can be reached himself.</summary>
public sealed class OccupiedTests(ITestOutputHelper output) : PowerPlay
{
    private const string Driver = "NPC/SimpleMan1";
    private static readonly Vector3 place = Field + new Vector3(0, 0.2f, 14);

    [Fact]
    public void An_occupied_vehicle_answers_like_an_empty_one()
    {
        player.FreezeHp(true);
        List<string> faults = [];
        var blasts = game.Ask<IExplosionManager>();
        var kick = new KickParametrs { TargetType = EntityType.Vehicle, forceByMass = Curve.Linear((0, 0), (1, 0)) }; // The least there is.
        (string Name, Action<int> Do, float Least)[] pushes =
        [
            ("blast", id => blasts.InitExplosion(player.GetPlayerID(), ExplosionType.Grenade, PlaceOf(id) + new Vector3(0, 0.3f, -2)), 2),
            ("kick", id => dialer.Dial<IKickableManager>(id).Kick(id, kick, PlaceOf(id) + Vector3.UnitY * 0.5f, Vector3.UnitZ), 2),
        ];
        foreach (var name in Land())
        {
            foreach (var (push, act, least) in pushes)
            {
                // Index 0 holds the way of the empty vehicle, index 1 that of the occupied one.
                // Both start from the same place, so the two distances can be compared.
                var moved = new float[2];
                for (var people = 0; people < 2; people++)
                {
                    var id = Spawn(name, people == 1);
                    act(id);
                    game.Run(1.5f);
                    // A vehicle without a body left to grab counts as moved infinitely far. If
                    // only the empty one is gone, the occupied one is therefore a fault, and if
                    // both are gone, neither is.
                    moved[people] = dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id) is { } body ? Vector3.Distance(body.Position, place) : float.PositiveInfinity;
                    Clear();
                }
                output.WriteLine($"{name}, {push}: {moved[0]:0.0} m empty, {moved[1]:0.0} m occupied");
                // A push that barely moves the empty one proves nothing, hence the least distance.
                // Beyond that the occupied one needs a quarter of the way: with 6 m empty, 1.4 m
                // is a fault and 1.5 m is not.
                if (moved[0] > least && moved[1] < moved[0] / 4) faults.Add($"{name}, {push}: {moved[0]:0.0} m empty, {moved[1]:0.0} m occupied");
            }
            var side = ShootHead(name);
            output.WriteLine($"{name}: {side} of 4 shots reach the driver's head");
            if (side < 2) faults.Add($"{name}: {side} of 4 shots reach the driver's head");
        }
        Assert.Empty(faults);
        Assert.Empty(game.Problems);
    }

    [Theory, InlineData("Vehicle/Car/Kelvo"), InlineData("Vehicle/Moto/Sport")]
    public void Frost_reaches_whoever_sits_in_it_and_music_makes_it_hop(string name)
    {
        var (effects, id) = (game.Ask<IStatusEffectManager>(), Spawn(name, true));
        var driver = game.Ask<ISmartCarManager>().GetVehicleStatus(id)!.NpcStatus![0]!;
        // Frost is added 30 times, 0.1 s apart, so it has about 3 s to build up in the driver
        // although it is the vehicle that is given the status.
        for (var i = 0; i < 30; i++)
        {
            effects.AddStatus(StatusEffectType.Freeze, id, player.GetPlayerID(), PlaceOf(id));
            game.Run(0.1f);
        }
        Assert.InRange(driver.FreezeAmount, 0.2f, 1);
        game.Run(8);
        Assert.Equal(0, driver.FreezeAmount);
        // The height is taken before the music starts, so the hop is measured from where the
        // vehicle rests. The highest of 60 looks over 6 s counts: under 0.1 m it doesn't hop, over
        // 1.2 m it flies.
        var (floor, highest) = (PlaceOf(id).Y, 0f);
        effects.AddStatus(StatusEffectType.Dance, id, player.GetPlayerID(), PlaceOf(id));
        for (var i = 0; i < 60; i++)
        {
            game.Run(0.1f);
            highest = MathF.Max(highest, PlaceOf(id).Y - floor);
        }
        Assert.InRange(highest, 0.1f, 1.2f);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Only_the_players_own_shots_at_a_driver_count_as_his()
    {
        var statistics = game.Ask<IGameStatisticsManager>();
        // The same deadly shot is fired once in the name of an officer and once in the player's.
        // The driver has to die both times, but the count may rise by one only for the player.
        foreach (var (by, counts) in ((int, float)[])[(Person(20, 20, "NPC/Police1Weak"), 0), (player.GetPlayerID(), 1)])
        {
            var car = ((SmartCarManager)game.Ask<ISmartCarManager>()).GetCarById(Spawn("Vehicle/Car/Kelvo", true))!;
            var (before, chest) = (statistics.GetRate(GameStatisticsType.KillDriverOrPassenger), car.NPCSits![0]!.TransportNpcPresenter.GetAnimator().PositionOf(HumanBone.Chest));
            // The car stands along X, so a bullet that flies along Z comes in from its side. It
            // hits 1 m before the chest, and the car has to pass the damage on to the driver by
            // itself.
            game.Ask<ISmartCarManager>().Hit(new() { OwnerId = car.Id, OtherId = by, Damage = 999, DamageType = DamageType.Bullet, HitPos = chest - Vector3.UnitZ, HitDir = Vector3.UnitZ });
            Assert.True(car.Status.NpcStatus![0]!.IsDead);
            Assert.Equal(counts, statistics.GetRate(GameStatisticsType.KillDriverOrPassenger) - before);
            Clear();
        }
    }

    /// <summary>The middle of a van is out of reach for whoever stands at its bumper.</summary>
    [Fact]
    public void A_blow_counts_at_its_nose_and_its_tail_as_at_its_side()
    {
        List<string> faults = [];
        game.Ask<IInventoryManager>().EquipQuestWeapon("Weapon/Melee/WorkHummer");
        foreach (var name in Land())
            foreach (var (end, way) in ((string, Vector3)[])[("nose", Vector3.UnitX), ("tail", -Vector3.UnitX), ("side", -Vector3.UnitZ)])
            {
                var id = Spawn(name, false);
                var status = game.Ask<ITrafficManager>().GetVehicleStatus(id)!;
                var size = status.Info.VehicleDimensions;
                // The vehicle lies along X, so half its length counts at nose and tail and half
                // its width at the side, with 0.55 m between him and the body. A vehicle 4 m long
                // puts him 2.55 m from its middle.
                player.TeleportPlayer(Field with { Z = place.Z } + way * ((way.Z == 0 ? size.Z : size.X) / 2 + 0.55f), Maths.LookRotation(-way), isForceTeleport: true);
                Face(place);
                game.Run(0.3f);
                var health = status.CurrentHealth;
                game.Hold(Keys.MouseLeft);
                game.Run(0.2f);
                game.LetGo(Keys.MouseLeft);
                game.Run(1);
                output.WriteLine($"{name}, {end}: {health - status.CurrentHealth:0}");
                // Any loss of health is enough. How hard the blow lands at each end is only
                // written to the output.
                if (status.CurrentHealth >= health) faults.Add($"{name}, {end}");
                player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
                Clear();
            }
        Assert.Empty(faults);
    }

    /// <summary>All that drives on land with people in it.</summary>
    private IEnumerable<string> Land() => game.Ask<IDatabaseManager>().GetAllInfoByType<VehicleInfo>()
        .Where(static one => one.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto && !one.Invulnerable).Select(static one => one.GetName());

    /// <summary>
    /// The quarter turn lays the vehicle along X. The blow and the shot at the driver rely on that,
    /// so a change here has to be carried over to their directions.
    /// </summary>
    private int Spawn(string name, bool isOccupied)
    {
        var turn = Maths.Euler(0, 90, 0);
        if (!isOccupied)
        {
            var empty = AddVehicle(name, place, turn);
            game.Run(0.3f);
            return empty;
        }
        var id = game.Ask<ISmartCarManager>().SpawnSmartCar(name, [Driver], place, turn, -1);
        game.Ask<ISmartCarManager>().SetCarBehaviour(id, CarBehaviourType.QuestCar); // He waits.
        game.Run(0.3f);
        return id;
    }

    private void Clear()
    {
        game.ClearGround(place, 60);
        game.Run(0.1f);
    }

    /// <summary>
    /// Counts how many of four shots, from the left, the right, ahead and to the left, and straight
    /// ahead, hurt the driver. The caller asks for at least two, since pillars or the bonnet may
    /// cover him from some sides.
    /// </summary>
    private int ShootHead(string name)
    {
        var reached = 0;
        var id = Spawn(name, true);
        var car = ((SmartCarManager)game.Ask<ISmartCarManager>()).GetCarById(id)!;
        // Where the people inside can't be hurt by design, there is nothing to measure, and the
        // full count lets the vehicle pass.
        if (car.Info.InvulnerableNPC) reached = 4;
        else
            foreach (var way in (Vector3[])[new(-1, 0, 0), new(1, 0, 0), new(-1, 0, 0.5f), new(0, 0, 1)])
            {
                var head = car.NPCSits![0]!.TransportNpcPresenter.GetAnimator().PositionOf(HumanBone.Head) + Vector3.UnitY * 0.08f;
                var from = head + Vector3.Transform(way, car.Transform.Rotation) * 8;
                // The line runs twice as far as the head, so it doesn't end just short of it. A
                // shot that meets something other than this vehicle is left out and counts as not
                // reached.
                var shot = ShotUtils.MakePreshot(null, from, (head - from) * 2, game.World.Scenes.Find<NPCShootManager>()!.shootLayerMask, false);
                if (shot.ShootedHittableID != id) continue;
                var driver = car.Status.NpcStatus![0]!;
                var health = driver.CurrentHP;
                // The car gets its full health back before each shot, so that what it took from
                // the earlier ones can't influence this one.
                car.Status.CurrentHealth = car.Status.MaxHealth();
                game.Ask<ISmartCarManager>().Hit(new() { OwnerId = id, OtherId = -1, Damage = 1, DamageType = DamageType.Bullet, HitPos = shot.HitPosition, HitDir = Maths.Normalise(shot.ShootDirection) });
                if (driver.CurrentHP < health) reached++;
            }
        Clear();
        return reached;
    }
}
