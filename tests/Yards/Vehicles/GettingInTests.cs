/*
 * Follows the player into and out of vehicles by way of the key, through what may come between: a
 * driver inside, walls, slopes, speed, death. Meet starts a vehicle and stands him beside it; Tap
 * presses the key; GetIn and GetOut wait until his actor, the state that he is in, has changed.
 * Ownership is the thread through the tests: while he has the vehicle the Owner does not, and once
 * he has left it, the Owner has it back.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>In and out, from every side and in every plight: always one driver, one vehicle, and the player on his feet.</summary>
public sealed class GettingInTests : RideYard
{
    /// <summary>
    /// Metres between the vehicle's flank and the middle of the player when Meet puts him there.
    /// </summary>
    private const float WithinReach = 1.1f;

    /// <summary>
    /// Set by Meet, which therefore has to come first in each test.
    /// </summary>
    private HeldVehicle vehicle = null!;

    [Theory]
    [InlineData(Car, -1), InlineData(Car, 1)]
    [InlineData("Vehicle/Car/Van", -1), InlineData("Vehicle/Car/Van", 1)]
    [InlineData("Vehicle/Car/MonsterTruck", -1)]
    [InlineData("Vehicle/Moto/Sport", -1), InlineData("Vehicle/Moto/Sport", 1), InlineData("Vehicle/Moto/Bicycle", -1)]
    public void Sits_at_the_wheel_drives_and_stands_beside_it_again(string id, float side)
    {
        Meet(id, side);
        GetIn();
        var seat = vehicle.Info.Prototype;
        Assert.True(Body.Object.Parent is not null && !Owner.IsContainsParentId(vehicle.Id) && Actor.IsCarIDPlayer(vehicle.Id), $"{seat}");
        Press(InputType.VerticalMove);
        Run(1.5f);
        Assert.True(Player.GetPlayerPosition().Z > 1, $"It does not move: {Player.GetPlayerPosition()}");
        Press(InputType.VerticalMove, 0);
        // Lets the vehicle roll out, so that he does not climb out at speed.
        Run(3);
        GetOut();
        Assert.True(Body.Object.Parent is null && Owner.All.Count == 1 && Owner.IsContainsParentId(vehicle.Id));
        Assert.InRange(Body.Position.Y, -0.1f, 0.3f);
    }

    [Fact]
    public void Whoever_presses_the_key_while_he_lies_gets_in_once_he_is_up()
    {
        Meet(Car, -1);
        Actor.PlayerExplode(new(0, 0.1f, 0), DamageType.Simple, 1, ForceMode.Impulse);
        // The key must be pressed while he is down, so the test first waits for the fall. The long
        // wait afterwards covers his getting up and the walk to the door.
        RunUntil(() => Actor is IRagdollPlayerActor, within: 1);
        Run(0.3f);
        Tap(InputType.Interact);
        RunUntil(() => Actor is ICarPlayerActor, within: 12);
    }

    /// <summary>The car that he is leaving is not the one that he means, however often he presses the key.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_presses_the_key_while_he_gets_out_gets_into_the_next_car(bool hasNext)
    {
        Meet(Car, -1);
        GetIn();
        Run(0.5f);
        // Noted before he leaves, to be compared at the end with whatever he then sits in.
        var left = vehicle.Id;
        // On the left, where he gets out, and so within his reach.
        if (hasNext) Owner.Put(Car, new(-3.6f, 0.05f, 0));
        Tap(InputType.Interact);
        Run(0.5f);
        // Makes sure that the second press really falls into the getting out; otherwise the test
        // would show nothing.
        Assert.IsAssignableFrom<IGetOutFromCarPlayerActor>(Actor);
        Tap(InputType.Interact);
        Run(5);
        Assert.Equal(hasNext, Actor is ICarPlayerActor);
        Assert.False(Actor.IsCarIDPlayer(left));
    }

    [Theory]
    [InlineData(Car, -1, true), InlineData(Car, 1, false), InlineData("Vehicle/Moto/Sport", -1, true), InlineData("Vehicle/Moto/Sport", 1, true)]
    public void Throws_the_driver_out_and_the_police_hear_of_it_once(string id, float side, bool falls)
    {
        Meet(id, side, Driver);
        // Fetched beforehand, because the vehicle's crew is null once he has been thrown out.
        var driver = vehicle.Status.NpcStatus![0]!;
        vehicle.Presenter.SetPosition(new(40, 0.05f, 0));
        // Moved by the same 40 m as the car, so he still stands at its door.
        Player.TeleportPlayer(Player.GetPlayerPosition() + new Vector3(40, 0, 0), Quaternion.Identity);
        Run(0.3f);
        GetIn();
        Run(0.3f);
        Assert.Null(vehicle.Status.NpcStatus);
        // Compares the whole list, so a second report of the same deed would fail as well.
        Assert.Equal([Criminal.EjectNPCFromVehicle], Crimes);
        Assert.True(People.IsContainsParentId(driver.NPCID) && driver.IsWasAttackedByID(Player.GetPlayerID()));
        // Who falls is not all right; who is merely pulled out on the other side of the car keeps
        // his feet.
        Assert.Equal(!falls, People.IsNPCAllRight(driver.NPCID));
        Assert.True(Vector3.Distance(People.GetTargetTransform(driver.NPCID)!.Position, Player.GetPlayerPosition()) < 3);
    }

    [Theory]
    [InlineData("Vehicle/Special/Tank"), InlineData("Vehicle/Special/HelicopterShark"), InlineData("Vehicle/Special/Aircraft"), InlineData("Vehicle/Special/LaunchShip"), InlineData("Vehicle/Special/MechBD100")]
    public void Takes_what_waits_for_him_and_leaves_it_again(string id)
    {
        Meet(id, -1);
        Tap(InputType.Interact);
        // Waits for the general driver instead of using GetIn, which accepts only the car's kind
        // of actor and would run out of time in a tank or a helicopter.
        RunUntil(() => Actor is DriverPlayerActor, within: 6);
        Run(1.5f);
        Assert.True(Body.Object.Parent is not null && Owner.All.Count == 0);
        GetOut();
        Assert.True(Body.Object.Parent is null && Owner.All.Count == 1);
    }

    [Theory]
    [InlineData("Vehicle/Special/HelicopterShark"), InlineData("Vehicle/Special/Aircraft")]
    public void Who_leaves_in_the_air_falls_on_as_fast_as_he_flew(string id)
    {
        Meet(id, -1);
        Tap(InputType.Interact);
        RunUntil(() => Actor is DriverPlayerActor, within: 6);
        Run(0.5f);
        Player.TeleportPlayer(new(0, 90, 0), Quaternion.Identity, isForceTeleport: true);
        // Several presenters may be in the scene; the one with a rigid body is the one that he
        // flies. Single throws unless there is exactly one.
        var body = Scene.FindAll<VehiclePresenter>().OfType<IRigidBody>().Single().GetRigidBody();
        body.Velocity = new(0, 0, 20);
        Run(0.1f);
        Tap(InputType.Interact);
        RunUntil(() => Actor is IDefaultPlayerActor, within: 3);
        // Of the 20 m/s, more than 8 must be left to him once he is outside.
        Assert.True(Player.GetPlayerVelocity().Z > 8, $"{Player.GetPlayerVelocity()}");
        RunUntil(() => Actor is IFreeFallPlayerActor, within: 3);
        Assert.True(Owner.All.Count == 1);
    }

    [Theory]
    [InlineData(18), InlineData(-18)]
    public void Gets_in_and_out_on_a_slope(float degrees)
    {
        Scene.Add("Slope", o => o.At(0, -0.05f, 0).Turned(degrees, 0, 0).Add(new BoxCollider { Size = new(12, 0.1f, 30) }));
        Meet(Car, -1);
        // Meet has put the car down level, so it is laid on to the slope afterwards, a little
        // above it, and settles during the next second.
        Scene.Find<DummyPhysicsCarPresenter>()!.Transform.Place(new(0, 0.3f, 0), Maths.Euler(degrees, 0, 0));
        Run(1);
        GetIn();
        Run(1);
        GetOut();
        Run(0.5f);
        // The ray starts 0.3 m above his feet and is 0.6 m long, so it finds the slope down to 0.3
        // m below them.
        Assert.True(Physics.Ray(Body.Position + Vector3.UnitY * 0.3f, -Vector3.UnitY, 0.6f, out _, GameLayers.City), "He stands on the slope.");
    }

    [Fact]
    public void Another_key_breaks_off_the_walk_and_the_owner_has_his_car_again()
    {
        Meet(Car, -1);
        // Far enough from the door that there is a walk to break off.
        Player.TeleportPlayer(new(-1.9f, 0.05f, 2.2f), Quaternion.Identity);
        Run(0.3f);
        Tap(InputType.Interact);
        Run(0.1f);
        // The Owner gives the car up as soon as the walk begins, not only when he sits down.
        Assert.True(Actor is IGoToCarPlayerActor && !Owner.IsContainsParentId(vehicle.Id));
        // So slight a push must not count: at 0.05 he walks on, while the 0.2 further down stops
        // him.
        Press(InputType.VerticalMove, 0.05f);
        Run(0.1f);
        Assert.IsAssignableFrom<IGoToCarPlayerActor>(Actor);
        Press(InputType.VerticalMove, 0.2f);
        Run(0.1f);
        Assert.True(Actor is IDefaultPlayerActor && Owner.All.Count == 1);
    }

    [Theory]
    [InlineData(Car), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Moto/Sport")]
    public void From_the_key_at_the_door_to_the_moving_vehicle_it_takes_less_than_three_seconds(string id)
    {
        Meet(id, -1);
        // Taken before the key goes down, so the time covers the key, the door, sitting down and
        // pulling away.
        var pressed = Time.Now;
        GetIn();
        Press(InputType.VerticalMove);
        RunUntil(() => Player.GetPlayerVelocity().Z > 1, within: 3);
        Assert.InRange(Time.Now - pressed, 0, 3);
    }

    /// <summary>Nobody walks round the whole machine to its only door.</summary>
    [Theory]
    [InlineData("Vehicle/Special/HelicopterShark", -1), InlineData("Vehicle/Special/HelicopterShark", 1), InlineData("Vehicle/Special/PoliceHelicopter", 1), InlineData("Vehicle/Car/Van", 1)]
    public void He_gets_in_on_the_side_where_he_is(string id, float side)
    {
        Meet(id, side);
        Assert.InRange(Seconds(), 0, 2.4f);
    }

    /// <summary>He has rammed it, and the nose of his own car leans on its door. Throwing the crew out takes a second of its own.</summary>
    [Theory]
    [InlineData(-1, 1.4f), InlineData(-1, -2.2f), InlineData(0, 3.1f), InlineData(-1, 2.2f, Driver, Driver), InlineData(-1, -2.2f, Driver, Driver)]
    public void He_goes_straight_round_a_car_to_the_door_that_can_be_used(float side, float ahead, params string[] crew)
    {
        Meet("Vehicle/Car/Police/Police2", -1, crew);
        var half = vehicle.Info.VehicleDimensions.X / 2;
        Scene.Add("His own", o =>
        {
            // The box is 4.4 m long, so its end is 0.1 m from the left flank and blocks the door
            // there.
            o.At(-half - 2.3f, 0.8f, 0).Layer = GameLayers.Vehicles;
            o.Add(new BoxCollider { Size = new(4.4f, 1.2f, 1.8f) });
            o.Add(new Body { Mass = 1500 });
        });
        Player.TeleportPlayer(new(side * (half + 0.45f), 0.05f, ahead), Quaternion.Identity);
        Run(0.6f);
        // A crew adds 1.1 s to the time allowed.
        Assert.InRange(Seconds(), 0, crew.Length == 0 ? 3.6f : 4.7f);
    }

    /// <summary>Whether it stands or lies, and with a wall on its left.</summary>
    [Theory]
    [InlineData(0, false), InlineData(85, false), InlineData(-85, false), InlineData(180, false), InlineData(0, true), InlineData(85, true)]
    public void On_to_a_motorbike_it_takes_less_than_two_seconds_from_every_side(float turned, bool hasWall)
    {
        // Fills x = -0.8 to -0.5, close to the bike's left side.
        if (hasWall) Scene.Add("Wall", o => o.At(-0.65f, 1, 0).Layer = GameLayers.City).Add(new BoxCollider { Size = new(0.3f, 2, 6) });
        for (var angle = 0; angle < 360; angle += 45)
        {
            // Beyond 180 degrees the sine is negative and he would start on the wall's side, so
            // with a wall only the first five places are tried.
            if (hasWall && angle > 180) break;
            Meet("Vehicle/Moto/Sport", -1);
            // A bike that lies is let go from half a metre, so that it does not begin inside the
            // ground.
            Scene.Find<DummyPhysicsCarPresenter>()!.Transform.Place(new(0, turned == 0 ? 0.05f : 0.5f, 0), Maths.Euler(0, 0, turned));
            var (side, ahead) = MathF.SinCos(angle * Maths.ToRadians);
            // 0 degrees is 1.7 m in front of the bike and 90 is 1.5 m to its right; the added 180
            // turns him to face it.
            Player.TeleportPlayer(new(side * 1.5f, 0.05f, ahead * 1.7f), Maths.Euler(0, angle + 180, 0));
            Run(1);
            Tap(InputType.Interact);
            RunUntil(() => Actor is ICarPlayerActor, within: 2);
            Run(0.5f);
            // Even a bike that lay on its side or upside down has to stand once he sits on it.
            Assert.True(Scene.Find<ComplexCarPresenter>()!.Transform.Up.Y > 0.9f, "It lies.");
            GetOut();
        }
    }

    [Fact]
    public void A_key_pressed_while_he_throws_the_driver_out_leaves_him_beside_an_empty_car()
    {
        Meet(Car, -1, Driver);
        var driver = vehicle.Status.NpcStatus![0]!;
        Tap(InputType.Interact);
        // Two waits in turn: until he hangs on the car, and then until the throwing out is being
        // played. Only then is the key pressed that is to interrupt it.
        RunUntil(() => Player.GetPlayerTransform().Object.Parent is not null, within: 3);
        RunUntil(() => Body.Object.Need<ComplexPlayerPresenter>().GetAnimator().Is(VehicleUtils.PlayerEjectHash), within: 3);
        Press(InputType.VerticalMove);
        RunUntil(() => Actor is IDefaultPlayerActor, within: 2);
        Press(InputType.VerticalMove, 0);
        Assert.Null(vehicle.Status.NpcStatus);
        // The driver stays out although the player never sat down, and the car goes back to the
        // Owner.
        Assert.True(People.IsContainsParentId(driver.NPCID) && Owner.All.Count == 1 && Owner.IsContainsParentId(vehicle.Id));
        Run(2.5f);
        GetIn();
    }

    [Fact]
    public void Passers_by_at_both_doors_do_not_keep_him_out()
    {
        Meet(Car, -1);
        foreach (var seat in vehicle.Presenter.GetSeats())
        {
            // One person beside each door, where he would have to stand to open it.
            var person = NpcRig.Dummy.Create(seat.GetOpenPosition().Position + Vector3.UnitZ * 0.45f, Quaternion.Identity);
            person.Add(new CapsuleCollider { Radius = 0.28f, Height = 1.5f, Center = new(0, 0.75f, 0) });
        }
        GetIn();
    }

    [Theory]
    [InlineData(Car), InlineData("Vehicle/Car/Van"), InlineData("Vehicle/Car/MonsterTruck")]
    public void From_its_roof_he_gets_in_as_well(string id)
    {
        Meet(id, -1);
        Player.TeleportPlayer(new(0, vehicle.Info.VehicleDimensions.Y + 0.3f, -0.2f), Quaternion.Identity);
        Run(1);
        // Guards the premise: had he slid off while settling, the rest would only test getting in
        // from the ground.
        Assert.True(Body.Position.Y > 1, $"He fell off: {Body.Position}");
        GetIn();
    }

    /// <summary>Quests that watch over it know from the start how much it can take.</summary>
    [Fact]
    public void Quests_hear_how_whole_the_vehicle_is_that_he_takes()
    {
        Meet(Car, -1);
        // Halved so that the number reported can be told from that of a whole vehicle.
        vehicle.Status.CurrentHealth /= 2;
        GetIn();
        Assert.Equal(vehicle.Status.CurrentHealth, Healths[vehicle.Id]);
    }

    [Fact]
    public void A_helicopter_is_heard_while_he_walks_up_to_it()
    {
        Meet("Vehicle/Special/HelicopterShark", -1);
        Tap(InputType.Interact);
        Run(0.1f);
        // Shows that he is still on his way; the sound must have been set by then, not when he
        // sits down.
        Assert.IsAssignableFrom<IGoToCarPlayerActor>(Actor);
        Assert.NotEqual(VehicleStatus.NoSound, vehicle.Status.EngineSoundID);
    }

    /// <summary>Long before he would have slid off by himself.</summary>
    [Fact]
    public void A_crash_throws_a_dead_rider_off()
    {
        Scene.Add("Wall", o => o.At(0, 1, 12).Add(new BoxCollider { Size = new(10, 4, 1) }));
        Meet("Vehicle/Moto/Sport", -1);
        GetIn();
        Player.CallDie();
        Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, 25);
        // The wall's face is 11.5 m ahead, less than half a second at 25 m/s, so one second leaves
        // only the crash as the cause.
        RunUntil(() => Actor is IRagdollPlayerActor, within: 1);
        Assert.True(Owner.IsContainsParentId(vehicle.Id));
    }

    [Theory]
    [InlineData("left", true), InlineData("right", true), InlineData("both", false), InlineData("both, movable", true)]
    public void Walls_beside_the_doors(string walls, bool getsIn)
    {
        Meet(Car, -1);
        foreach (var side in new[] { -1, 1 })
            if (walls.StartsWith("both", StringComparison.Ordinal) || walls == (side < 0 ? "left" : "right"))
                Scene.Add("Wall", o =>
                {
                    // The inner face is 1.6 m from the middle of the car, alongside its doors.
                    o.At(side * 1.75f, 1, 0.4f).Layer = GameLayers.Props;
                    o.Add(new BoxCollider { Size = new(0.3f, 2, 1.6f) });
                    if (walls.EndsWith("movable", StringComparison.Ordinal)) o.Add(new Body { Mass = 25 });
                });
        Player.TeleportPlayer(new(-1.3f, 0.05f, 2.6f), Quaternion.Identity);
        Run(0.3f);
        Tap(InputType.Interact);
        // Where he cannot get in, the wait is for him to give up and stand there as before.
        RunUntil(() => getsIn ? Actor is ICarPlayerActor : Actor is IDefaultPlayerActor, within: 12);
        Assert.Equal(getsIn, Actor is ICarPlayerActor);
        Assert.Equal(getsIn, !Owner.IsContainsParentId(vehicle.Id));
        if (!getsIn) return;
        GetOut();
        Assert.False(Physics.Overlap(Form.Sphere(Body.Position + Vector3.UnitY, 0.2f), new Collider[4], GameLayers.Props) > 0, "He stands in a wall.");
    }

    [Theory]
    [InlineData(3, false), InlineData(10, true), InlineData(25, true)]
    public void The_faster_the_worse_for_him(float speed, bool falls)
    {
        Meet(Car, -1);
        GetIn();
        Run(0.5f);
        Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, speed);
        Run(0.06f);
        Tap(InputType.Interact);
        var fell = false;
        // The fall is only a passing state, so it is looked for every 0.1 s and remembered; at the
        // end he would be on his feet either way.
        for (var time = 0f; time < 3 && Actor is not IDefaultPlayerActor; time += 0.1f)
        {
            Run(0.1f);
            fell |= Actor is IRagdollPlayerActor;
        }
        Assert.Equal(falls, fell);
        Assert.True(Owner.All.Count == 1 && Owner.IsContainsParentId(vehicle.Id));
        Assert.True(Player.GetPlayerPosition().Y > -0.2f);
    }

    [Theory]
    [InlineData(Car), InlineData("Vehicle/Special/Tank"), InlineData("Vehicle/Special/HelicopterShark"), InlineData("Vehicle/Special/Aircraft"), InlineData("Vehicle/Special/LaunchShip")]
    public void What_lies_on_its_roof_is_left_by_any_way_there_is(string id)
    {
        Meet(id, -1);
        Tap(InputType.Interact);
        RunUntil(() => Actor is DriverPlayerActor, within: 8);
        Run(0.5f);
        // Turned over in the air, 3 m up, so that nothing starts inside the ground; it then has
        // 1.5 s to come down.
        Scene.FindAll<VehiclePresenter>().Single(static shown => shown is IRigidBody).Transform.Place(new(0, 3, 0), Maths.Euler(0, 0, 180));
        Run(1.5f);
        GetOut();
        Assert.True(Body.Object.Parent is null && Owner.All.Count == 1);
        // He must stand straight, not keep the tilt of the vehicle that he hung on.
        Assert.True(Body.Up.Y > 0.99f);
    }

    [Fact]
    public void Dies_at_the_wheel_and_falls_out_while_the_car_stays()
    {
        Meet(Car, -1);
        GetIn();
        Player.CallDie();
        // It is too late to flee.
        Tap(InputType.Interact);
        Run(2);
        // The key has done nothing: he lies there as a dead man, and the Owner has the car.
        Assert.True(Actor is IRagdollPlayerActor && Owner.IsContainsParentId(vehicle.Id));
        Player.Resurrect();
        Run(0.5f);
        Assert.True(Actor is IDefaultPlayerActor && Body.Object.Parent is null);
    }

    [Fact]
    public void Blows_up_with_him_inside()
    {
        Meet(Car, -1);
        GetIn();
        ((IHitReceiverManager)Actor).Hit(new() { OwnerId = vehicle.Id, OtherId = -1, Damage = 9999, DamageType = DamageType.Simple });
        // Holds at once, before a frame has run: the blow that destroys the car kills him too.
        Assert.False(Player.IsAlive());
        Run(2);
        // No vehicle is left to the Owner, and his body must be visible again, not gone with the
        // car.
        Assert.True(Owner.All.Count == 0 && Actor is IRagdollPlayerActor && Body.Object.IsActiveInHierarchy);
        Player.Resurrect();
        Run(5);
        Assert.True(Actor is IDefaultPlayerActor && Body.Object is { Parent: null, IsActiveInHierarchy: true });
        // The next car from the pool is whole.
        Meet(Car, -1);
        GetIn();
    }

    /// <summary>
    /// Starts the vehicle with its crew and stands the player beside it, on the left for -1 and the
    /// right for 1. At a width of 2 m he stands 2.1 m from its middle. Short runs before and after
    /// let the scene settle.
    /// </summary>
    private void Meet(string id, float side, params string[] crew)
    {
        Run(0.3f);
        vehicle = Start(id, crew);
        Player.TeleportPlayer(new(side * (vehicle.Info.VehicleDimensions.X / 2 + WithinReach), 0.05f, 0.5f), Quaternion.Identity);
        Run(0.6f);
    }

    /// <summary>
    /// Holds the key down for 0.06 s before letting go, so that the press is there while the world
    /// runs.
    /// </summary>
    private void Tap(InputType key)
    {
        Press(key);
        Run(0.06f);
        Press(key, 0);
    }

    /// <summary>From the key to the seat.</summary>
    private float Seconds()
    {
        var pressed = Time.Now;
        Tap(InputType.Interact);
        RunUntil(() => Actor is DriverPlayerActor, within: 6);
        return Time.Now - pressed;
    }

    /// <summary>
    /// Good for cars and motorbikes only, and fails the test if he is not seated within 5 s.
    /// </summary>
    private void GetIn()
    {
        Tap(InputType.Interact);
        RunUntil(() => Actor is ICarPlayerActor, within: 5);
    }

    /// <summary>
    /// Waits until he is his ordinary self on foot, so it fails where he ends up falling or lying
    /// for longer than 4 s.
    /// </summary>
    private void GetOut()
    {
        Tap(InputType.Interact);
        RunUntil(() => Actor is IDefaultPlayerActor, within: 4);
    }
}
