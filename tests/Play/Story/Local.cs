namespace Ostrel.Zelkor.Play;

/// <summary>Plays quests with keys and mouse, as well as somebody who has lived here for a while.</summary>
internal sealed class Local
{
    private const float Reach = 1.3f, Range = 28;

    /// <summary>Metres up to which he sees a car that he looks for.</summary>
    private const float Sight = 300;

    /// <summary>Metres from the place where the police look for him at which he stops to hide.</summary>
    private const float Beyond = 200;

    /// <summary>Seconds of flight after which he tries it another way.</summary>
    private const float InVain = 90;

    private readonly Game game;
    private readonly IPlayerManager player;
    private readonly ICurrentActorProcessor actors;
    private readonly INPCManager npcs;
    private readonly IInventoryManager inventory;
    private readonly IPoliceManager police;
    private readonly QuestManager quests;
    private readonly Hands hands;
    private readonly Walker feet;
    private readonly Driver wheel;
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private int reads;
    private bool isTied;

    /// <summary>Where the duel began: nobody may go far from there.</summary>
    private Vector3? ring;
    private float began, health, healed, bought, still, met, hunted, huntedSince, turnedAt;
    private bool turnsLeft;

    /// <summary>His opponent, since when he fights him, and where he aims as a newcomer.</summary>
    private int? opponent;
    private Vector3 sight;

    public Local(Game game)
    {
        this.game = game;
        (player, actors, npcs) = (game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>(), game.Ask<INPCManager>());
        (inventory, police) = (game.Ask<IInventoryManager>(), game.Ask<IPoliceManager>());
        quests = (QuestManager)game.Ask<IQuestManager>();
        hands = new(game);
        (feet, wheel) = (new(game, hands), new(game, hands));
    }

    /// <summary>Every task that he met, in order, and the second of each.</summary>
    public List<string> Done { get; } = [];

    /// <summary>How fast he drives where nothing forces him, in metres a second.</summary>
    public float Pace { get; set; } = 27;

    /// <summary>Seconds of a race at which he runs into something, and stands there for a moment.</summary>
    public float[] Crashes { get; set; } = [];

    /// <summary>Whether he is new here. In a gunfight a newcomer stands in the open, is slow to find his next opponent, and aims fairly.</summary>
    public bool IsNew { get; set; }

    /// <summary>The last race, second by second: who had how far to go, in metres.</summary>
    public List<(string Name, float Left)[]> Race { get; } = [];

    /// <summary>Plays until the quest has ended, with a picture of each task if anyone wants to see them. True if he has won.</summary>
    public bool Play(string quest, float minutes)
    {
        Done.Clear();
        Race.Clear();
        // A player who has just died wakes up first.
        game.Until(player.IsAlive, within: 30, "Coming back");
        if (player.IsPlayerCarDrive())
        {
            while (!wheel.Stop()) game.Frame();
            GetOut();
        }
        quests.PlayNow(quest);
        return PlayOn(quest, minutes);
    }

    /// <summary>The same with one that has begun.</summary>
    public bool PlayOn(string quest, float minutes)
    {
        // A player who has won once may lose the next time.
        var (running, times) = (quests.CurrentQuest, quests.CurrentQuest?.RepeatCount);
        var start = Time.Now;
        IQuestTask? shown = null;
        game.Film(quest.Replace('/', '-'), every: 13);
        while (Time.Now - start < minutes * 60)
        {
            if (Read()) continue;
            if (quests.CurrentQuest?.CurrentTask is not { } task) break;
            if (task != shown)
            {
                (shown, began) = (task, Time.Now);
                Done.Add($"{task.GetType().Name}@{Time.Now - start:0}");
                hands.LetGo();
                game.Run(0.3f); // to see what it is about
                game.Show($"{quest.Replace('/', '-')} {Done.Count:00} {task.GetType().Name}");
                continue;
            }
            // A limp body gets up soonest without any keys.
            if (actors.GetCurrentActor() is IRagdollPlayerActor) hands.LetGo();
            else if (!Provide() && !ComeAshore()) Do(task);
            game.Frame();
        }
        hands.LetGo();
        game.StopFilm();
        var isOver = !quests.HasQuest();
        Done.Add($"{(isOver ? "over" : "stuck")}@{Time.Now - start:0}, {player.GetPlayerHP():0} HP, at {player.GetPlayerPosition():0}");
        quests.FailCurrentQuest();
        while (Read()) { }
        return isOver && quests.IsQuestFinished(quest) && (running is not { IsRepeatable: true, IsStarable: false } || running.RepeatCount > times);
    }

