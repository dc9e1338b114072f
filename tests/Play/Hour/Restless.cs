namespace Ostrel.Zelkor.Play;

/// <summary>Somebody who cannot sit still: he does whatever the city offers, one thing after the other, with keys and mouse.</summary>
internal sealed class Restless
{
    private readonly Game game;
    private readonly RandomSource random;
    private readonly IPlayerManager player;
    private readonly ICurrentActorProcessor actors;
    private readonly INPCManager npcs;
    private readonly IPedestrianManager passersby;
    private readonly IPoliceManager police;
    private readonly QuestManager quests;
    private readonly IVehicleEntrance entrance;
    private readonly Hands hands;
    private readonly Local body;
    private readonly Walker feet;
    private readonly Driver wheel;
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private readonly (string Name, Action Do)[] ideas;
    private int next, swims;
    private float healed;

    public Restless(Game game, int seed)
    {
        (this.game, random) = (game, new(seed));
        (player, actors, npcs, passersby, police) = (game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>(), game.Ask<INPCManager>(), game.Ask<IPedestrianManager>(), game.Ask<IPoliceManager>());
        quests = (QuestManager)game.Ask<IQuestManager>();
        entrance = game.Ask<IVehicleEntrance>();
        hands = new(game);
        (body, feet, wheel) = (new(game), new(game, hands), new(game, hands));
        ideas =
        [
            ("stroll", Stroll), ("drive", Drive), ("brawl", Brawl), ("quest", TakeQuest), ("fly", Fly),
            ("flee", Flee), ("sail", () => Ride("LaunchShip", Keys.W, Keys.W)), ("jump", Jump), ("die", Die), ("screens", LookAround),
        ];
    }

    /// <summary>He has learned what there is to learn, and spent what he was paid for it.</summary>
    public void Settle()
    {
        // The doors of the casino are closed to him, because it is a scene of its own.
        foreach (var door in game.World.Scenes.FindAll<CasinoDoor>()) door.Object.IsActive = false;
        quests.PlayNow("Tutorial/TutorialQuest");
        while (body.Read()) { }
        quests.CompleteCurrentQuest();
        while (body.Read()) { }
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        foreach (var (item, count) in ((string, int)[])[("Item/SmallMedkit", 60), ("Weapon/Pistol/G71", 1), ("Ammo/9mm", 2000), ("Item/Parachute/Controllable", 20)]) storage.ChangeItemCount(item, count, false);
        foreach (var item in (string[])["Weapon/Pistol/G71", "Item/Parachute/Controllable"])
            if (!slots.IsItemEquipped(item)) slots.EquipItem(item);
    }

    private Vector3 At => player.GetPlayerPosition();

    /// <summary>What he has done, and when.</summary>
    public List<string> Diary { get; } = [];

    /// <summary>Does the next thing that comes to his mind, and stands on his feet again afterwards.</summary>
    public void Go()
    {
        if (next == 0)
            for (var i = ideas.Length - 1; i > 0; i--)
            {
                var j = random.Range(0, i + 1);
                (ideas[i], ideas[j]) = (ideas[j], ideas[i]);
            }
        var (name, idea) = ideas[next];
        next = (next + 1) % ideas.Length;
        Diary.Add($"{Time.Now:0} {name} at {At:0}");
        idea();
        Calm();
    }

    /// <summary>Frame by frame until it is done, he is dead or has had enough. True if it is done.</summary>
    private bool Try(float seconds, Func<bool> step)
    {
        var end = Time.Now + seconds;
        while (Time.Now < end && player.IsAlive())
        {
            if (body.Read()) continue;
            if (player.GetPlayerHP() < player.GetPlayerMaxHP() * 0.5f && Time.Now > healed + 3)
            {
                healed = Time.Now;
                if (game.Ask<IStorageManager>().GetItemCount("Item/SmallMedkit") > 0) hands.Tap(Keys.Digit5); // with none left, the shop would open
            }
            if (step())
            {
                hands.LetGo();
                return true;
            }
            game.Frame();
        }
        hands.LetGo();
        return false;
    }

    private Vector3 Somewhere(float nearest, float farthest)
    {
        var feet = TownGrowth.Town.Networks.Foot;
        for (var i = 0; i < 400; i++)
        {
            var place = feet[random.Range(0, feet.Count)].Place;
            if (Vector3.Distance(place, At) is var way && way > nearest && way < farthest) return place;
        }
        return feet[random.Range(0, feet.Count)].Place;
    }

    private void Stroll()
    {
        var place = Somewhere(40, 120);
        Try(40, () => feet.GoTo(place, 2));
    }

    private bool Steal() => player.IsPlayerCarDrive() || Try(40, () =>
    {
        body.GetIn(static (_, _) => true);
        return player.IsPlayerCarDrive();
    });

    private void Drive()
    {
        if (Steal()) DriveTo(Somewhere(300, 900), 90);
    }

