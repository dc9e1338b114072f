/*
 * Plays one long journey through boat, tank, helicopter, plane and mech, and also its stretches as
 * tests of their own. Each stretch is a method that begins about where the one before it ends, so
 * their order in the full journey matters. The shorter tests use Begin to set the player down near
 * such a place. Prepare must run first in either case, because the jump from the plane needs the
 * parachute that it equips.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// By sea, by land and by air without a cut: the player is set down beside a boat, and from there on does everything
/// himself, between the vehicles on his own feet.
/// </summary>
public sealed class DayOutTests : RiderPlay
{
    private static readonly Vector3 berth = new(-486.1f, 0, 1196.7f), ladder = new(-943.7f, -1.9f, 1159.2f), besideTank = new(-1127, 0, 850), inside = new(-968, 0, 900), outside = new(-922, 0, 900), helipad = new(-1119.7f, 0.5f, 895.2f),
        roof = new(-917.7f, 27.6f, 360.2f), runway = new(-540, 0, -1196), plane = new(-585, 0.2f, -1222), hall = new(-1037, 0.2f, 880), beforeMech = new(-1037.1f, 0, 862.9f), beach = new(-1046, -1, 612);

    /// <summary>Out of the marina and along the coast to the quay below the barracks.</summary>
    private static readonly Vector3[] passage = [new(-482, 0, 1255), new(-560, 0, 1262), new(-800, 0, 1245), new(-949, 0, 1180)];

    [Fact, Trait("Length", "Long")]
    public void From_the_marina_to_the_beach_without_a_cut()
    {
        Prepare();
        // After BoardABoat nobody is teleported again: the helicopter lands on the runway near the
        // plane, and the parachute comes down at the hall near the mech.
        foreach (var part in (Action[])[BoardABoat, BySea, InTheTank, OverTheRoofs, InThePlane, OnTwoLegs]) part();
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact, Trait("Length", "Long")]
    public void Out_of_the_water_and_away_in_a_tank()
    {
        Begin(new(-949, -1, 1180));
        Ashore();
        InTheTank();
    }

    [Fact, Trait("Length", "Long")]
    public void In_a_tank_through_the_gate_and_by_helicopter_over_the_roofs()
    {
        Begin(outside + new Vector3(4, 1, 0));
        InTheTank();
        OverTheRoofs();
    }

    [Fact, Trait("Length", "Long")]
    public void Under_the_bridge_and_out_of_the_plane()
    {
        Begin(plane + new Vector3(-9, 1, 0));
        InThePlane();
    }

    [Fact, Trait("Length", "Long")]
    public void In_the_mech_to_the_beach()
    {
        Begin(hall + new Vector3(4, 1, -12));
        OnTwoLegs();
    }

    /// <summary>Sets him down where a part of the day begins.</summary>
    private void Begin(Vector3 place)
    {
        Prepare();
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
    }

    private void Prepare()
    {
        // He must outlive the whole journey, whatever he runs into.
        player.FreezeHp(true);
        // The parachute has to be in his store before the next line can equip it.
        game.Ask<IStorageManager>().ChangeItemCount("Item/Parachute/Controllable", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Item/Parachute/Controllable");
    }

    private void BoardABoat()
    {
        // Brings him near the berth first, since the boats may be listed only once he is there.
        // The second teleport then puts him at the one nearest to the berth.
        player.TeleportPlayer(berth + new Vector3(-9, 1.5f, 0), Quaternion.Identity, isForceTeleport: true);
        List<Vector3> boats = [];
        Wait(() =>
        {
            game.Ask<ISpecialVehicleManager>().GetVehiclesPositionByName("Vehicle/Special/LaunchShip", out boats);
            return boats.Count > 0;
        }, within: 8, "A boat");
        player.TeleportPlayer(boats.MinBy(boat => Flat(boat, berth)) + new Vector3(-1.5f, 1.8f, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(1.2f);
    }

    private void BySea()
    {
        GetInto<IShipPlayerActor>("the boat");
        foreach (var buoy in passage)
        {
            // The turning points may be passed at 30, but the last one must be met within 12, so
            // that he stops near the ladder.
            Drive(buoy, within: 60, buoy == passage[^1] ? 12 : 30);
            if (buoy == passage[2]) Show("along the coast");
        }
        // He leaves the boat only when it has nearly stopped.
        Wait(() => player.GetPlayerVelocity().Length() < 3, within: 20, "Coming to rest");
        Show("below the barracks");
        GetOut<IShipPlayerActor>();
        Ashore();
    }

    private void Ashore()
    {
        // From the deck, if he stands on it.
        Go(ladder, until: () => actors.GetCurrentActor() is ISwimmingPlayerActor, within: 12, "The water");
        Go(ladder, until: () =>
        {
            // Pressed again at each check while he swims to the ladder, until a jump brings him
            // out and he is on foot again.
            Tap(InputType.Jump);
            return actors.GetCurrentActor() is IDefaultPlayerActor;
        }, within: 44, "Swimming and climbing ashore");
    }

    private void InTheTank()
    {
        ThroughTheGate();
        Walk(besideTank, 0.5f);
        GetInto<ITankPlayerActor>("the tank");
        // Both points lie at Z 900, one on each side of the fence, so the way between them leads
        // straight out through the gate.
        DriveAlong(inside, near: 8);
        Drive(outside, within: 40, near: 8);
        Show("the tank outside the gate");
        GetOut<ITankPlayerActor>();
    }

    private void OverTheRoofs()
    {
        // The tank was left outside, so he has to walk in again for the helicopter.
        ThroughTheGate();
        WalkUpTo(helipad);
        GetInto<IHelicopterPlayerActor>("the helicopter");
        Fly(roof, 46, within: 60);
        Show("over the roofs");
        Land("the roof");
        GetOut<IHelicopterPlayerActor>();
        // The roof lies at 27.6, so a height above 20 shows that he did not get out down in the
        // street.
        Assert.True(At.Y > 20, $"He stands at {At} instead of on the roof.");
        game.Run(1);
        Show("on the roof");
        GetInto<IHelicopterPlayerActor>("the helicopter again");
        Fly(runway, 60, within: 150);
        Land("the runway");
        GetOut<IHelicopterPlayerActor>();
    }

    private void InThePlane()
    {
        Walk(plane + new Vector3(-3.2f, 0, 2.6f), 1);
        GetInto<IAircraftPlayerActor>("the plane");
        Soar(new(-350, 0, -1222), 8, within: 20);
        Show("take-off");
        UnderCrownBridge();
        foreach (var place in (Vector3[])[new(140, 0, 200), new(50, 0, 560), new(-500, 0, 640)]) Soar(place, 90, within: 60);
        Show("over the city");
        // The jump is about 72 m to the side of the hall, sqrt(60² + 40²), which leaves him a way
        // to glide.
        Soar(hall + new Vector3(60, 0, -40), 120, within: 60);
        GetOut<IAircraftPlayerActor>();
        // The parachute key is pressed only once he is falling freely, not while he is still
        // leaving the plane.
        Wait(() => actors.GetCurrentActor() is IFreeFallPlayerActor, within: 4, "The jump");
        Show("the jump");
        Tap(InputType.Parachute);
        game.Run(1.5f);
        Show("the parachute");
        Assert.IsAssignableFrom<IParachutePlayerActor>(actors.GetCurrentActor());
        Glide(hall, until: () => actors.GetCurrentActor() is not IParachutePlayerActor, within: 90, "The landing");
        // The glide ends as soon as the parachute is gone. He must also be on his feet before the
        // mech's part can begin.
        Wait(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 8, "Standing");
    }

    /// <summary>In from the sea, up the river, and low over the water between the middle piers.</summary>
    private void UnderCrownBridge()
    {
        var road = TownGrowth.Town.Streets.Roads.First(static road => road.Bridge == "cables");
        var (middle, direction, height) = road.At((road.Water.From + road.Water.To) / 2);
        // The plan's Y is the world's negative Z. The road thus runs along (X, 0, -Y) in the
        // world, and (Y, 0, X) is square to it: a road along (1, 0) is crossed along (0, 0, 1).
        Vector3 bridge = new(middle.X, 0, -middle.Y), through = new(direction.Y, 0, direction.X);
        // A little below the middle between the water and the bridge. With water at -2 and a
        // height of 12 it would be (-2 + 12 - 0.9) / 2 - 1.2 = 3.35.
        var low = (TownGrowth.Town.WaterLevel + height - 0.9f) / 2 - 1.2f;
        Soar(new(45, 0, -1000), 30, within: 40);
        Soar(new(22, 0, -560), 14, within: 40, near: 30);
        // From here until he is past the bridge he flies without throttle, and the points must be
        // met more closely: 25, then 12, then 4 under the bridge itself.
        Soar(new(50, 0, -330), 4, within: 40, near: 25, throttle: 0);
        Soar(bridge - through * 60, low, within: 20, near: 12, throttle: 0);
        Show("before the bridge");
        Soar(bridge, low, within: 6, near: 4, throttle: 0);
        Show("under the bridge");
        // Reaching the point is not proof enough, so the height is checked too: he must be at
        // least 2 m below the road.
        Assert.True(Craft.Position.Y < height - 2, $"He flies over it, at {Craft.Position}.");
        Soar(bridge + through * 30, low, within: 6, near: 12, throttle: 0);
    }

    private void OnTwoLegs()
    {
        Walk(beforeMech, 0.8f);
        GetInto<IMechPlayerActor>("the mech");
        DriveAlong(inside, near: 6);
        Drive(outside, within: 40, near: 6);
        DriveAlong(beach, near: 10);
        Show("the mech on the beach");
    }

    /// <summary>A fence runs all round the barracks.</summary>
    private void ThroughTheGate()
    {
        // He goes to the outer point first, wherever he comes from, because a straight way to the
        // inner one could end at the fence.
        Walk(outside, 2);
        Walk(inside, 2);
    }
}