    /// <summary>Uses medicine in time, and buys cartridges.</summary>
    private bool Provide()
    {
        if (inventory.GetCurrentWeaponInfo() is RangeWeaponInfo && inventory.GetLoadedAmmo() + inventory.GetTotalAmmo() == 0 && Time.Now - bought > 2)
        {
            bought = Time.Now;
            hands.Tap(Keys.N);
            return true;
        }
        if (IsNew || player.GetPlayerHP() is <= 0 or > 45 || Time.Now - healed < 3 || player.IsPlayerCarDrive() || game.Ask<IStorageManager>().GetItemCount("Item/SmallMedkit") == 0) return false;
        healed = Time.Now;
        hands.Tap(Keys.Digit5);
        return true;
    }

    /// <summary>Swims to the nearest stairs if he has fallen into the harbour.</summary>
    private bool ComeAshore()
    {
        if (actors.GetCurrentActor() is not ISwimmingPlayerActor || quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask) return false;
        var stairs = TownGrowth.Town.Spawns.Where(static spawn => spawn.Kind == "ladder").MinBy(spawn => Near(spawn.Place));
        hands.Press(Keys.W, MathF.Abs(hands.Turn(stairs.Place)) < 60);
        if (Near(stairs.Place) < 1.7f) hands.Tap(Keys.Space);
        return true;
    }

    /// <summary>Listens to everybody and gets into the quest's car, until this is what he has to do.</summary>
    public void ReachByCar<T>(string what) where T : AbstractTask => game.Until(() =>
    {
        while (Read()) { }
        if (quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask) GetIn(static (quests, id) => quests.IsIDQuestVehicle(id));
        return quests.CurrentQuest?.CurrentTask is T;
    }, within: 40, what);

    /// <summary>Gets into the quest's car, for the first time or again.</summary>
    public void ReachWheel() => game.Until(() =>
    {
        while (Read()) { }
        if (quests.GetPlaceToGetIn() is not null) GetIn(static (quests, id) => quests.IsIDQuestVehicle(id));
        return player.IsPlayerCarDrive();
    }, within: 40, "The wheel");

    /// <summary>Reads everything that has to be read, and takes pictures of it.</summary>
    public bool Read()
    {
        if (Time.Scale > 0)
        {
            reads = 0;
            return false;
        }
        hands.LetGo();
        if (actors.GetCurrentActor() is IAtmHackingActor)
        {
            Hack();
            return true;
        }
        if (game.World.Scenes.Find<SlotMachineView>()?.IsActive() == true)
        {
            game.Tap(Keys.Space);
            game.Run(4);
            game.Show("casino");
            while (game.World.Scenes.Find<MenuToolbarView>()?.IsActive() == true && ++reads < 30)
            {
                game.Tap(Keys.Escape);
                game.Run(0.5f);
            }
            return true;
        }
        // If a video saves him, he first watches it to its end.
        Assert.True(++reads < 40, $"Nothing goes on after {string.Join(' ', Done)}: {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}");
        game.Run(0.7f);
        game.Show($"{quests.CurrentQuest?.GetQuestId().Replace('/', '-') ?? "After"} {Done.Count:00} read {Time.UnscaledNow:0000}");
        if (quests.CurrentQuest?.CurrentTask is FlyToTask && actors.GetCurrentActor()?.IsOnGround() == false)
        {
            game.Tap(Keys.Space);
            return true;
        }
        // What he cannot pay for he gives back.
        game.Tap(reads < 10 ? Keys.Enter : Keys.Escape);
        return true;
    }

