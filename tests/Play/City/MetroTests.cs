namespace Ostrel.Zelkor.Play;

/// <summary>Down the stairs, to another station on the map, and up again there.</summary>
public sealed class MetroTests : CityPlay
{
    private readonly MetroStation[] stations;
    private readonly IMetroManager metro;
    private readonly Hands hands;

    public MetroTests() => (stations, metro, hands) = (game.World.Scenes.Find<MetroStationsHelper>()!.MetroStations, game.Ask<IMetroManager>(), new Hands(game));

    [Fact]
    public void A_ride_in_the_middle_of_a_quest_ends_beside_the_car_that_stands_at_the_exit()
    {
        var quests = game.Ask<IQuestManager>();
        quests.PlayNow("Main/1");
        for (var i = 0; i < 20; i++)
        {
            game.Run(0.3f);
            if (Time.Scale == 0) game.Tap(Keys.Enter);
        }
        Assert.True(quests.HasQuest());
        var (from, to) = (stations[0], stations[1]);
        var car = Park(to);
        Ride(from, to);
        Assert.True(quests.HasQuest(), "The quest is over.");
        Assert.True(game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(car, out var place, out _) && Vector3.Distance(place, to.ExitPoint.Position) < 1, $"The car went to {place}");
        Assert.Empty(game.Problems);
    }

    [Fact, Trait("Length", "Long")]
    public void From_each_station_to_each_other_and_back_to_the_same()
    {
        foreach (var from in stations)
            foreach (var to in stations) Ride(from, to);
        foreach (var to in stations) Park(to);
        for (var i = 0; i < stations.Length; i++) Ride(stations[i], stations[(i + 1) % stations.Length]);
        Assert.Empty(game.Problems);
    }