    private bool DriveTo(Vector3 place, float seconds)
    {
        (wheel.Fastest, wheel.GivesWay) = (random.Range(14f, 26f), random.Chance(0.7f));
        wheel.Way.Clear();
        return Try(seconds, () =>
        {
            wheel.GoTo(place);
            wheel.Steer();
            return !player.IsPlayerCarDrive() || body.Near(place) < 12;
        });
    }

    /// <summary>Travels to a place, by car if it is far.</summary>
    private bool Travel(Vector3 place)
    {
        if (body.Near(place) > 150)
        {
            if (Steal()) DriveTo(place, 200);
            Try(10, GetOut);
        }
        return Try(120, () => feet.GoTo(place, 1));
    }

    private bool GetOut()
    {
        if (!player.IsPlayerCarDrive()) return true;
        if (wheel.Stop()) body.GetOut();
        return false;
    }

    /// <summary>Fights with the nearest person.</summary>
    public void Brawl() => Try(40, () =>
    {
        if (Nearest() is { } other) body.Beat(other);
        return false;
    });

    private int? Nearest()
    {
        var (best, within) = ((int?)null, 40f);
        foreach (var manager in (Action<Dictionary<int, IBaseNPCPresenter>>[])[passersby.GetPresenters, npcs.GetPresenters])
        {
            people.Clear();
            manager(people);
            foreach (var (id, one) in people)
                if (Vector3.Distance(one.GetTransform().Position, At) is var way && way < within) (best, within) = (id, way);
        }
        return best;
    }

    private void Flee()
    {
        if (police.CurrentCriminalStars() == 0) Brawl();
        if (Steal())
            for (var i = 0; i < 4 && police.CurrentCriminalStars() > 0 && player.IsAlive(); i++) DriveTo(Somewhere(300, 900), 60);
    }

    private void TakeQuest()
    {
        // The casino is a scene of its own, and its doors are shut for him, too.
        var open = quests.OpenQuests.Where(static quest => quest.GetQuestId() != "Casino/Enter").ToArray();
        if (open.Length == 0) return;
        var quest = open[random.Range(0, open.Length)];
        Diary.Add(quest.GetQuestId());
        if (!Travel(quest.GetStartPointTransform().Position)) return;
        game.Tap(Keys.E);
        game.Run(0.5f);
        // Before a great fight the shop opens. He buys nothing.
        if (Time.Scale == 0 && quests is { CurrentQuest: null } && quest.NeedPreparation) game.Tap(Keys.P);
        if (quests.HasQuest()) Diary.Add($"{(body.PlayOn(quest.GetQuestId(), 6) ? "won" : "lost")}: {string.Join(' ', body.Done)}");
        body.Done.Clear();
    }

    private void Fly() => Ride("HelicopterShark", Keys.Space, Keys.W);

    /// <summary>Takes one of those that wait in the city. Roofs are for climbers.</summary>
    private void Ride(string vehicle, Keys start, Keys on)
    {
        var berth = game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos
            .Where(one => one.NameVehicle.EndsWith(vehicle, StringComparison.Ordinal) && one.SpawnPoint!.Position.Y < 2).MinBy(one => body.Near(one.SpawnPoint!.Position)).SpawnPoint!.Position;
        var networks = TownGrowth.Town.Networks;
        // No street leads over an apron, but he can walk there.
        if (!Travel(networks.Foot[networks.NearestFoot(berth)].Place) && body.Near(berth) > 30
            || vehicle != "LaunchShip" && !Try(60, () => feet.GoTo(berth, 12)) || !Try(60, () => Board(vehicle, berth)))
        {
            Diary.Add($"not in the {vehicle} at {berth:0}: {actors.GetCurrentActor()?.GetType().Name} at {At:0}, alive {player.IsAlive()}");
            return;
        }
        Diary.Add($"in the {vehicle}");
        hands.Press(start);
        Try(6, static () => false);
        hands.Press(on);
        var left = random.Chance(0.5f);
        Try(30, () =>
        {
            hands.Press(on);
            hands.Press(left ? Keys.A : Keys.D, Time.Now % 6 < 1);
            return false;
        });
    }

    /// <summary>Straight to it, through the water if need be, and in where the game offers it.</summary>
    private bool Board(string vehicle, Vector3 berth)
    {
        if (player.IsPlayerCarDrive()) return true;
        var waiting = game.Ask<ISpecialVehicleManager>();
        if (vehicle != "LaunchShip")
        {
            body.GetIn((_, id) => waiting.IsContainsParentId(id) && waiting.GetSpecialVehicleStatus(id) is HelicopterStatus);
            return false;
        }
        waiting.GetVehiclesPositionByName($"Vehicle/Special/{vehicle}", out var places);
        var place = places.Append(berth).MinBy(body.Near);
        var isThere = body.Near(place) < 5 && entrance.TryFindVehicle(out _);
        if (isThere && actors.GetCurrentActor() is not IGoToCarPlayerActor) hands.Tap(Keys.F);
        hands.Press(Keys.W, !isThere && MathF.Abs(hands.Turn(place)) < 30);
        hands.Press(Keys.Space, !isThere && Time.Now % 3 < 0.2f);
        return false;
    }