    private void Do(IQuestTask task)
    {
        switch (task)
        {
            case GetOutToPointTask way:
                if (Near(way.Transform.Position) > way.radiusPointDetect - 2) Go(way.Transform.Position);
                else if (wheel.Stop()) GetOut();
                break;
            case MoveToTask { onlyAsPedestrian: true } way when player.IsPlayerCarDrive() && Near(way.Transform.Position) < 12:
                if (wheel.Stop()) GetOut();
                break;
            case MiniGameTask when actors.GetCurrentActor() is ITreadmillActor:
                hands.Tap(Keys.W, 0.08f);
                break;
            case MiniGameTask way when Near(way.Transform.Position) < 1:
                hands.Tap(Keys.E);
                game.Run(0.5f);
                break;
            case WaitAttachAerostatCar:
                if (FindQuestCar() is { } car) Shoot(car + Vector3.UnitY);
                break;
            case BringAerostatCarTo way:
                Tow(way);
                break;
            case FlyToTask when actors.GetCurrentActor() is not IParachutePlayerActor && player.GetPlayerPosition().Y > 12 && player.GetPlayerVelocity().Y > -4:
                hands.LetGo(); // Somebody will tell him what to do now.
                break;
            case FlyToTask flight when actors.GetCurrentActor() is IParachutePlayerActor or IFreeFallPlayerActor || player.GetPlayerPosition().Y > 12:
                Fall(flight.Next(player.GetPlayerPosition()));
                break;
            case FlyToTask flight when Near(flight.pad.Position) < 45:
                // He runs straight onto the pad, because the usual way leads round it.
                hands.Press(Keys.W, MathF.Abs(hands.Turn(flight.pad.Position)) < 40);
                break;
            case KickDownTask door when Near(door.Transform.Position) < 2.5f:
                Kick();
                break;
            case GoalTask way:
                // With a load that can break he drives more slowly.
                wheel.Fastest = way is DrivenGoalTask ? 18 : 20;
                Go(way.Transform.Position);
                break;
            case GuidedShopTask:
                GoShopping();
                break;
            case CustomScenarioTask when FindFoe(60) is { } next && npcs.GetTargetTransform(next)!.Position is var at:
                hands.Press(Keys.W, false);
                if (Near(at) > Reach) feet.GoTo(at, Reach);
                else if (MathF.Abs(hands.Turn(at)) < 20) Kick();
                break;
            case GetIntoCarTask search:
                Search(search.Wanted);
                break;
            case NpcWaveGeneratorTask when Time.Now - began > 90:
                hands.LetGo(); // he lets the enemies beat him
                break;
            case NpcWaveGeneratorTask waves when GetMiddle(waves.spawnPoints) is var desk && Near(desk) > 30:
                feet.GoTo(desk); // a player who leaves this place has lost
                break;
            case GetIntoSpawnedCarTask:
                GetIn(static (quests, id) => quests.IsIDQuestVehicle(id));
                break;
            case ReloadTask:
                hands.Tap(Keys.R);
                break;
            case KillQuestNPCTask { Robots: [_, ..] robots } when FindFoe(60) is null:
                var robot = game.Ask<ITransformerManager>();
                foreach (var id in robots)
                    if (robot.TryGetPositionObjectById(id, out var there))
                    {
                        Shoot(there + Vector3.UnitY);
                        break;
                    }
                break;
            case KillBossTask:
                Duel();
                break;
            case KillQuestNPCTask or KillNPCFactionTask or CollectItemTask or NpcWaveGeneratorTask:
                Fight();
                break;
            case PickingPointsOnParachute letters:
                hands.Press(Keys.W, actors.GetCurrentActor() is IParachutePlayerActor);
                Fall((letters.itemsPositions.Where(letter => letter.Object.IsActive && letter.Position.Y < player.GetPlayerPosition().Y).MaxBy(static letter => letter.Position.Y) ?? letters.finishPoint).Position);
                break;
            case RaceTask race:
                if (Time.Now - began > Race.Count) Race.Add([.. race.Rests]);
                // In a race he does not stop for cars that are parked beside the road.
                (wheel.Fastest, wheel.GivesWay) = (Pace, false);
                wheel.Way.Clear();
                wheel.Way.AddRange(race.Ahead.Select(static point => point.Position));
                if (Array.Exists(Crashes, at => Time.Now - began - at is > 0 and < 5)) wheel.Stop();
                // Before the start there is no way out of the row.
                else if (race.Rests.Any(static one => one.Name == "Player")) wheel.Steer();
                break;
            case SpyingCarTask spying:
                Follow(spying);
                break;
            case DestroyMoveCarTask hunt:
                Hunt(hunt);
                break;
            case AvoidingChaseCarTask chase:
                wheel.GivesWay = false;
                Flee((quests, id) => quests.IsIDQuestVehicle(id) && id != chase.CarId);
                break;
            case ShakeOffPoliceTask:
                // He bribes the police with a video.
                if (game.World.Scenes.Find<CommonGameView>()!.bribeButton.Object.IsActive) hands.Tap(Keys.V);
                else Hide();
                break;
            default:
                hands.LetGo();
                break;
        }
    }

