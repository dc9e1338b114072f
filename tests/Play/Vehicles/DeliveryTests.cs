/*
 * Orders vehicles from the delivery manager and checks where they land, that they stand upright
 * and that they can be used. Each order raises a VehicleBookedEvent with the vehicle's id, and a
 * vehicle counts as landed once the traffic manager or the special vehicle manager knows that id.
 * Order wraps these steps for both managers, and TakeOff flies a delivered plane. Uprightness is
 * the Y part of the vehicle's turned up vector: 1 is level, 0 lies on its side.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>An ordered vehicle comes down beside the player and can be driven.</summary>
public sealed class DeliveryTests : CityPlay
{
    private const string Plane = "Vehicle/Special/Aircraft";

    /// <summary>
    /// Both orders write to the same booked variable, so after the second one it holds the boat's
    /// id and the car's is gone. The car is looked up in the traffic manager, the boat in the
    /// special vehicle manager.
    /// </summary>
    [Fact]
    public void A_car_comes_down_to_the_kerb_and_a_boat_to_the_water()
    {
        var delivery = game.Ask<IVehicleDeliveryManager>();
        var booked = 0;
        // Listens before the order is placed, so that the id is caught even if the event is raised
        // within the call.
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);

        const string car = "Vehicle/Car/SportCar1";
        Assert.True(delivery.IsCanOrderVehicle(car));
        delivery.OrderVehicle(car);
        game.Run(1);
        game.Show("falls");
        var traffic = game.Ask<ITrafficManager>();
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        game.Run(2);
        game.Show("is there");
        // A vehicle that stands delivered blocks a second order of the same name.
        Assert.False(delivery.IsCanOrderVehicle(car), "It is there already.");
        Assert.Contains(game.Ask<IMapManager>().Marks, static mark => mark.Type == MapIconType.DeliveredVehicle);
        traffic.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        // Far enough not to land on the player, near enough to walk to.
        Assert.InRange(Vector3.Distance(place, player.GetPlayerPosition()), 5, 50);
        // 0.95 is the cosine of about 18 degrees, the most that the car may lean.
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.95f, "It lies askew.");

        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => player.IsCarIDPlayer(booked), within: 8, "The driver's seat");
        game.Run(1);
        // The map mark is there to lead him to the car, so it must go once he sits in it.
        Assert.DoesNotContain(game.Ask<IMapManager>().Marks, static mark => mark.Type == MapIconType.DeliveredVehicle);

        // On the quay, where another boat waits already.
        var berth = TownGrowth.Town.Spawns.First(static spot => spot.Kind == "mooring");
        // The berth's yaw is in radians, while AngleAxis takes degrees. The offset is turned with
        // the berth, so he stands 11 m to its side and 3.2 m above it, whichever way it faces.
        player.TeleportPlayer(berth.Place + Vector3.Transform(new(-11, 3.2f, 0), Maths.AngleAxis(berth.Yaw * Maths.ToDegrees, Vector3.UnitY)), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        var special = game.Ask<ISpecialVehicleManager>();
        special.GetVehiclesPositionByName("Vehicle/Special/LaunchShip", out var waiting);
        // Makes sure of the premise: a boat already lies within 15 m of the berth, so the ordered
        // one has to share the water with it.
        Assert.Contains(waiting, boat => Vector3.Distance(boat, berth.Place) < 15);
        delivery.OrderVehicle("Vehicle/Special/LaunchShip");
        game.Until(() => special.IsContainsParentId(booked), within: 15, "The boat");
        game.Run(4);
        special.GetVehiclePositionAndRotation(booked, out place, out turn);
        // The height is measured against the water level, not against zero, since a boat floats
        // there.
        Assert.InRange(place.Y, TownGrowth.Town.WaterLevel - 1.5f, TownGrowth.Town.WaterLevel + 1.5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.9f, "It has capsized.");
        Assert.True(Vector3.Distance(place, berth.Place) < 8, "It came down elsewhere.");
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// He stands under the falling vehicle for 15 seconds and then steps 5 m aside. Only after that
    /// must it land, on the ground and upright.
    /// </summary>
    [Fact]
    public void Whoever_stands_below_does_not_carry_it_on_his_head()
    {
        var (delivery, traffic, booked) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>(), 0);
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        delivery.OrderVehicle("Vehicle/Moto/Chopper");
        game.Run(0.2f);
        // The vehicle is still in the air, so its own height is replaced by 0.2 to get the spot on
        // the ground beneath it. First throws if nothing is falling 0.2 seconds after the order.
        var below = game.World.Scenes.FindAll<DeliveryVehiclePresenter>().First(static one => one.Object.IsActive).GetPosition() with { Y = 0.2f };
        player.TeleportPlayer(below, Quaternion.Identity, isForceTeleport: true);
        game.Run(15);
        player.TeleportPlayer(below + new Vector3(5, 0, 0), Quaternion.Identity, isForceTeleport: true);
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        game.Run(2);
        traffic.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        // A vehicle that had come to rest on top of something would be higher than half a metre.
        Assert.InRange(place.Y, -0.5f, 0.5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.95f, "It has fallen over.");
    }

    /// <summary>It waits for a while, then it comes down all the same.</summary>
    [Fact]
    public void Nor_does_somebody_who_will_not_walk_on()
    {
        var (delivery, traffic, people, booked) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>(), game.Ask<INPCManager>(), 0);
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        delivery.OrderVehicle("Vehicle/Car/BeachCar");
        game.Run(0.2f);
        var falling = game.World.Scenes.FindAll<DeliveryVehiclePresenter>().First(static one => one.Object.IsActive);
        var below = falling.GetPosition() with { Y = 0.1f };
        var somebody = people.SpawnSmartNPC("NPC/SimpleWoman1", below, Quaternion.Identity);
        // Frozen keeps her from walking off by herself, and the next call keeps her from being
        // removed while the vehicle waits.
        people.SetNPCBehaviour(somebody, NPCBehaviourType.Frozen);
        people.SetNPCRemovableInactiveSector(somebody, false);
        Dictionary<int, IBaseNPCPresenter> near = [];
        // The condition also acts: at each check it puts her back under the vehicle, so that
        // nothing can push her out of the way. It ends when the vehicle is lower than 2 m although
        // she is still there.
        game.Until(() =>
        {
            people.GetPresenters(near);
            near[somebody].GetTransform().Position = below;
            return falling.GetPosition().Y < 2;
        }, within: 20, "The end of its patience");
        game.Show("on her head");
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
    }

    /// <summary>There is not room for all of them at the kerb.</summary>
    [Fact]
    public void Whatever_one_orders_at_the_front_door_stands_on_its_wheels()
    {
        var (delivery, traffic) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>());
        // Keeps all ids in order of booking, and booked[^1] is the latest. The event must have
        // come before the wait first looks at the list, because on an empty list booked[^1]
        // throws.
        List<int> booked = [];
        delivery.AddListener<VehicleBookedEvent>(order => booked.Add(order.VehicleId), EventContextType.Scene);
        var home = Spot.Before("Home", 5, turned: -90);
        player.TeleportPlayer(home.Place, Maths.Euler(0, home.Facing, 0), isForceTeleport: true);
        game.Run(1);
        // The cars are not taken away between orders, so each one has to find room beside those
        // before it.
        foreach (var car in (ReadOnlySpan<string>)["Vehicle/Car/Brisko", "Vehicle/Car/Kelvo", "Vehicle/Car/SportCar1"])
        {
            delivery.OrderVehicle(car);
            game.Until(() => traffic.IsContainsParentId(booked[^1]), within: 12, "The landing");
            game.Run(2);
            game.Show(car.Replace('/', '-'));
            traffic.GetVehiclePositionAndRotation(booked[^1], out var place, out var turn);
            Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.9f, $"{car} lies askew at {place}.");
        }
    }

    /// <summary>The box would come down on the highway, or on its edge.</summary>
    [Theory, InlineData(431, 308), InlineData(427, 75)]
    public void Under_a_highway_a_car_comes_down_beside_it(float x, float z)
    {
        // The player stands at street level below the highway. The height check further down then
        // tells the street from the road above it.
        player.TeleportPlayer(new(x, 0.3f, z), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        var (_, place, turn) = Order("Vehicle/Car/Brisko");
        Assert.InRange(place.Y, -0.5f, 0.5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.95f, "It lies askew.");
    }

    /// <summary>
    /// The plane comes down far from the player, so the test also checks that the mark on the
    /// screen shows the right distance before he is taken there.
    /// </summary>
    [Fact]
    public void A_plane_waits_before_a_straight_way_and_takes_off()
    {
        player.TeleportPlayer(Spot.Before("Home", 5).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        var plane = Order(Plane);
        game.Run(0.1f);
        game.Show("a plane waits");
        // Cut to whole metres, to be compared with the whole number on the mark.
        var distance = (int)Vector3.Distance(plane.Place, player.GetPlayerPosition());
        Assert.True(distance > 250, "That is not far.");
        // Takes the number before the first space of a visible mark. With a distance of 312 a text
        // that starts with "310 " passes, as they differ by 2, and one with 306 does not.
        Assert.Contains(game.World.Scenes.FindAll<TargetMarkObject>(), mark => mark.DistanceText is { Object.IsActiveInHierarchy: true } text
            && Math.Abs(int.Parse(text.Value.Split(' ')[0], System.Globalization.CultureInfo.InvariantCulture) - distance) < 5);
        TakeOff(plane);
    }

    [Fact, Trait("Length", "Long")]
    public void A_plane_takes_off_from_every_place_where_it_comes_down()
    {
        player.FreezeHp(true);
        var strips = TownGrowth.Town.Spawns.Where(static spot => spot.Kind == "airstrip").ToArray();
        // The lower bound keeps the loop from passing with few strips or none, the upper one keeps
        // the run from growing without notice.
        Assert.InRange(strips.Length, 6, 30);
        foreach (var strip in strips)
        {
            // He stands 12 m from the strip, so the delivery should choose this one. The check
            // after the order allows 2 m between plane and strip.
            player.TeleportPlayer(strip.Place + new Vector3(0, 0.3f, -12), Quaternion.Identity, isForceTeleport: true);
            game.Run(4);
            var plane = Order(Plane);
            Assert.InRange(Vector3.Distance(plane.Place, strip.Place), 0, 2);
            TakeOff(plane);
            // F takes him out of the plane in mid-air. The next round then teleports him to
            // another strip, and his health is frozen meanwhile.
            game.Tap(Keys.F);
            game.Run(1);
        }
        Assert.Empty(game.Problems);
    }

    /// <summary>The vehicles come one after the other, so there is no room for all of them at the kerb. At sea only ships come.</summary>
    [Theory, InlineData("land"), InlineData("sea"), InlineData("roof"), InlineData("tower")]
    [Trait("Length", "Long")]
    public void Whatever_the_shop_sells_comes_down_where_he_can_use_it(string where)
    {
        player.FreezeHp(true);
        var (delivery, water) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<IWaterManager>());
        // Only the roof and the tower are looked up by a ray from above. Their vehicles still have
        // to end up at street level, as FindFault allows no more than 3 m of height.
        var place = where switch { "land" => Spot.Before("Home", 5).Place, "sea" => new(-1200, -3, -330), "roof" => TopOf("Home"), _ => TopOf("Meridian Tower") };
        List<string> faults = [];
        // Compares by the order of the enum: prototypes that come after Ship are left out.
        foreach (var info in game.Ask<IDatabaseManager>().GetAllInfoByType<VehicleInfo>().Where(static info => info.Prototype <= VehiclePrototype.Ship))
        {
            player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            // At sea all but ships and aircraft must be refused. For a car there, NoLand is the
            // expected answer and is no fault.
            var (name, staysAshore) = (info.GetName(), where == "sea" && info is not (ShipInfo or AircraftInfo));
            // The others still stand there. A long one may have to wait until the people and cars in the street have passed.
            for (var i = 0; i < 15 && !staysAshore && delivery.GetObstacle(name) == DeliveryObstacle.NoLand; i++) game.Run(1);
            // Hardly anybody has all of them at once.
            if (!staysAshore && delivery.GetObstacle(name) == DeliveryObstacle.NoLand) game.ClearGround(place, 60, all: true);
            // The pattern always matches and serves to name the value, which the next line uses to
            // skip vehicles that cannot be ordered. That holds for those refused as expected, too.
            if (delivery.GetObstacle(name) is var obstacle && obstacle != (staysAshore ? DeliveryObstacle.NoLand : DeliveryObstacle.None)) faults.Add($"{name}: {obstacle}");
            if (obstacle != DeliveryObstacle.None) continue;
            // Who stays below until its patience ends may make it fall over. That hardly happens twice.
            if (FindFault() is not null && FindFault() is { } fault) faults.Add($"{name} {fault}");

            // Orders the vehicle once and returns null if it stands well, or else a description. A
            // bad one is removed first, so that it does not block the second try. Only the second
            // failure becomes a fault.
            string? FindFault()
            {
                var (id, at, turn) = Order(name);
                var (up, isWet) = (Vector3.Transform(Vector3.UnitY, turn).Y, water.IsInWater(at));
                // Three rules: it leans no more than about 32 degrees, it is in water exactly if
                // it is a ship, and it is not left up on a roof.
                if (up >= 0.85f && isWet == info is ShipInfo && at.Y <= 3) return null;
                // The id belongs to one of the two managers, and this does not ask which, so both
                // are told to remove it.
                foreach (var owner in (IForcedRemove[])[game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()]) owner.ForcedRemoveObjectByID(id);
                game.Run(1);
                return $"at {at}, {Vector3.Distance(at, place):0} m away, up {up:0.00}";
            }
        }
        // Faults are gathered rather than asserted one by one, so a single run names all the
        // vehicles that fail.
        Assert.True(faults.Count == 0, $"From {place}: {string.Join("; ", faults)}");
        Assert.Empty(game.Problems);

        Vector3 TopOf(string house)
        {
            var middle = TownGrowth.Town.Places.Find(place => place.Name == house)!.Lot.Centre;
            // The ray starts at a height of 400 and reaches 500 down, so it ends below the street.
            // A hit above 5 m shows that it met the house and not the ground beside it.
            Assert.True(Physics.Ray(new(middle.X, 400, middle.Y), -Vector3.UnitY, 500, out var roof, new(GameLayers.City)) && roof.Point.Y > 5);
            return roof.Point + Vector3.UnitY * 0.2f;
        }
    }

    /// <returns>Where it stands.</returns>
    private (int Id, Vector3 Place, Quaternion Turn) Order(string vehicle)
    {
        // Waits up to 25 seconds for either manager to know the id, then three more for the
        // vehicle to settle. Each call adds a listener of its own, which writes to this call's
        // variable.
        var (delivery, booked) = (game.Ask<IVehicleDeliveryManager>(), 0);
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        delivery.OrderVehicle(vehicle);
        IVehicleManager[] owners = [game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()];
        game.Until(() => owners.Any(owner => owner.IsContainsParentId(booked)), within: 25, $"The landing of {vehicle}");
        game.Run(3);
        var (place, turn) = (Vector3.Zero, Quaternion.Identity);
        // The search stops at the first manager that knows the id, so place and turn hold that
        // manager's answer.
        Assert.Contains(owners, owner => owner.GetVehiclePositionAndRotation(booked, out place, out turn));
        return (booked, place, turn);
    }

    /// <summary>With the keys that the screen names, and without steering.</summary>
    private void TakeOff((int Id, Vector3 Place, Quaternion Turn) plane)
    {
        // He stands 5.7 m to the left of the plane. The extra 90 degrees turn him from its heading
        // towards its side.
        player.TeleportPlayer(plane.Place + Vector3.Transform(new(-5.7f, 0.3f, 0.4f), plane.Turn), plane.Turn * Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(1);
        game.Show($"Plane at {plane.Place.X:0} {plane.Place.Z:0}");
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IAircraftPlayerActor, within: 10, "The cockpit");
        game.Run(1);
        // Space alone gives 3.5 seconds of run-up. S is then added for 5 seconds to climb, and
        // after these 8.5 seconds the plane must be above 40 m.
        game.Hold(Keys.Space);
        game.Run(3.5f);
        game.Hold(Keys.S);
        game.Run(5);
        game.LetGo(Keys.Space);
        game.LetGo(Keys.S);
        Assert.True(player.GetPlayerPosition().Y > 40, $"From {plane.Place} it gets to {player.GetPlayerPosition()}.");
        // Neither taking the plane nor flying it over the town may bring the police.
        Assert.Equal(0, game.Ask<IPoliceManager>().CurrentCriminalStars());
    }
}