    /// <summary>Jumps from high above, with a parachute if he has one.</summary>
    private void Jump()
    {
        var pads = game.World.Scenes.FindAll<SimpleJumper>(inactive: true);
        if (pads.Count == 0) return;
        var pad = pads.Select(static one => one.Transform.Position).MinBy(body.Near);
        if (!Travel(pad) && body.Near(pad) > 3) return;
        Try(6, () => !feet.GoTo(pad, 0.2f) && At.Y > pad.Y + 10);
        Try(10, () => player.GetPlayerVelocity().Y < -1);
        game.Tap(Keys.Space);
        Try(40, () => actors.GetCurrentActor() is IDefaultPlayerActor or ISwimmingPlayerActor);
    }

    /// <summary>Begins up to five fights, until he dies.</summary>
    private void Die()
    {
        for (var i = 0; i < 5 && player.IsAlive(); i++) Brawl();
    }

    private void LookAround()
    {
        foreach (var key in (Keys[])[Keys.M, Keys.I, Keys.K, Keys.Escape])
        {
            game.Tap(key);
            game.Run(1);
            for (var i = 0; i < 6; i++) game.Tap(random.Pick((Keys[])[Keys.Up, Keys.Down, Keys.Left, Keys.Right]));
            for (var i = 0; i < 8 && Time.Scale == 0; i++)
            {
                game.Tap(Keys.Escape);
                game.Run(0.3f);
            }
        }
    }

    /// <summary>Brings the player back to life, onto his feet and into a walk, whatever has happened.</summary>
    private void Calm()
    {
        hands.LetGo();
        var start = Time.UnscaledNow;
        while (!player.IsAlive() || actors.GetCurrentActor() is not IDefaultPlayerActor { } walker || !walker.IsOnGround())
        {
            Assert.True(Time.UnscaledNow - start < 600, $"He does not come to his feet: {actors.GetCurrentActor()} at {At}, alive {player.IsAlive()}.");
            if (body.Read()) continue;
            switch (actors.GetCurrentActor())
            {
                case var _ when player.IsPlayerCarDrive():
                    if (wheel.Stop() || Time.UnscaledNow - start > 20) body.GetOut();
                    break;
                case IParachutePlayerActor or IFreeFallPlayerActor: break;
                case ISwimmingPlayerActor:
                    GoAshore();
                    break;
                case ISkateBoardPlayerActor: game.Tap(Keys.F); break;
            }
            game.Frame();
        }
    }

    /// <summary>Swims to the nearest stairs or beach and goes ashore.</summary>
    private void GoAshore()
    {
        // A pier may lie before the nearest, or a ship before several.
        var stairs = TownGrowth.Town.Spawns.Where(static spot => spot.Kind == "ladder").OrderBy(spot => body.Near(spot.Place)).ElementAt(swims / 2 % 5);
        var turn = Maths.Euler(0, stairs.Yaw * Maths.ToDegrees, 0);
        var ledge = stairs.Place + Vector3.Transform(new(0.2f, 0, 0), turn);
        var before = ledge + Vector3.Transform(new(0, 0, 4), turn);
        var networks = TownGrowth.Town.Networks;
        var shore = networks.Foot[networks.NearestFoot(At)].Place;
        // Below a quay there are people, too, but no way up to them.
        var isAtBeach = (swims++ % 2 == 0) == body.Near(shore) < body.Near(ledge) * 0.7f;
        var climbs = 0f;
        Try(isAtBeach ? 30 : 60, () =>
        {
            // He climbs from the front, because from the side the ledge would be in his way.
            climbs = body.Near(before) < 1.3f ? 8 : climbs - Clock.Step;
            var off = hands.Turn(isAtBeach ? shore : climbs > 0 ? ledge : before);
            hands.Press(Keys.W, MathF.Abs(off) < 40);
            hands.Press(Keys.Space, Time.Now % 0.6f < 0.3f);
            return actors.GetCurrentActor() is not ISwimmingPlayerActor;
        });
        if (isAtBeach || actors.GetCurrentActor() is ISwimmingPlayerActor) return;
        // The stairs begin beside the ledge and end above the rim of the quay.
        foreach (var step in (Vector3[])[new(-1.2f, 0, -0.1f), new(-3.4f, 0, -0.1f), new(-3.7f, 0, -4)])
        {
            var place = stairs.Place + Vector3.Transform(step, turn);
            Try(8, () =>
            {
                hands.Press(Keys.W, MathF.Abs(hands.Turn(place)) < 20);
                return body.Near(place) < 0.5f;
            });
        }
    }
}
