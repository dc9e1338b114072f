/*
 * Tries the edges of taking, leaving, wrecking and being hit by a vehicle, on the empty runway or
 * on a road. Most of it shares three helpers: Stand puts the player at an offset from the common
 * spot and turns him towards it, Make prepares a vehicle with its crew at that spot, and At tells
 * where he is. Make only builds the status, and a test must hand it to a manager before the
 * vehicle exists in the world.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>How vehicles are come by, and what stays of them.</summary>
public sealed class EdgeTests : CityPlay
{
    /// <summary>On the runway nobody is in the way.</summary>
    private static readonly Vector3 here = new(-560, 0.2f, -1214);

    private readonly ICurrentActorProcessor actors;
    private readonly ITrafficManager traffic;

    public EdgeTests() => (actors, traffic) = (game.Ask<ICurrentActorProcessor>(), game.Ask<ITrafficManager>());

    /// <summary>
    /// The crew sits inside, so F first has to get the driver out. The tank must then be the
    /// player's to drive, and the driver must still exist as a person.
    /// </summary>
    [Fact]
    public void The_tank_of_the_police_can_be_stolen_from_its_crew()
    {
        player.FreezeHp(true);
        Stand(new(-4.5f, 0, 0));
        var (cars, people) = (game.Ask<ISmartCarManager>(), game.Ask<INPCManager>());
        var tank = Make("Vehicle/Special/PoliceTank", "NPC/PoliceSwat1");
        // The driver's id is noted now, to find him among the people once he has been thrown out.
        var driver = tank.NpcStatus![0]!.NPCID;
        cars.AddVehicleControl(tank);
        game.Run(0.3f);
        // One tap may not be enough, and the tank may move meanwhile. So he tries up to six times,
        // and is put back at its left side when it is more than 4 m away.
        for (var tries = 0; tries < 6 && actors.GetCurrentActor() is not ITankPlayerActor; tries++)
        {
            cars.GetVehiclePositionAndRotation(tank.VehicleID, out var place, out var turn);
            if (Vector3.Distance(place, At) > 4) player.TeleportPlayer(place + Vector3.Transform(new(-3, 0.2f, 0), turn), turn, isForceTeleport: true);
            game.Tap(Keys.F);
            game.Run(0.5f);
        }
        game.Show("police tank stolen");
        Assert.True(actors.GetCurrentActor() is ITankPlayerActor && people.IsContainsParentId(driver), "He stands beside it.");
        game.Hold(Keys.W);
        game.Run(4);
        game.LetGo(Keys.W);
        game.Show("police tank driven");
        Assert.True(Vector3.Distance(At, here) > 10, "It does not drive.");
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 6, "Outside");
        Assert.Empty(game.Problems);
    }

    /// <summary>Beside its door the camera has the vehicle at its right shoulder.</summary>
    [Theory, InlineData("Van"), InlineData("Ambulance"), InlineData("MonsterTruck"), InlineData("Kelvo")]
    public void Whoever_gets_out_sees_what_he_has_left(string name)
    {
        game.Desert();
        var road = Spot.Road(-170, 150);
        TakeWheel($"Vehicle/Car/{name}", road.Place + Vector3.UnitY * 0.1f, Maths.Euler(0, road.Facing, 0));
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
        game.Run(2);
        game.Show($"left {name}");
        // He has just got out, so the nearest car is the one he left.
        var left = ((TrafficManager)game.Ask<ITrafficManager>()).Cars.MinBy(car => Vector3.Distance(car.Transform.Position, player.GetPlayerPosition()))!;
        // The camera may fade what stands close to it. Full opacity shows that the car he left is
        // not faded.
        Assert.Equal(1, left.Transform.Object.Find<ObjectView>()!.Opacity);
    }

    [Fact]
    public void Whoever_gets_out_switches_the_engine_off()
    {
        Stand(new(-1.9f, 0, 0));
        // The city is silent around him.
        traffic.AreStreetsClosed = true;
        // Other engines nearby would sound the same to IsEngine, so the ground is cleared for 900
        // m around.
        game.ClearGround(here, 900);
        traffic.AddVehicleControl(Make("Vehicle/Car/Kelvo"));
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "The driver's seat");
        game.Run(1);
        // Without this check, the silence at the end would prove nothing.
        Assert.Contains(game.World.Part<Sounds>().Playing, IsEngine);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 8, "Outside");
        game.Run(1);
        Assert.DoesNotContain(game.World.Part<Sounds>().Playing, IsEngine);

        static bool IsEngine(string clip) => clip.StartsWith("engine.", StringComparison.Ordinal);
    }

    /// <summary>
    /// The car is wrecked by a single explosion with both people still seated. They must be found
    /// among the people afterwards and not vanish with the car.
    /// </summary>
    [Fact]
    public void People_fall_out_of_a_car_that_one_blow_destroys()
    {
        Stand(new(-25, 0, 0));
        var car = Make("Vehicle/Car/Kelvo", "NPC/SimpleMan1", "NPC/SimpleWoman1");
        // Read from the status before the explosion, while the car still has its crew.
        int[] people = [.. car.NpcStatus!.Select(static one => one!.NPCID)];
        traffic.AddVehicleControl(car);
        game.Run(0.2f);
        traffic.Explode(car.VehicleID, player.GetPlayerID(), here, Vector3.UnitY, 5000, DamageType.Energy, 10, ForceMode.Impulse);
        game.Run(0.1f);
        game.Show("wreck");
        Assert.All(people, one => Assert.True(game.Ask<INPCManager>().IsContainsParentId(one)));
        Assert.Empty(game.Problems);
    }

    /// <summary>He must not make way before it hits him.</summary>
    [Fact]
    public void A_van_hurts_whoever_stands_before_it()
    {
        Stand(default);
        game.ClearGround(here, 60);
        var id = game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Van", [], here + new Vector3(0, 0.1f, -14), Quaternion.Identity, -1);
        game.Run(0.3f);
        var van = game.World.Scenes.FindAll<IVehiclePresenter>().First(one => one.ID == id).GetRootGameObject().Need<Body>();
        // The speed is set anew in each frame, so that neither friction nor brakes slow the van
        // before the blow. The loop ends when he is no longer in his default state, or after 100
        // frames.
        for (var i = 0; i < 100 && actors.GetCurrentActor() is IDefaultPlayerActor; i++)
        {
            van.Velocity = van.Velocity with { Z = 14 };
            game.Frame();
        }
        // The upper bound shows that he was hurt, the lower one that a single hit leaves him well
        // alive.
        Assert.InRange(player.GetPlayerHP(), 30, 90);
    }

    private Vector3 At => player.GetPlayerPosition();

    private void Stand(Vector3 aside)
    {
        // He looks back at the common spot: an offset of (-4.5, 0, 0) makes him face along +X.
        // Without an offset there is no such direction, so he looks along Z.
        player.TeleportPlayer(here + aside, Maths.LookRotation(aside == default ? Vector3.UnitZ : -aside), isForceTeleport: true);
        game.Run(1.5f);
    }

    /// <summary>
    /// The crew is seated in the order given, and the first one is the driver. Without a crew the
    /// status keeps the seats that Create gave it.
    /// </summary>
    private VehicleStatus Make(string vehicle, params string[] crew)
    {
        var (records, ids) = (game.Ask<IDatabaseManager>(), game.Ask<IRuntimeGeneratorID>());
        var made = VehicleStatus.Create(records.GetInfo<VehicleInfo>(vehicle), ids.GetUniqueID(), here + Vector3.UnitY * 0.1f, Quaternion.Identity, default);
        if (crew.Length > 0) made.NpcStatus = [.. crew.Select(one => NPCStatus.Of(records.GetInfo<NPCInfo>(one), ids.GetUniqueID()))];
        return made;
    }
}