    /// <summary>At full speed, and slowly again and again.</summary>
    [Fact, Trait("Length", "Long")]
    public void No_car_gets_into_the_stairs()
    {
        var smart = game.Ask<ISmartCarManager>();
        foreach (var station in stations)
        {
            var (start, turn) = (station.Transform.ToWorld(new(0, 0.3f, 13)), station.Transform.Rotation * Maths.Euler(0, 180, 0));
            player.TeleportPlayer(start, turn, isForceTeleport: true);
            game.Run(2);
            game.Ask<ISectorManager>().UpdateActiveSectorsNow();
            game.ClearGround(start, 12);
            player.TeleportPlayer(start + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
            var car = smart.SpawnSmartCar("Vehicle/Car/Brisko", [], start, turn, -1);
            // He may still lie where he jumped out of the last car. The key works when he is up and it is offered.
            game.Until(() => game.World.Scenes.FindAll<InputButton>().Any(static button => button is { Type: InputType.Interact, CanPress: true }), within: 8, $"{station.Object.Name}: the offer to get in");
            game.Tap(Keys.F);
            game.Until(() => player.IsCarIDPlayer(car), within: 8, $"{station.Object.Name}: getting in");
            game.Run(2);
            for (var tries = 0; tries < 3; tries++)
            {
                game.Hold(Keys.W);
                game.Run(2.5f);
                game.LetGo(Keys.W);
                game.Hold(Keys.S);
                game.Run(1.2f);
                game.LetGo(Keys.S);
                Assert.False(metro.IsInMetro, station.Object.Name);
                // Somebody in the street may have run into him, and turned him past the station, which is 5.6 m wide.
                var at = station.Transform.ToLocal(player.GetPlayerPosition());
                Assert.True(player.IsCarIDPlayer(car) && (at.Z > 3 || MathF.Abs(at.X) > 3), $"{station.Object.Name}: {at}");
            }
            game.Tap(Keys.F);
            game.Until(() => !player.IsCarIDPlayer(car), within: 8, $"{station.Object.Name}: getting out");
            game.Run(2);
            ((IForcedRemove)game.Ask<ITrafficManager>()).ForcedRemoveObjectByID(car);
        }
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_car_that_was_thrown_into_the_stairs_is_gone_when_somebody_wants_down()
    {
        var station = stations[0];
        var car = Park(station);
        player.TeleportPlayer(station.Transform.ToWorld(new(0, 0.2f, 5)), station.Transform.Rotation * Maths.Euler(0, 180, 0), isForceTeleport: true);
        game.Until(() => !game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(car, out var place, out _) || Vector3.Distance(place, station.ExitPoint.Position) > 6, within: 5, "Clearing the stairs");
        Ride(station, stations[1]);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_comes_up_where_a_car_stands_is_not_thrown_into_the_air()
    {
        Park(stations[1], stations[1].AnimateToExitPoint);
        Ride(stations[0], stations[1]);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_dies_on_the_stairs_wakes_up_without_a_ride()
    {
        var station = stations[0];
        player.TeleportPlayer(station.Transform.ToWorld(new(0, 0.2f, 1.5f)), station.Transform.Rotation, isForceTeleport: true);
        game.Run(1);
        player.CallDie();
        foreach (var part in game.World.Scenes.FindAll<Body>())
            if (!part.IsKinematic && Vector3.Distance(part.Transform.Position, player.GetPlayerPosition()) < 2) part.Velocity = station.Transform.DirectionToWorld(new(0, 2.5f, -7));
        game.Until(() =>
        {
            Assert.False(metro.IsInMetro);
            return player.IsAlive();
        }, within: 20, "Waking up");
        Assert.Empty(game.Problems);
    }

    /// <summary>The films of the way down and up are the same at each station.</summary>
    [Fact]
    public void Nothing_stands_between_the_camera_and_the_stairs()
    {
        foreach (var station in stations)
        {
            player.TeleportPlayer(station.Transform.ToWorld(new(0, 0.2f, 5)), Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            foreach (var (_, from, to) in game.World.Scenes.FindAll<TimelineController>().SelectMany(static film => film.timeline))
            {
                var (eye, doors) = (station.Transform.ToWorld(from), station.Transform.ToWorld(to));
                Assert.False(Physics.Ray(eye, Vector3.Normalize(doors - eye), Vector3.Distance(eye, doors) - 0.5f, out var hit, GameLayers.City | GameLayers.Props),
                    $"{station.Object.Name}: {hit.Collider?.Object.Name} at {hit.Point}");
            }
        }
    }

    /// <summary>At full speed into whatever is there, for an hour in all or for ZELKOR_MINUTES.</summary>
    [Fact, Trait("Length", "Long")]
    public void After_wild_driving_around_a_station_one_gets_down_and_up()
    {
        var (random, minutes) = (new RandomSource(7), float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "60"));
        for (var i = 0; i < stations.Length; i++)
        {
            DriveWildly(stations[i], minutes * 60 / stations.Length, random);
            Ride(stations[i], stations[(i + 1) % stations.Length]);
            Ride(stations[(i + 1) % stations.Length], stations[i]);
        }
        Assert.Empty(game.Problems);
    }

    private void DriveWildly(MetroStation station, float seconds, RandomSource random)
    {
        var (smart, aim, stood, back) = (game.Ask<ISmartCarManager>(), station.Transform.Position, 0f, 0f);
        for (var left = seconds; left > 0; left -= Clock.Step)
        {
            if (IsHeldUp())
            {
                game.Frame();
                continue;
            }
            var place = player.GetPlayerPosition();
            if (game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor || Vector3.Distance(place, station.Transform.Position) > 70)
            {
                // The next car, wherever the last one is now.
                hands.LetGo();
                player.FreezeHp(true); // until the next ride by metro
                var (start, turn) = (station.Transform.ToWorld(new(random.Range(-6f, 6f), 0.3f, 14)), station.Transform.Rotation * Maths.Euler(0, 180, 0));
                if (game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor) game.Tap(Keys.F);
                game.Run(3);
                game.ClearGround(start, 7);
                player.TeleportPlayer(start + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
                smart.SpawnSmartCar(random.Next() < 0.5f ? "Vehicle/Car/Brisko" : "Vehicle/Car/Van", [], start, turn, -1);
                game.Run(0.5f);
                game.Tap(Keys.F);
                game.Run(3);
                left -= 7;
                continue;
            }
            if ((int)(left * 50) % 250 == 0) aim = random.Next() < 0.5f ? station.Transform.Position : station.Transform.ToWorld(new(random.Range(-25f, 25f), 0, random.Range(5f, 30f)));
            stood = player.GetPlayerVelocity().Length() < 0.5f ? stood + Clock.Step : 0;
            back = stood > 1 ? 1.5f : back - Clock.Step;
            var off = Maths.SignedAngle(player.GetPlayerTransform().Forward with { Y = 0 }, (aim - place) with { Y = 0 }, Vector3.UnitY) * (back > 0 ? -1 : 1);
            hands.Press(Keys.W, back <= 0);
            hands.Press(Keys.S, back > 0);
            hands.Press(Keys.A, off < -5);
            hands.Press(Keys.D, off > 5);
            game.Frame();
        }
        hands.LetGo();
        game.Ask<IPoliceManager>().ResetCriminalPoints(sendStatistics: false);
        game.Until(() =>
        {
            if (IsHeldUp()) return false;
            // He may still be on his way into the next car. The key takes him out only when he sits at the wheel.
            var actor = game.Ask<ICurrentActorProcessor>().GetCurrentActor();
            if (actor is ICarPlayerActor) game.Tap(Keys.F, 1);
            return actor is not (ICarPlayerActor or IGoToCarPlayerActor);
        }, within: 15, "Getting out");
        game.Run(4);
    }

    /// <summary>
    /// Whether he cannot drive on yet, because he has won something or was taken down to the metro. He presses the key that ends it. An explosion can
    /// throw his car over the wall of the stairs.
    /// </summary>
    private bool IsHeldUp()
    {
        if (Time.Scale == 0) hands.Tap(metro.IsInMetro ? Keys.B : Keys.Enter);
        return Time.Scale == 0 || metro.IsInMetro;
    }

    /// <summary>A car where people come up, or elsewhere before the station.</summary>
    private int Park(MetroStation station, Transform? place = null)
    {
        player.TeleportPlayer(station.Transform.ToWorld(new(0, 0.2f, 9)), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Ask<ISectorManager>().UpdateActiveSectorsNow(); // or nobody takes care of a car here yet
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko");
        var status = VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), (place ?? station.ExitPoint).Position, station.Transform.Rotation, default);
        game.Ask<ITrafficManager>().AddVehicleControl(status);
        game.Run(1);
        return status.VehicleID;
    }

    private void Ride(MetroStation from, MetroStation to)
    {
        var name = $"{from.Object.Name} to {to.Object.Name}";
        // He stands before the stairs, with his back to the street.
        player.TeleportPlayer(from.Transform.ToWorld(new(0, 0.2f, 1.5f)), from.Transform.Rotation * Maths.Euler(0, 180, 0), isForceTeleport: true);
        game.Run(0.5f);
        GoDown(from, name);
        hands.LetGo();
        game.Until(static () => Time.Scale == 0, within: 6, $"{name}: the map");
        game.Run(0.3f);
        Choose(from, to);
        game.Until(() => !metro.IsInMetro, within: 8, $"{name}: coming up");
        game.Run(1.5f);
        Assert.Equal((1, false), (Time.Scale, metro.IsInMetro));
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), to.AnimateToExitPoint.Position), 0, 1.5f);
        Assert.True(player.IsAlive(), name);
    }

    /// <summary>Whichever way he looks, some of the four keys lead there.</summary>
    private void GoDown(MetroStation from, string name)
    {
        game.Until(() =>
        {
            // What he has won on his wild drive may be shown only now that he stands.
            if (IsHeldUp()) return metro.IsInMetro;
            var ahead = game.Ask<ICameraManager>().GetGameCameraForward() with { Y = 0 };
            var off = Maths.SignedAngle(ahead, (from.AnimateToEnterPoint.Position - player.GetPlayerPosition()) with { Y = 0 }, Vector3.UnitY);
            hands.Press(Keys.W, MathF.Abs(off) < 67);
            hands.Press(Keys.S, MathF.Abs(off) > 113);
            hands.Press(Keys.D, off is > 23 and < 157);
            hands.Press(Keys.A, off is < -23 and > -157);
            return metro.IsInMetro;
        }, within: 12, $"{name}: going down");
    }

    /// <summary>Presses on the station's mark, and the key that goes there; the other key comes up where one went down.</summary>
    private void Choose(MetroStation from, MetroStation to)
    {
        if (from == to)
        {
            game.Tap(Keys.B);
            return;
        }
        var view = game.World.Scenes.FindAll<MapCanvas>().Single(static view => view.IsCanScroll);
        // He need not look for them: all stations stay on the page.
        game.Run(4);
        Assert.All(stations, station => Assert.True(view.ToView(station.Transform.Position) is { X: > 0.05f and < 0.95f, Y: > 0.05f and < 0.95f }, $"{from.Object.Name}: {station.Object.Name} is out of sight"));
        // He can mark where he will go from there, and change his mind.
        for (var marks = 1; marks >= 0; marks--)
        {
            game.Ask<IMapUIController>().OnMapClicked(view.ToView((from.Transform.Position + to.Transform.Position) / 2));
            game.Run(0.1f);
            Assert.Equal(marks, game.Ask<IMapManager>().Marks.Count(static mark => mark.Type == MapIconType.UserMark));
        }
        game.Ask<IMapUIController>().OnMapClicked(view.ToView(to.Transform.Position));
        Assert.Equal(to.Id, game.Ask<IMapManager>().GetHighlitedMarkID());
        game.Tap(Keys.Enter);
    }
}
