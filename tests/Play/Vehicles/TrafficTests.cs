/*
 * Sets up one situation in the streets at a time and waits for the traffic to deal with it.
 * Several tests build their own scene: they set the number of driving cars to zero, move the
 * player there, let the game run and clear the ground, in this order. Cars with a driver then come
 * from SpawnSmartCar. RemoveVehicleControl gives back their status and AddVehicleControl hands it
 * to the traffic, where the car is found again under the same id. The results are read from the
 * cars' state, place and speed.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

public sealed class TrafficTests(ITestOutputHelper output) : CityPlay
{
    [Fact]
    public void Cars_come_and_keep_moving()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        game.Run(60);
        Assert.InRange(traffic.CountMoveCar, 5, game.Ask<IQualityManager>().GetMaxMovingCarCount());
        // A minute has passed, so a car could well have been held up for more than 30 s by now.
        Assert.DoesNotContain(traffic.Cars, static car => car.HeldUp > 30);
        Assert.Empty(game.Problems);
    }

    /// <summary>They look where they drive, and at every corner of the car.</summary>
    [Fact, Trait("Length", "Long")]
    public void Forty_who_drive_cost_under_two_milliseconds()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        traffic.maxMovingCarCount = 40;
        // Two short of the limit will do, as cars come and go all the time.
        game.Until(() => traffic.CountMoveCar >= 38, within: 180, "Forty cars");
        List<double> with = [], without = [];
        using var time = new OwnTime();
        // Frames with and without the traffic take turns, so that other programs disturb both alike.
        for (var i = 0; i < 800; i++)
        {
            // Even frames run with the traffic and odd ones without, which gives 400 times for
            // each list.
            traffic.IsEnabled = i % 2 == 0;
            time.Start();
            game.Frame();
            (traffic.IsEnabled ? with : without).Add(time.Stop().TotalMilliseconds);
        }
        // Sorted so that an index is a rank: of 400 values, 200 is the middle one and 380 the one
        // that only a twentieth exceed. The difference between the two lists is what the traffic
        // costs, and a few slow frames do not shift the middle.
        with.Sort();
        without.Sort();
        output.WriteLine($"{with[200] - without[200]:0.00} ms a frame for {traffic.CountMoveCar} cars, {with[380] - without[380]:0.00} in the worst of twenty");
        Assert.True(with[200] - without[200] < 2);
    }

    [Fact]
    public void Nobody_honks_at_a_red_light()
    {
        var (traffic, watch, honks, heard, waited) = ((TrafficManager)game.Ask<ITrafficManager>(), new StreetWatch(game), 0, 0, 0);
        // Counts the honks by taking the place of the horn.
        traffic.horn = _ =>
        {
            honks++;
            return null;
        };
        player.TeleportPlayer(TownGrowth.Ground.FreeNear(-230, 150, 1)!.Value + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
        // Many cars, and a long red everywhere.
        traffic.maxMovingCarCount = 40;
        // Switched off first, or it would go on changing the lights that are set to red in the
        // next line.
        game.World.Scenes.FindAll<StreetIntersectionManager>().Single().IsEnabled = false;
        foreach (var line in game.World.Scenes.FindAll<StreetSignalLine>()) line.SetState(freeForCar: false);
        // The NextHonk of each car as it was in the last look.
        Dictionary<int, float> tempers = [];
        game.Until(() =>
        {
            var (atRed, elsewhere) = (0, 0);
            foreach (var car in traffic.Cars)
            {
                // A car is tired when it has been held up longer than its patience and its
                // NextHonk has changed since the last look. The first time a car is met there is
                // nothing to compare, so it does not count.
                var isTired = car.HeldUp > Patience.Honks + Clock.Step && tempers.TryGetValue(car.Id, out var before) && before != car.NextHonk;
                tempers[car.Id] = car.NextHonk;
                if (isTired && watch.IsInRowAtRed(car)) atRed++;
                else if (isTired) elsewhere++;
            }
            // Whoever is held up by something else may honk at the same moment.
            Assert.True(atRed == 0 || elsewhere > 0 || honks == heard, "Somebody honks at a red light.");
            // Goes on until this has come up five times, so the test cannot pass merely because
            // nobody had to wait long enough. One tired at red with honks risen from 2 to 3, and
            // none tired elsewhere, would have failed above.
            waited += atRed;
            heard = honks;
            return waited >= 5;
        }, within: 120, "Five who are tired of a red light");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_crossing_works_again_when_its_post_stands_again()
    {
        game.Desert();
        // Crossings that are not active are searched too. Only one with lights will do, as the
        // test knocks over its first post.
        var crossing = game.World.Scenes.FindAll<StreetIntersection>(inactive: true).Where(static one => one.trafficLights.Length > 0)
            .MinBy(one => Vector3.Distance(one.Transform.Position, player.GetPlayerPosition()))!;
        var place = crossing.trafficLights[0].Transform.Position + new Vector3(3, 0.3f, 3);
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        // Makes the post a loose body, as if something had run into it. A second later the
        // crossing must count as broken.
        crossing.trafficLights[0].SetUpRigidBody();
        game.Run(1);
        Assert.True(crossing.IsBroken);
        // Sends him 500 m towards the other side of X zero: from 300 to -200, from -300 to 200.
        // That way he does not end up farther out than the crossing allows.
        player.TeleportPlayer(player.GetPlayerPosition() with { X = place.X + (place.X > 0 ? -500 : 500) }, Quaternion.Identity, isForceTeleport: true);
        game.Until(() => !crossing.trafficLights[0].IsAlreadyDynamic, within: 120, "Putting the post away");
        game.Run(2);
        // The crossing is judged only after he has come back and three seconds have passed.
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        Assert.False(crossing.IsBroken);
    }

    [Fact]
    public void No_car_stays_on_a_jump_pad()
    {
        var (info, traffic) = (game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko"), game.Ask<ITrafficManager>());
        foreach (var pad in game.World.Scenes.Find<JumperHelper>()!.GetJumpers())
        {
            var place = pad.Transform.Position;
            // Puts him 9 m to the side, near the pad but not on it.
            player.TeleportPlayer(place + new Vector3(0, 0.3f, 9), Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            var status = VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.UnitY * 0.2f, pad.Transform.Rotation, default);
            traffic.AddVehicleControl(status);
            // Either outcome will do: the traffic no longer has the car, or it is more than 4 m
            // from the pad. The place is only compared if the traffic still knows the car.
            game.Until(() => !traffic.GetVehiclePositionAndRotation(status.VehicleID, out var now, out _) || Vector3.Distance(now, place) > 4, within: 5, $"Leaving the pad at {place}");
        }
        Assert.Empty(game.Problems);
    }

    /// <summary>The player has gone on by foot. Without help all the town would queue behind it.</summary>
    [Fact]
    public void A_car_that_was_left_in_the_road_is_out_of_the_way_soon()
    {
        var (traffic, lanes) = ((TrafficManager)game.Ask<ITrafficManager>(), TownGrowth.Town.Networks.Lanes);
        var road = lanes[TownGrowth.Town.Networks.NearestLane(new(-230, 0, 150))];
        // Turns local Z down the road, from this lane point to the next. Offsets put through it
        // are metres to the right, up and ahead.
        var along = Maths.LookRotation(lanes[road.Links[0]].Place - road.Place);
        // He stands 5 m beside the road and 20 m back, so that he is not in the way himself.
        player.TeleportPlayer(road.Place + Vector3.Transform(new(5, 0.3f, -20), along), along, true);
        game.Run(3);
        game.ClearGround(road.Place, 9);
        var left = VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(), road.Place + Vector3.UnitY * 0.1f, along, default);
        traffic.AddVehicleControl(left);
        // It counts as cleared once the traffic no longer has it under its id.
        game.Until(() => !traffic.IsContainsParentId(left.VehicleID), within: 120, "Clearing the road");
        Assert.Empty(game.Problems);
    }

    /// <summary>He may need it to get away. The others drive round it.</summary>
    [Fact]
    public void His_car_stands_where_he_left_it_until_he_has_gone_far()
    {
        var (traffic, lanes) = ((TrafficManager)game.Ask<ITrafficManager>(), TownGrowth.Town.Networks.Lanes);
        var road = lanes[TownGrowth.Town.Networks.NearestLane(new(-230, 0, 150))];
        var along = Maths.LookRotation(lanes[road.Links[0]].Place - road.Place);
        var place = road.Place + Vector3.UnitY * 0.1f;
        TakeWheel("Vehicle/Car/Brisko", place, along);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
        List<int> near = [];
        // The id of the car he came in is not known here, so it is looked up by place. Exactly one
        // car may stand within 3 m, or the rest would watch the wrong one.
        traffic.GetIDsInSphereNonAlloc(place, 3, near);
        var car = Assert.Single(near);
        player.FreezeHp(true);
        GoOn(24);
        // He stays 24 m away for a hundred seconds. In each of them his car must still be there to
        // get into, and nobody who drives may have been held up behind it for more than 50 s.
        for (var time = 0; time < 100; time++)
        {
            game.Run(1);
            Assert.True(traffic.IsPlayerCanGetInVehicle(car), $"His car is gone after {time} s.");
            Assert.DoesNotContain(traffic.Cars, static other => !other.Parking && other.HeldUp > 50);
        }
        GoOn(70);
        game.Until(() => !traffic.IsPlayerCanGetInVehicle(car), within: 120, "Clearing the road");
        Assert.Empty(game.Problems);

        void GoOn(float metres)
        {
            // Measured from the car and not from where he stands: after GoOn(24), GoOn(70) puts
            // him about 70 m away, not 94.
            var beside = place + Vector3.Transform(new(0, 0, metres), along);
            player.TeleportPlayer(TownGrowth.Ground.FreeNear(beside.X, beside.Z, 1)!.Value, along, isForceTeleport: true);
        }
    }

    /// <summary>A driver who comes from the kerb just before a crossing counts as being on it, and others whose way crosses his wait.</summary>
    [Fact]
    public void Whoever_waits_behind_another_does_not_keep_him_from_the_crossing()
    {
        var (traffic, cars, lanes) = ((TrafficManager)game.Ask<ITrafficManager>(), (SmartCarManager)game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks.Lanes);
        // The last lane point before a crossing: it lies outside the junction itself, but its
        // first link lies inside. Of these, the one nearest to the given place is taken.
        var line = lanes.Where(lane => !lane.Flags.HasFlag(LaneFlags.Junction) && lanes[lane.Links[0]].Flags.HasFlag(LaneFlags.Junction)).MinBy(static lane => Vector3.Distance(lane.Place, new(-230, 0, 150)))!;
        var along = Maths.LookRotation(new(line.Direction.X, 0, line.Direction.Y));
        // With the lights no longer switched and all of them green, only the other car can keep
        // the first one waiting.
        game.World.Scenes.FindAll<StreetIntersectionManager>().Single().IsEnabled = false;
        foreach (var light in game.World.Scenes.FindAll<StreetSignalLine>()) light.SetState(freeForCar: true);
        traffic.maxMovingCarCount = 0;
        player.TeleportPlayer(line.Place + Vector3.Transform(new(6, 0.3f, -16), along), along, isForceTeleport: true);
        game.Run(3);
        game.ClearGround(line.Place, 40);
        Assert.True(traffic.TryGetNearestRoadPoint(line.Place, out var last));
        // The first car stands 3 m before the line and the second 6.5 m behind it. Only the second
        // is given a road point to return to, the one at the line, which the first has still
        // before it.
        var first = Drive(metresBefore: 3, from: null);
        Drive(metresBefore: 9.5f, from: last);
        // The product is the way past the line, in metres along the road. The first car starts at
        // -3, so it has 9 m to make in ten seconds.
        game.Until(() => Vector3.Dot(first.Transform.Position - line.Place, Vector3.Transform(Vector3.UnitZ, along)) > 6, within: 10, "Getting on to the crossing");
        Assert.Empty(game.Problems);

        TrafficCar Drive(float metresBefore, RoadPoint? from)
        {
            var id = cars.SpawnSmartCar("Vehicle/Car/Brisko", ["NPC/UrbanMan1"], line.Place + Vector3.Transform(new(0, 0.1f, -metresBefore), along), along, -1);
            var status = cars.RemoveVehicleControl(id)!;
            // Has to be set before the status goes to the traffic in the next line.
            status.RoadPointForReturnToTraffic = from;
            traffic.AddVehicleControl(status);
            return traffic.Cars.Find(car => car.Id == id)!;
        }
    }

    /// <summary>He stands, although everybody else there drives.</summary>
    [Fact]
    public void Whoever_comes_back_to_the_traffic_with_a_bumper_in_his_back_does_not_shoot_off()
    {
        var (traffic, cars, lanes) = ((TrafficManager)game.Ask<ITrafficManager>(), (SmartCarManager)game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks.Lanes);
        var road = lanes[TownGrowth.Town.Networks.NearestLane(new(-230, 0, 150))];
        var along = Maths.LookRotation(new(road.Direction.X, 0, road.Direction.Y));
        // No other cars are wanted, so the limit is lowered before he is moved there and the game
        // runs on.
        traffic.maxMovingCarCount = 0;
        player.TeleportPlayer(road.Place + Vector3.Transform(new(6, 0.3f, -16), along), along, isForceTeleport: true);
        game.Run(3);
        game.ClearGround(road.Place, 40);
        // Somebody else stands before his nose.
        Place("Vehicle/Car/Van", 6.2f);
        // The pusher is spawned 5.6 m back, clear of the car, and is only moved up against it once
        // the car is with the traffic.
        var (id, pusher) = (Place("Vehicle/Car/Brisko", 0), cars.GetCarById(Place("Vehicle/Car/Van", -5.6f))!);
        game.Run(1);
        traffic.AddVehicleControl(cars.RemoveVehicleControl(id)!);
        var car = traffic.Cars.Find(one => one.Id == id)!;
        // Half of both lengths would make them just touch; 0.1 m less makes them overlap. With
        // lengths of 4 and 5 m the pusher's centre goes 4.4 m behind the car's instead of 4.5.
        pusher.Transform.Place(car.Transform.ToWorld(new(0, 0, 0.1f - (car.Info.VehicleDimensions.Z + pusher.Info.VehicleDimensions.Z) / 2)), car.Transform.Rotation);
        pusher.Body!.Velocity = car.Transform.Forward * 2;
        // One frame is enough to meet the overlap. The car must have gone over to physics by then,
        // and being pressed apart may not give it more than 3 m a second.
        game.Frame();
        Assert.Equal(TrafficCar.State.Physics, car.CurrentState);
        Assert.InRange(car.Body!.Velocity.Length(), 0, 3);
        Assert.Empty(game.Problems);

        int Place(string name, float ahead) => cars.SpawnSmartCar(name, ["NPC/UrbanMan1"], road.Place + Vector3.Transform(new(0, 0.1f, ahead), along), along, -1);
    }

    /// <summary>He stands the wrong way round after a jam, and the other one is beside him.</summary>
    [Fact]
    public void Whoever_turns_into_his_lane_lets_the_other_one_in_it_pass()
    {
        var (traffic, cars, watch) = ((TrafficManager)game.Ask<ITrafficManager>(), (SmartCarManager)game.Ask<ISmartCarManager>(), new StreetWatch(game));
        var line = new Vector3(-771.8f, 0, -564.5f);
        game.World.Scenes.FindAll<StreetIntersectionManager>().Single().IsEnabled = false;
        traffic.maxMovingCarCount = 0;
        player.TeleportPlayer(TownGrowth.Ground.FreeNear(line.X, line.Z, 1)!.Value + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        game.ClearGround(line, 60);
        Assert.True(traffic.TryGetNearestRoadPoint(line, out var point));
        // Two taxis about 2 m apart, facing opposite ways and both bound for the same road point.
        // The next line makes the turning one stand with the right of way while the other rolls at
        // 1.8 m a second, which is the moment the test is about.
        var (passes, turns) = (Drive(new(-771.98f, 0.1f, -564.46f), new(0.93f, 0, -0.37f)), Drive(new(-771.11f, 0.1f, -562.66f), new(-0.92f, 0, 0.38f)));
        (turns.NextNode, turns.AfterNext, turns.HasRightOfWay, turns.Joins, turns.Velocity, passes.Velocity) = (point, passes.NextNode, true, false, 0, 1.8f);
        // Looked at in every frame for four seconds, as a touch in between would not show in the
        // places at the end.
        for (var left = 4f; left > 0; left -= Clock.Step)
        {
            game.Frame();
            watch.Look();
        }
        Assert.Equal(0, watch.Touched);
        Assert.Empty(game.Problems);

        TrafficCar Drive(Vector3 place, Vector3 ahead)
        {
            var id = cars.SpawnSmartCar("Vehicle/Car/Taxi", ["NPC/UrbanMan1"], place, Maths.LookRotation(ahead), -1);
            var status = cars.RemoveVehicleControl(id)!;
            status.RoadPointForReturnToTraffic = point;
            traffic.AddVehicleControl(status);
            return traffic.Cars.Find(car => car.Id == id)!;
        }
    }

    /// <summary>Otherwise the car's driver would wait for ever.</summary>
    [Fact]
    public void What_lies_on_a_car_has_not_run_into_it()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        TrafficCar? car = null;
        // Only a car that is driving in the ordinary state will do, since the test ends when it
        // has returned to that state.
        game.Until(() => (car = traffic.Cars.Find(static one => one is { CurrentState: TrafficCar.State.Simple, Parking: false, Info.Kindred: Kindred.None })) is not null, within: 60, "Somebody who drives");
        // Somebody has run into it.
        traffic.ConvertCarTo(TrafficCar.State.Physics, car!);
        (car!.BumpWaitingTime, car.Body!.Velocity) = (0, default);
        // The car's waiting time and speed have just been set to zero, so from here on only the
        // trunk could keep it from driving off. It starts 0.1 m above the roof and weighs three
        // tenths of the car: 450 kg on one of 1500.
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Trunk", trunk =>
        {
            (trunk.Layer, trunk.Transform.Position, trunk.Transform.Rotation) = (GameLayers.Props, car.Transform.ToWorld(new(0, car.Info.VehicleDimensions.Y + 0.1f, 0)), car.Transform.Rotation);
            trunk.Add(new BoxCollider { Size = new(1, 0.2f, 1) });
            trunk.Add(new Body { Mass = car.Info.Mass * 0.3f });
        });
        game.Until(() => car.CurrentState == TrafficCar.State.Simple, within: 10, "Getting over it");
        Assert.Empty(game.Problems);
    }

    /// <summary>A car must not be pushed across the whole bridge.</summary>
    [Fact]
    public void Whoever_is_pushed_along_drives_off()
    {
        var (traffic, cars) = ((TrafficManager)game.Ask<ITrafficManager>(), (SmartCarManager)game.Ask<ISmartCarManager>());
        var home = player.GetPlayerPosition();
        game.ClearGround(home, 9);
        // The empty list leaves the van without a driver, and it stands 1.9 m beside him, so that
        // F gets him into it.
        cars.SpawnSmartCar("Vehicle/Car/Van", [], home + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, -1);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 9, "Getting in");
        var gap = 0f;
        // One may be pushed off the road in a bend, or have a queue before him.
        for (var tries = 0; tries < 4 && gap < 12; tries++)
        {
            TrafficCar? car = null;
            // Neither of its next two road points is a crossing, so that it has some way to go
            // before it could turn off. The limits on mass leave out very light and very heavy
            // vehicles.
            game.Until(() => (car = traffic.Cars.Find(static one => one is { Velocity: > 6, NextNode.IsCrossing: false, AfterNext.IsCrossing: false, Info.Mass: > 800 and < 2500 })) is not null, within: 60, "A car at speed");
            // The van he sits in is moved through the root of the player's own object. The
            // direction is kept from this moment and does not follow a bend.
            var (id, ahead, ram) = (car!.Id, car.Transform.Forward, player.GetPlayerTransform().Object.Root.Transform);
            ram.Place(car.Transform.Position - ahead * 6, car.Transform.Rotation);
            for (var left = 12f; left > 0 && gap < 12; left -= Clock.Step)
            {
                // Set anew in each frame, so that the collision cannot slow the van: it keeps
                // pushing at 9 m a second.
                ram.Object.Need<Body>().Velocity = ahead * 9;
                // The car may pass from the traffic to the other manager when it is hit, so both
                // are asked below. If neither knows it, this try is over and another car is looked
                // for.
                game.Frame();
                // One that crashes is soon a wreck.
                if (!traffic.GetVehiclePositionAndRotation(id, out var place, out _) && !cars.GetVehiclePositionAndRotation(id, out place, out _)) break;
                // From centre to centre: 6 m at the start, so at 12 m the car has really pulled
                // away from a van that never lets up.
                gap = Vector3.Distance(place, ram.Position);
            }
        }
        Assert.True(gap >= 12, $"After twelve seconds it is {gap:0.0} m from the bumper.");
    }

    /// <summary>
    /// The same must hold for something light and for something about as heavy as a small car.
    /// </summary>
    [Theory]
    [InlineData(20)]
    [InlineData(900)]
    public void Whatever_a_car_hits_throws_it_off_its_way(float mass)
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        // A car may turn off or stop before it gets there. A motorbike falls over anything.
        for (var tries = 0; tries < 8; tries++)
        {
            TrafficCar? car = null;
            game.Until(() => (car = traffic.Cars.Find(static one => one is { Velocity: > 6, NextNode.IsCrossing: false, AfterNext.IsCrossing: false, Info.Mass: > 800 and < 2500 })) is not null, within: 30, "A car at speed");
            // Right in its way, 3.5 m before the car's centre and half a metre up.
            var from = car!.Transform.Position + car.Transform.Forward * 3.5f + Vector3.UnitY * 0.5f;
            var thing = game.World.Scenes.Find(SceneNames.Mission)!.Add("Thing", o =>
            {
                o.Layer = GameLayers.Props;
                o.Add(new BoxCollider { Size = new(0.6f) });
                o.Add(new Body { Mass = mass });
            });
            thing.Transform.Position = from;
            // isLed stays true only while the car keeps to the ordinary state and to the traffic
            // in every frame. comesAtHim keeps the highest speed at which the thing moved against
            // the car's first direction.
            var (isLed, comesAtHim, ahead) = (true, 0f, car.Transform.Forward);
            for (var left = 3f; left > 0; left -= Clock.Step)
            {
                game.Frame();
                comesAtHim = MathF.Max(comesAtHim, -Vector3.Dot(thing.Need<Body>().Velocity, ahead));
                isLed &= car.CurrentState == TrafficCar.State.Simple && traffic.IsContainsParentId(car.Id);
            }
            // The car never left its way and the thing has moved less than 0.3 m over the ground:
            // it was not hit, so the next car gets a turn. If the thing was moved, the car must
            // have been thrown off its way.
            if (isLed && ((thing.Transform.Position - from) with { Y = 0 }).Length() < 0.3f) continue;
            Assert.False(isLed);
            // What was hit may come back at the car at no more than 2 m a second.
            Assert.InRange(comesAtHim, 0, 2);
            return;
        }
        // Reached only when all eight cars missed the thing.
        Assert.Fail("Nobody ever hit it.");
    }
}