    private void Kick()
    {
        Dictionary<AbilityInfo, int> slots = [];
        game.Ask<ISlotsManager>().GetAllEqippedAbilities(slots);
        hands.Tap(Keys.Digit1 + slots.First(static slot => slot.Key.GetName() == AbilityNames.KickAbility).Value);
        game.Run(2);
    }

    /// <summary>Does what the signs say: the kick is free today.</summary>
    private void GoShopping()
    {
        game.Tap(Keys.I);
        for (var turns = 0; turns < 20 && game.World.Scenes.Find<ShopView>()!.itemInfoPanel.Info.Name != AbilityNames.KickAbility; turns++) game.Tap(Keys.E);
        foreach (var key in (ReadOnlySpan<Keys>)[Keys.Enter, Keys.Enter, Keys.Escape, Keys.P])
        {
            game.Run(0.5f);
            game.Show($"shop {key}");
            game.Tap(key);
        }
        game.Run(1);
    }

    /// <summary>Takes up the handle and carries it along the line.</summary>
    private void Hack()
    {
        var (view, mouse) = (game.World.Scenes.Find<ATMHackingView>()!, game.World.Part<Input>());
        var track = view.Track;
        mouse.MoveMouse(ToPixel(track[0]));
        game.Frame();
        mouse.Press(Keys.MouseLeft);
        game.Run(0.1f);
        for (var i = 1; i < track.Length; i++)
            for (var way = 0f; way <= Vector2.Distance(track[i - 1], track[i]) && actors.GetCurrentActor() is IAtmHackingActor; way += 8)
            {
                mouse.MoveMouse(ToPixel(Vector2.Lerp(track[i - 1], track[i], way / Vector2.Distance(track[i - 1], track[i]))));
                game.Frame();
            }
        mouse.MoveMouse(ToPixel(track[^1]));
        game.Frame();
        mouse.Release(Keys.MouseLeft);
        game.Run(0.5f);

        Vector2 ToPixel(Vector2 point) => view.schemeContainer.ToPixel(new(point.X, view.schemeContainer.Size.Y - point.Y));
    }

    /// <summary>Ties the balloon to himself and walks off with it.</summary>
    private void Tow(BringAerostatCarTo way)
    {
        if (FindQuestCar() is not { } car) return;
        if (!isTied || Vector3.Distance(car, player.GetPlayerPosition()) > 30)
        {
            // Right below it he could not look up so far.
            if (Near(car) > 20) feet.GoTo(car with { Y = player.GetPlayerPosition().Y }, 18);
            else if (Near(car) < 12) feet.GoTo(way.Transform.Position, way.radiusPointDetect / 2);
            else
            {
                hands.LetGo();
                if (hands.Aim(car + Vector3.UnitY * 0.6f) >= 2) return;
                hands.Tap(Keys.B);
                isTied = true;
            }
            return;
        }
        // He has arrived, but the task is not over, so the rope must have missed.
        if (feet.GoTo(way.Transform.Position, way.radiusPointDetect / 2)) isTied = false;
    }

    private Vector3? FindQuestCar()
    {
        List<int> ids = [];
        foreach (var cars in (IVehicleManager[])[game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>()])
        {
            cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 200, ids);
            foreach (var id in ids)
                if (quests.IsIDQuestVehicle(id) && cars.GetVehiclePositionAndRotation(id, out var place, out _)) return place;
        }
        return null;
    }

    /// <summary>Follows on the same way, and never too near.</summary>
    private void Follow(SpyingCarTask spying)
    {
        if (spying.Car is not { } car) return;
        if (wheel.Way.Count < 2) wheel.Way.AddRange(spying.wayPoints.Select(static point => point.Position));
        const float wish = 45;
        wheel.Fastest = Maths.Clamp(10 + (Vector3.Distance(car, player.GetPlayerPosition()) - wish) * 0.5f, 0, 22);
        wheel.Steer();
    }

    /// <summary>Hunts the van with all means.</summary>
    private void Hunt(DestroyMoveCarTask hunt)
    {
        if (hunt.Car is not { } car) return;
        (wheel.Fastest, wheel.GivesWay) = (30, false);
        // The gun is quicker than the bumper.
        if (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo) hands.Tap(Keys.X);
        hands.Press(Keys.MouseLeft, Near(car) < 30 && hands.Aim(car + Vector3.UnitY) < 4);
        var end = hunt.wayPoints[^1].Position;
        if (Near(car) < 12) wheel.Ram(car);
        else if (Near(end) < Vector3.Distance(car, end) - 20) wheel.Stop(); // the van comes to him
        else
        {
            // The same way as it, from where he is.
            if (wheel.Way.Count < 2) wheel.Way.AddRange(hunt.wayPoints.Select(static point => point.Position).SkipWhile(point => point != hunt.wayPoints.MinBy(one => Near(one.Position))!.Position).Skip(1));
            wheel.Steer();
        }
    }

    /// <summary>Gets into a car and flees to the other end of the town.</summary>
    private void Flee(Func<QuestManager, int, bool> fits, float pace = 30)
    {
        if (!player.IsPlayerCarDrive())
        {
            GetIn(fits);
            return;
        }
        wheel.Fastest = pace;
        if (wheel.Way.Count < 2) wheel.GoTo(player.GetPlayerPosition().X < 0 ? new(700, 0, 0) : new(-700, 0, 0));
        wheel.Steer();
    }

    /// <summary>Flees by car. When he has lost the police, he waits well away from the streets through which more of them come.</summary>
    private void Hide()
    {
        var isLost = !police.PlayerInSearchRadius();
        if (Time.Now - hunted > 5) huntedSince = Time.Now;
        hunted = Time.Now;
        if (actors.GetCurrentActor() is IPlayerActorWithVehicle car && car.GetVehicleHP() < car.GetVehicleMaxHP() * VehicleStatus.Aflame)
        {
            if (wheel.Stop()) GetOut();
        }
        else if (isLost && player.IsPlayerCarDrive() && Near(police.SearchCriminalPosition()) > Beyond) wheel.Stop();
        else if (player.IsPlayerCarDrive() && Time.Now - huntedSince > InVain) TurnCorners();
        else Flee(static (_, _) => true, pace: 22);
    }

    /// <summary>Turns at corners, because on long straight roads the police stay behind him.</summary>
    private void TurnCorners()
    {
        wheel.Fastest = 22;
        if (wheel.Way.Count < 2 || Time.Now - turnedAt > 12)
        {
            (turnedAt, turnsLeft) = (Time.Now, !turnsLeft);
            wheel.GoTo(player.GetPlayerPosition() + Vector3.Transform(new(turnsLeft ? -130 : 130, 0, 60), player.GetPlayerTransform().Rotation));
        }
        wheel.Steer();
    }

    private static Vector3 GetMiddle(Transform[] places) => places.Aggregate(Vector3.Zero, static (sum, place) => sum + place.Position) / places.Length;

    internal float Near(Vector3 place) => ((place - player.GetPlayerPosition()) with { Y = 0 }).Length();

    /// <summary>Goes to a place by car, or on foot.</summary>
    internal void Go(Vector3 place)
    {
        if (player.IsPlayerCarDrive())
        {
            wheel.GoTo(place);
            wheel.Steer();
        }
        else if (player.GetPlayerHP() < 80 && FindFoe(9) is { } near) Beat(near);
        else feet.GoTo(place);
    }

    /// <summary>True when he stands.</summary>
    internal bool Brake() => wheel.Stop();

    internal void GetOut()
    {
        hands.Tap(Keys.F);
        game.Run(2.5f);
    }

    /// <summary>Gets into the nearest suitable car, by the driver's door.</summary>
    internal void GetIn(Func<QuestManager, int, bool> fits)
    {
        if (actors.GetCurrentActor() is IGoToCarPlayerActor)
        {
            hands.LetGo();
            return;
        }
        if (player.IsPlayerCarDrive())
        {
            if (wheel.Stop()) GetOut();
            return;
        }
        if (player.GetPlayerHP() < 70 && FindFoe(4) is { } near)
        {
            Beat(near);
            return;
        }
        var here = player.GetPlayerPosition();
        (Vector3 Place, Quaternion Rotation)? best = null;
        foreach (var cars in (IVehicleManager[])[game.Ask<ISmartCarManager>(), game.Ask<ISpecialVehicleManager>(), game.Ask<ITrafficManager>()])
        {
            List<int> ids = [];
            cars.GetIDsInSphereNonAlloc(here, Sight, ids);
            foreach (var id in ids)
                if (fits(quests, id) && !(cars.GetVehicleStatus(id)?.HealthShare < VehicleStatus.Aflame) && cars.GetVehiclePositionAndRotation(id, out var place, out var rotation)
                    && (best is not { } found || Vector3.Distance(place, here) < Vector3.Distance(found.Place, here))) best = (place, rotation);
        }
        if (best is { } boat && actors.GetCurrentActor() is ISwimmingPlayerActor)
        {
            hands.Press(Keys.W, MathF.Abs(hands.Turn(boat.Place)) < 60);
            if (Near(boat.Place) > 3.2f) return;
            hands.Tap(Keys.F);
            game.Run(1);
            return;
        }
        // Large ones are entered from further away, when he comes no nearer.
        still = player.GetPlayerVelocity().Length() < 0.5f ? still + Clock.Step : 0;
        if (best is not { } car || !feet.GoTo(car.Place + Vector3.Transform(GetWayRound(Vector3.Transform(here - car.Place, Quaternion.Inverse(car.Rotation))), car.Rotation), 0.8f) && !(Near(car.Place) < 4 && still > 1)) return;
        still = 0;
        hands.Tap(Keys.F);
        game.Run(1);
    }

    /// <summary>The way to the driver's door, in the car's own space. If the car is in between, it leads round the nearer end first.</summary>
    private static Vector3 GetWayRound(Vector3 here)
    {
        const float end = 3.8f;
        var nearer = here.Z < 0 ? -end : end;
        return here.X < -1 || here.Length() > 8 ? new(-1.9f, 0, 0.3f) : here.X > 1 && MathF.Abs(here.Z) < end - 0.8f ? new(here.X, 0, nearer) : new(-2.2f, 0, nearer);
    }

    /// <summary>Fights the nearest enemy, and picks up the things that they drop.</summary>
    private void Fight()
    {
        var here = player.GetPlayerPosition();
        if (FindFoe(7) is { } near) Beat(near);
        else if (game.World.Scenes.FindAll<PickupObject>().Where(static thing => thing.Object.Name.Contains("Quest")).MinBy(thing => Vector3.Distance(here, thing.Transform.Position)) is { } thing)
        {
            hands.Press(Keys.MouseLeft, false);
            feet.GoTo(thing.Transform.Position, 0.1f);
        }
        else if (FindFoe(300) is { } far) Beat(far);
        else hands.LetGo();
    }

    /// <summary>Looks for the nearest marked car. He takes the metro if it is far.</summary>
    private void Search(string model)
    {
        var here = player.GetPlayerPosition();
        IVehicleManager[] owners = [game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>()];
        List<Vector3> cars = [];
        foreach (var owner in owners)
        {
            owner.GetVehiclesPositionByName(model, out var places);
            cars.AddRange(places);
        }
        var car = cars.Count > 0 ? cars.MinBy(car => Vector3.Distance(car, here)) : game.World.Random.Pick(TownGrowth.Town.Networks.Foot).Place;
        if (cars.Count == 0 || Vector3.Distance(car, here) > Sight)
        {
            var streets = TownGrowth.Town.Networks;
            player.TeleportPlayer(streets.Foot[streets.NearestFoot(car)].Place, Quaternion.Identity, isForceTeleport: true);
            game.Run(4);
            return;
        }
        GetIn((_, id) => owners.Any(owner => owner.GetVehiclePositionAndRotation(id, out var place, out Quaternion _) && Vector3.Distance(place, car) < 1));
    }

    /// <summary>Fights a boss from a distance at which he sees its attacks in time.</summary>
    private void Duel()
    {
        var bosses = game.Ask<IBossManager>();
        people.Clear();
        bosses.GetPresenters(people);
        if (people.Count == 0) return;
        var at = bosses.GetTargetTransform(people.First().Key)!.Position + Vector3.UnitY * 2;
        if (inventory.GetCurrentWeaponInfo() is not RangeWeaponInfo)
        {
            hands.Tap(Keys.X);
            return;
        }
        ring ??= at;
        var from = game.Ask<ICameraManager>().GetShootRay().Item1;
        if (Near(at) > 6 && Physics.Line(from, at, out var wall, new QueryFilter(GameLayers.City | GameLayers.Vehicles)) && Vector3.Distance(wall.Point, at) > 3)
        {
            hands.Press(Keys.MouseLeft, false);
            feet.GoTo(at, 5);
            return;
        }
        var back = Maths.Normalise((player.GetPlayerPosition() - at) with { Y = 0 });
        var (right, isLeft) = (new Vector3(-back.Z, 0, back.X), Time.Now % 3 < 1.5f);
        hands.Press(Keys.LeftShift, false);
        hands.Press(Keys.S, Near(at) < 21 && HasGround(back) && Near(ring.Value) < 55);
        hands.Press(Keys.W, Near(at) > 27);
        hands.Press(Keys.A, isLeft && HasGround(-right));
        hands.Press(Keys.D, !isLeft && HasGround(right));
        hands.Press(Keys.MouseLeft, hands.Aim(at) < 4 && !inventory.WeaponIsReloading());
    }

    /// <summary>The nearest person who is marked by the quest or attacks him.</summary>
    private int? FindFoe(float within)
    {
        var here = player.GetPlayerPosition();
        people.Clear();
        npcs.GetPresenters(people);
        int? best = null;
        var isHurt = player.GetPlayerHP() < health - 3;
        health = MathF.Max(player.GetPlayerHP(), health - Clock.Step * 2);
        foreach (var id in people.Keys)
        {
            var isMarked = npcs.GetMapIconTypeForNPC(id) == MapIconType.QuestSpawnedEnemyNPC || IsLate(id);
            if (!npcs.IsNPCAlive(id) || !isMarked && !(isHurt && npcs.GetBestTargetForNPC(id).ID == player.GetPlayerID())) continue;
            var distance = Vector3.Distance(here, npcs.GetTargetTransform(id)!.Position) + (isMarked ? 0 : 3);
            if (distance < within) (best, within) = (id, distance);
        }
        return best;
    }

    private bool IsLate(int id) => npcs.GetModule<IFractionEntityContainer>()!.TryGetEntityFraction(id, out var fraction) && fraction == FractionType.Undead;

    internal void Beat(int foe)
    {
        if ((npcs.GetTargetTransform(foe) ?? game.Ask<IPedestrianManager>().GetTargetTransform(foe)) is not { } target) return;
        var at = target.Position + Vector3.UnitY;
        if (foe != opponent) (opponent, met) = (foe, Time.Now);
        if (inventory.CanChangeWeapon() && inventory.GetEquippedWeapons().OfType<RangeWeaponInfo>().MaxBy(static weapon => weapon.CurrencyPrice) is { } best && inventory.GetCurrentWeaponInfo() != best)
            hands.Tap(Keys.X);
        else if (inventory.GetCurrentWeaponInfo() is { WeaponType: WeaponType.Kinetic }) Hurl(at);
        else if (inventory.GetCurrentWeaponInfo() is RangeWeaponInfo) Shoot(at);
        else if (Near(at) > Reach)
        {
            hands.Press(Keys.MouseLeft, false);
            feet.GoTo(at, Reach);
        }
        else
        {
            hands.Press(Keys.W, false);
            hands.Press(Keys.LeftShift, false);
            hands.Press(Keys.MouseLeft, MathF.Abs(hands.Turn(at)) < 30);
        }
    }

    /// <summary>Lifts him above the heads of the others, and lets go.</summary>
    private void Hurl(Vector3 at)
    {
        foreach (var key in (ReadOnlySpan<Keys>)[Keys.W, Keys.S, Keys.A, Keys.D, Keys.LeftShift]) hands.Press(key, false);
        var (phase, here) = (Time.Now % 3, player.GetPlayerPosition());
        if (phase < 1.2f) hands.Press(Keys.MouseLeft, hands.Aim(at) < 4);
        else if (phase < 2.4f) hands.Aim(here + Maths.Normalise((at - here) with { Y = 0 }) * 10 + Vector3.UnitY * 5);
        else hands.Press(Keys.MouseLeft, false);
    }

    private void Shoot(Vector3 at)
    {
        var from = game.Ask<ICameraManager>().GetShootRay().Item1;
        if (Vector3.Distance(from, at) > Range || Near(at) > 3 && Physics.Line(from, at, out var hit) && Vector3.Distance(hit.Point, at) > 1.2f
            && ((hit.Root.Transform.Position - at) with { Y = 0 }).Length() > 1.2f && hit.Root != player.GetPlayerTransform().Object.Root)
        {
            hands.Press(Keys.MouseLeft, false);
            feet.GoTo(at, 2);
            return;
        }
        hands.Press(Keys.W, false);
        hands.Press(Keys.LeftShift, false);
        if (IsNew)
        {
            StandAndShoot(at);
            return;
        }
        // He backs away from enemies who come too near, and never stands still.
        var (isLeft, back) = (Time.Now % 1.6f < 0.8f, Maths.Normalise((player.GetPlayerPosition() - at) with { Y = 0 }));
        var right = new Vector3(-back.Z, 0, back.X);
        hands.Press(Keys.S, Near(at) < 6 && HasGround(back));
        hands.Press(Keys.A, isLeft && HasGround(-right));
        hands.Press(Keys.D, !isLeft && HasGround(right));
        hands.Press(Keys.MouseLeft, hands.Aim(at) < 3 && !inventory.WeaponIsReloading());
    }

    /// <summary>Shoots as a newcomer does: he aims badly and steps aside only now and then.</summary>
    private void StandAndShoot(Vector3 at)
    {
        var aside = Maths.Normalise(Vector3.Cross(at - player.GetPlayerPosition(), Vector3.UnitY));
        sight = Time.Now - met < 0.5f ? at + aside * 4 : Maths.Lerp(sight, at + aside * (0.25f * MathF.Sin(Time.Now * 2.1f)) + Vector3.UnitY * (0.25f * MathF.Sin(Time.Now * 3.3f)), Clock.Step * 5);
        hands.Aim(sight);
        hands.Press(Keys.A, Time.Now % 6 < 1);
        hands.Press(Keys.D, Time.Now % 6 is > 3 and < 4);
        hands.Press(Keys.MouseLeft, Vector3.Distance(sight, at) < 1 && !inventory.WeaponIsReloading());
    }

    /// <summary>Whether there is ground in this direction, so that he does not step into the harbour.</summary>
    private bool HasGround(Vector3 way) => Navigation.Nearest(CityScene.Walker, player.GetPlayerPosition() + way * 2.5f, 0.7f, out _);

    /// <summary>Hangs from his parachute and pulls the lines.</summary>
    private void Fall(Vector3 goal)
    {
        if (actors.GetCurrentActor() is not IParachutePlayerActor)
        {
            hands.Tap(Keys.Space);
            return;
        }
        var off = Maths.SignedAngle(player.GetPlayerTransform().Forward with { Y = 0 }, (goal - player.GetPlayerPosition()) with { Y = 0 }, Vector3.UnitY);
        hands.Press(Keys.A, off < -6);
        hands.Press(Keys.D, off > 6);
    }
}
