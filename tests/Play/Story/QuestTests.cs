using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The quests of the city can be won, and pay once.</summary>
public sealed class QuestTests(ITestOutputHelper output) : CityPlay
{
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Tutorial/TutorialQuest")]
    [InlineData("Main/1")]
    [InlineData("Main/2")]
    [InlineData("MiniGame/ATMHacking")]
    [InlineData("MiniGame/TrainerTreadmill")]
    [InlineData("Aerostat/1")]
    [InlineData("Additional/Parashute")]
    [InlineData("Shoot/1")]
    [InlineData("Shoot/2")]
    [InlineData("Shoot/3")]
    [InlineData("Main/3")]
    [InlineData("RepeatableMelee/1")]
    [InlineData("Arena/ZombieWave")]
    [InlineData("Vehicle/FindVehicle_1")]
    [InlineData("Vehicle/VehicleSpying_1")]
    [InlineData("Team/Quest1")]
    [InlineData("Arena/Boss")]
    [InlineData("Main/4")]
    public void A_local_wins(string quest)
    {
        var (local, storage) = (new Local(game), game.Ask<IStorageManager>());
        if (quest is "Shoot/2" or "Team/Quest1" or "Arena/Boss")
        {
            // What he has been paid for until then.
            storage.SetItemCount("Weapon/Pistol/G71", 1, false);
            storage.SetItemCount("Ammo/9mm", 250, false);
            storage.SetItemCount("Item/SmallMedkit", 4, false);
            game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
            game.Ask<IPlayerManager>().AddArmor(100);
        }
        var before = storage.Money;
        var won = local.Play(quest, minutes: 8);
        output.WriteLine($"{quest}: {(won ? "won" : "lost")}. {string.Join(' ', local.Done)}");
        Assert.True(won && storage.Money > before, $"{(won ? "won" : "lost")} after {string.Join(' ', local.Done)}, paid {storage.Money - before}. {string.Join('\n', game.Problems.Take(3))}");
        // Whoever agrees to everything is also sent to the shop to praise the game.
        Assert.DoesNotContain(game.Problems, static problem => !problem.StartsWith("https", StringComparison.Ordinal));
    }

    [Fact]
    public void A_cash_machine_that_flew_away_is_soon_there_again()
    {
        var local = new Local(game);
        game.Ask<IQuestManager>().PlayNow("MiniGame/ATMHacking");
        while (local.Read()) { }
        game.Run(3);
        var place = ((ATMHackingTask)((QuestManager)game.Ask<IQuestManager>()).CurrentQuest!.CurrentTask!).Transform.Position;
        var near = game.World.Scenes.FindAll<AtmObject>().MinBy(one => Vector3.Distance(one.Position, place))!;
        Assert.True(near.TryGetPdo(out var machine) && machine.Object.IsActive);
        machine.SetUpRigidBody();
        machine.RigidbodyInstance!.Velocity = new(0, 30, 0);
        game.Run(2);
        Assert.True(machine.IsAlreadyDynamic);
        game.Until(() => machine is { IsAlreadyDynamic: false, Object.IsActive: true }, within: 8, "Another machine");
    }

    /// <summary>There are six of them for five notebooks: whoever is caught by a blast must leave his as well.</summary>
    [Fact]
    public void Whatever_fells_them_they_leave_their_notebooks()
    {
        var (local, quests, npcs, dialer) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (NPCManager)game.Ask<INPCManager>(), game.Ask<IUniversalDialer>());
        player.FreezeHp(true);
        quests.PlayNow("Shoot/1");
        while (local.Read()) { }
        game.Run(0.5f);
        var collecting = quests.CurrentQuest!.CurrentTask;
        Dictionary<int, IBaseNPCPresenter> around = [];
        npcs.GetPresenters(around);
        List<Vector3> places = [];
        foreach (var id in around.Keys.Where(id => npcs.Find(id)!.Status.NPCInfo.Fraction == FractionType.Gangster).ToList())
        {
            var place = npcs.Find(id)!.GetInstancePosition();
            places.Add(place);
            dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1e9f, DamageType = DamageType.Fire, HitPos = place });
        }
        Assert.Equal(6, places.Count);
        game.Run(0.5f);
        foreach (var place in places)
        {
            player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
        }
        Assert.NotSame(collecting, quests.CurrentQuest?.CurrentTask);
    }

    /// <summary>Nobody drives the same minute again or looks for the taxi, and it is still his sofa that he drives after. In the end the van stands at Jo's hall.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_loses_the_sofa_takes_up_its_trail_where_he_lost_it()
    {
        var (quests, id, lostAt, foundAt, furthest, seconds) = ((QuestManager)game.Ask<IQuestManager>(), 0, (Vector3?)null, (Vector3?)null, 0f, 0f);
        game.Passed += Look;
        Assert.False(new Local(game).Play("Vehicle/VehicleSpying_1", minutes: 5));
        Assert.NotNull(lostAt);
        game.Run(1);
        game.Tap(Keys.E);
        game.Until(() => foundAt is not null, within: 4, "The trail");
        var (ahead, sight) = (foundAt!.Value - player.GetPlayerPosition(), game.Ask<ICameraManager>().GetGameCameraForward());
        Assert.InRange(ahead.Length(), 30, 90);
        Assert.InRange(Vector3.Dot(Maths.Normalise(ahead), sight), 0.9f, 1);
        Assert.InRange(Vector3.Distance(lostAt.Value, foundAt.Value), 0, 60);
        (furthest, seconds) = (0, 0);
        var again = new Local(game);
        Assert.True(again.PlayOn("Vehicle/VehicleSpying_1", minutes: 5), string.Join(' ', again.Done));
        game.Passed -= Look;
        output.WriteLine($"{seconds} s after it, {furthest} m from van to sofa");
        Assert.InRange(furthest, 1, 4);
        game.Run(3);
        var isThere = game.Ask<ISmartCarManager>().GetVehiclePositionAndRotation(id, out var end, out _) || game.Ask<ITrafficManager>().GetVehiclePositionAndRotation(id, out end, out _);
        Assert.True(isThere && Vector3.Distance(end, Spot.At(674, 748).Place) < 16, $"The van is at {end}.");

        void Look()
        {
            if (quests.CurrentQuest?.CurrentTask is not SpyingCarTask { Car: { } van } following) return;
            id = following.CarId;
            if (lostAt is not null) foundAt ??= van;
            seconds += Time.Delta;
            if (seconds > 0.5f) furthest = MathF.Max(furthest, Vector3.Distance(van, game.World.Scenes.FindAll<MeshView>().Find(static one => one.Object.Name == "Sofa")!.Transform.Position));
            if (lostAt is not null || following.Kept == 0) return;
            lostAt = van;
            quests.FailCurrentQuest();
        }
    }

    /// <summary>The second pane is as whole as the first, and on the van that has come with it.</summary>
    [Fact]
    public void Who_has_lost_the_chart_gets_another()
    {
        var (quests, stars) = (game.Ask<IQuestManager>(), game.Ask<IGameStarsUIController>());
        for (var time = 0; time < 2; time++)
        {
            if (time > 0) quests.FailCurrentQuest();
            game.Run(1);
            Assert.InRange(Vector3.Distance(BringVan().Place, game.World.Scenes.FindAll<MeshView>().Find(static one => one.Object.Name == "Pane")!.Transform.Position), 1, 4);
        }
        quests.CompleteCurrentQuest();
        Assert.Equal(100, stars.Score);
    }

    /// <summary>Whatever it has run into: an empty bar is the end.</summary>
    [Fact]
    public void A_hunted_van_with_nothing_left_is_beaten()
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Shoot/3");
        local.ReachByCar<DestroyMoveCarTask>("The hunt");
        game.Run(1);
        var van = cars.GetVehicleStatus(((DestroyMoveCarTask)quests.CurrentQuest!.CurrentTask!).CarId)!;
        van.CurrentHealth = 1;
        game.Run(0.5f);
        Assert.IsType<DestroyMoveCarTask>(quests.CurrentQuest?.CurrentTask);
        van.CurrentHealth = 0;
        game.Run(0.1f);
        Assert.IsNotType<DestroyMoveCarTask>(quests.CurrentQuest?.CurrentTask);
        Assert.True(van.IsDead);
        Assert.Empty(game.Problems);
    }

    /// <summary>The taxi hangs on him already: all that he needs to know is where to.</summary>
    [Fact, Trait("Length", "Long")]
    public void Who_tows_the_taxi_back_sees_where_to()
    {
        var (local, quests, camera) = (new Local(game) { Reading = (0.7f, 1.6f) }, (QuestManager)game.Ask<IQuestManager>(), game.Ask<ICameraManager>());
        var (towed, since, off) = (new List<IQuestTask>(), 0f, 180f);
        game.Passed += () =>
        {
            if (quests.CurrentQuest?.CurrentTask is not BringAerostatCarTo way) return;
            if (!towed.Contains(way))
            {
                towed.Add(way);
                since = Time.Now;
            }
            if (towed.Count == 2 && Time.Now - since < 1.5f) off = Maths.Angle(camera.GetGameCameraForward() with { Y = 0 }, (way.Transform.Position - player.GetPlayerPosition()) with { Y = 0 });
        };
        Assert.True(local.Play("Aerostat/1", minutes: 6), string.Join(' ', local.Done));
        Assert.InRange(off, 0, 20);
    }

    /// <summary>Whoever has knocked it through a gap between two houses need not look for the way in.</summary>
    [Theory, InlineData(0.35f), InlineData(0.55f), InlineData(0.75f)]
    public void A_hunted_van_is_not_long_behind_the_houses(float share)
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Shoot/3");
        local.ReachByCar<DestroyMoveCarTask>("The hunt");
        game.Run(1);
        var hunt = (DestroyMoveCarTask)quests.CurrentQuest!.CurrentTask!;
        var way = hunt.wayPoints.Select(static point => point.Position).ToArray();
        output.WriteLine($"points up to {way.Zip(way.Skip(1), Vector3.Distance).Max():0} m apart");
        var (at, hidden) = ((int)(way.Length * share), Vector3.Zero);
        for (; hidden == default; at++)
            foreach (var side in (ReadOnlySpan<float>)[-30, 30])
            {
                var place = way[at] + Vector3.Cross(Vector3.UnitY, Maths.Normalise(way[at + 1] - way[at])) * side + Vector3.UnitY;
                if (Physics.Line(way[at] + Vector3.UnitY * 2, place, out _, new(GameLayers.City)) && Physics.IsFree(Form.Sphere(place + Vector3.UnitY * 2, 2.5f), GameLayers.City)
                    && way.Min(point => Vector3.Distance(point, place)) > 25) hidden = place;
            }
        player.TeleportPlayer(way[at - 3] + Vector3.UnitY * 0.3f, Maths.LookRotation(way[at - 2] - way[at - 3]), isForceTeleport: true);
        game.Run(0.3f);
        cars.SetDown(hunt.CarId, hidden, Vector3.UnitX);
        game.Until(() => hunt.Car is { } van && way.Min(point => Vector3.Distance(point, van)) < 12, within: 4, "The van on its way");
        game.Run(3);
        Assert.True(hunt.Car is { } goesOn && way.Min(point => Vector3.Distance(point, goesOn)) < 16);
    }

    /// <summary>What one hears costs a strip of tape, however little it does to the van.</summary>
    [Theory]
    [InlineData(2, 100)]
    [InlineData(5, 85)]
    public void Glass_bears_a_touch_but_no_bump(float speed, int score)
    {
        var (place, rotation) = BringVan();
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), rotation), rotation, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 15, "The wheel");
        game.Run(1);
        var van = player.GetPlayerTransform().Object.Root;
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], van.Transform.ToWorld(new(0, 0.2f, 7)), van.Transform.Rotation, -1);
        game.Run(0.5f);
        for (var i = 0; i < 75; i++)
        {
            van.Need<Body>().Velocity = van.Transform.Forward * speed;
            game.Run(0.02f);
        }
        game.Ask<IQuestManager>().CompleteCurrentQuest();
        Assert.Equal(score, game.Ask<IGameStarsUIController>().Score);
    }

    /// <summary>Begins the quest with the chart, and tells where its van stands.</summary>
    private (Vector3 Place, Quaternion Rotation) BringVan()
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Main/1");
        game.Until(() =>
        {
            while (local.Read()) { }
            return quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask;
        }, within: 10, "The van");
        game.Run(0.5f);
        List<int> near = [];
        cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 60, near);
        Assert.True(cars.GetVehiclePositionAndRotation(near.Find(quests.IsIDQuestVehicle), out var place, out var rotation));
        return (place, rotation);
    }

    [Fact]
    public void Who_dies_keeps_the_notebooks_that_he_has_taken()
    {
        var (local, quests, pickups) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IQuestManager>().GetActionReceiver());
        quests.PlayNow("Shoot/1");
        while (local.Read()) { }
        for (var i = 0; i < 3; i++) pickups.PickUpTaskItemAction("Pickup/Quest/Notebook", 1);
        player.CallDie();
        game.Until(() =>
        {
            if (player.IsAlive() && Time.Scale > 0 && !quests.HasQuest()) game.Tap(Keys.E);
            return player.IsAlive() && quests.HasQuest();
        }, within: 40, "Again");
        Assert.Equal((3, 5), quests.CurrentQuest!.CurrentTask!.Count);
        // Whoever comes back later begins anew.
        quests.FailCurrentQuest();
        game.Run(0.5f);
        quests.PlayNow("Shoot/1");
        while (local.Read()) { }
        Assert.Equal((0, 5), quests.CurrentQuest!.CurrentTask!.Count);
    }

    /// <summary>There is one gangster more than there are notebooks: he has nothing to fight for any more, and the phone can ring.</summary>
    [Fact]
    public void With_the_last_notebook_the_shooting_ends()
    {
        var (quests, pickups, npcs, near) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<IQuestManager>().GetActionReceiver(), game.Ask<INPCManager>(), new List<int>());
        quests.PlayNow("Shoot/1");
        while (new Local(game).Read()) { }
        player.FreezeHp(true);
        game.Until(() => CountShooters() > 1, within: 20, "The gang");
        for (var i = 0; i < 5; i++) pickups.PickUpTaskItemAction("Pickup/Quest/Notebook", 1);
        game.Run(5);
        Assert.Equal(0, CountShooters());

        int CountShooters()
        {
            npcs.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 90, near);
            return near.Count(npcs.IsFightingPlayer);
        }
    }

    [Fact]
    public void What_a_quest_lends_makes_room_again_for_what_was_in_his_hand()
    {
        var (quests, storage, inventory) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        game.Ask<IRewardManager>().GiveReward([new() { RewardName = "Weapon/Pistol/G71", Count = 1 }, new() { RewardName = "Weapon/Pistol/AerostatGun", Count = 1 }, new() { RewardName = "Weapon/Melee/Bagette", Count = 1 }]);
        var weapons = inventory.GetEquippedWeapons();
        // Neither has pushed out another.
        Assert.Superset(new HashSet<string> { "Weapon/Pistol/G71", "Weapon/Pistol/AerostatGun", "Weapon/Melee/Bagette" }, weapons.Select(static weapon => weapon.GetName()).ToHashSet());
        inventory.ReplaceWeapon(weapons.FindIndex(static weapon => weapon.GetName() == "Weapon/Pistol/G71"));
        quests.PlayNow("Shoot/1");
        while (new Local(game).Read()) { }
        Assert.Equal("Weapon/Rifle/MA", inventory.GetCurrentWeaponInfo()?.GetName());
        quests.FailCurrentQuest();
        Assert.Equal("Weapon/Pistol/G71", inventory.GetCurrentWeaponInfo()?.GetName());
    }

    /// <summary>Time stands still meanwhile, so nobody steps aside.</summary>
    [Fact]
    public void Talks_hide_who_stands_in_the_way_and_nothing_else()
    {
        game.SendEverybodyHome();
        var (at, people, director) = (player.GetPlayerPosition(), game.Ask<INPCManager>(), game.World.Scenes.Find<DialogDirector>()!);
        var passer = people.SpawnSmartNPC("NPC/Police1Weak", at + player.GetPlayerTransform().Forward * 0.5f, Quaternion.Identity);
        var mesh = new Mesh();
        mesh.Box(new(-0.1f), new(0.1f), 0xFFFFFF);
        MeshView bin = null!;
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Bin", o =>
        {
            o.Layer = GameLayers.Props;
            o.At(at.X, at.Y + 0.1f, at.Z).Add(new BoxCollider { Size = new(0.2f) });
            bin = o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        game.Run(0.05f);
        var skin = people.GetTargetTransform(passer)!.Object.Root.Find<SkinView>()!;
        Assert.Equal(1, skin.Opacity);
        var (target, body) = (game.World.Scenes.Find<DialogFraming>()!.Transform, player.GetCurrentPlayerPresenter().GetAnimator());
        target.Place(body.Transform.Position, body.Transform.Rotation);
        for (var line = 0; line < 2; line++) director.Frame(target, body, null, isClosest: true);
        Assert.Equal((0, 1), (skin.Opacity, bin.Opacity));
        director.ShowAll();
        Assert.Equal(1, skin.Opacity);
    }

    /// <summary>A car is seen from further off, and whoever walks there is nearer than it.</summary>
    [Fact]
    public void Who_phones_in_a_car_is_not_hidden_by_passers_by()
    {
        game.SendEverybodyHome();
        var (people, director, framing) = (game.Ask<INPCManager>(), game.World.Scenes.Find<DialogDirector>()!, game.World.Scenes.Find<DialogFraming>()!);
        Frame();
        var passer = people.SpawnSmartNPC("NPC/Police1Weak", player.GetPlayerPosition() + framing.Transform.Forward * (framing.Distance * 0.6f), Quaternion.Identity);
        game.Run(0.05f);
        Frame();
        Assert.Equal(0, people.GetTargetTransform(passer)!.Object.Root.Find<SkinView>()!.Opacity);

        void Frame()
        {
            framing.Transform.Place(player.GetPlayerPosition(), player.GetPlayerTransform().Rotation);
            director.Frame(framing.Transform, null, null, isClosest: false);
        }
    }

    /// <summary>As after a swim along a quay.</summary>
    [Fact]
    public void Who_phones_with_his_face_to_a_wall_is_seen_all_the_same()
    {
        game.SendEverybodyHome();
        var (framing, body) = (game.World.Scenes.Find<DialogFraming>()!, player.GetCurrentPlayerPresenter().GetAnimator());
        var (target, feet, ahead) = (framing.Transform, body.Transform.Position, body.Transform.Forward);
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Quay", o =>
        {
            o.Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(12, 6, 4) });
            o.Transform.Place(feet + ahead * 2.6f, body.Transform.Rotation);
        });
        game.Run(0.05f);
        target.Place(feet, body.Transform.Rotation);
        game.World.Scenes.Find<DialogDirector>()!.Frame(target, body, null, isClosest: true);
        Assert.True(Vector3.Dot(target.Forward * framing.Distance, ahead) < 0.6f, "The camera stands in the wall.");
    }

    /// <summary>A shop window behind a call is dull, and his back before it duller.</summary>
    [Fact]
    public void Whoever_is_called_before_a_wall_turns_his_face_to_the_camera()
    {
        game.SendEverybodyHome();
        var (body, framing) = (player.GetCurrentPlayerPresenter().GetAnimator(), game.World.Scenes.Find<DialogFraming>()!);
        var (feet, ahead) = (body.Transform.Position, body.Transform.Forward);
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Shop", o =>
        {
            o.Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(12, 6, 4) });
            o.Transform.Place(feet + ahead * 2.6f, body.Transform.Rotation);
        });
        game.Run(0.05f);
        game.Ask<IDialogView>().OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.Player, Replica = "Yes?" }, new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "No." }] }, () => { });
        for (var line = 0; line < 2; line++)
        {
            Assert.True(Vector3.Dot(framing.Transform.Forward, body.Transform.Forward) > 0.2f, $"Line {line} shows his back.");
            game.Ask<IDialogUIController>().OnContinueClick();
        }
    }

    /// <summary>A gang lets him put his phone away, and comes one by one. While a spot holds them they let him go. Nobody offers him one in the middle of it.</summary>
    [Fact]
    public void Who_faces_a_gang_gets_a_breath_and_may_walk_away()
    {
        var (local, npcs, near) = (new Local(game), (NPCManager)game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        var station = (Station)GlobalContext.Instance.GetBean<IStation>();
        station.rest = 1;
        station.Play(static _ => { });
        game.Run(12);
        game.Tap(Keys.Enter);
        game.Run(2);
        game.Ask<IQuestManager>().PlayNow("Shoot/1");
        while (local.Read()) { }
        var healthy = player.GetPlayerHP();
        game.Run(2.5f);
        Assert.Equal((0, healthy), (CountOpponents(), player.GetPlayerHP()));
        for (var i = 0; i < 10; i++)
        {
            game.Run(1);
            Assert.InRange(CountOpponents(), 1, 3);
        }

        npcs.WatchSpot();
        game.Run(0.2f);
        healthy = player.GetPlayerHP();
        game.Run(6);
        game.Show("everybody looks up");
        Assert.Equal((0, true), (CountOpponents(), player.GetPlayerHP() >= healthy));
        game.Run(7);
        Assert.InRange(CountOpponents(), 1, 3);
        Assert.True(game.Ask<IAdsManager>().IsRewardReady());
        game.Ask<IStorageManager>().SetItemCount("Item/SmallMedkit", 0, false); // It would help him up.
        player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 1000, DamageType = DamageType.Bullet });
        Assert.Equal((false, false), (player.IsAlive(), game.Ask<IYesNoView>().IsActive()));

        int CountOpponents()
        {
            npcs.GetPresenters(near);
            return near.Keys.Count(npcs.IsFightingPlayer);
        }
    }

    /// <summary>Nobody protects him in secret.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Shoot/1")]
    [InlineData("Shoot/2")]
    public void Who_stands_still_lies_on_the_ground(string quest)
    {
        var local = new Local(game);
        game.Ask<IStorageManager>().SetItemCount("Item/SmallMedkit", 0, false); // It would help him up.
        game.Ask<IQuestManager>().PlayNow(quest);
        while (local.Read()) { }
        var seconds = 0f;
        for (; seconds < 60 && player.IsAlive() && player.GetPlayerHP() > 0 && Time.Scale > 0; seconds += 0.5f) game.Run(0.5f);
        output.WriteLine($"{quest}: {player.GetPlayerHP():0} HP after {seconds} s");
        Assert.InRange(seconds, 10, 45);
    }

    /// <summary>A goal counts only with her beside him, whoever is after him is after her, and she beats them by herself without being nursed.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void The_mayor_counts()
    {
        var (local, quests, npcs) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (NPCManager)game.Ask<INPCManager>());
        quests.PlayNow("Team/Quest1");
        game.Run(0.5f);
        while (local.Read()) { }
        var bridge = ((GoalTask)quests.CurrentQuest!.CurrentTask!).Transform.Position;
        player.TeleportPlayer(bridge, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Assert.IsType<MoveToTask>(quests.CurrentQuest.CurrentTask);
        game.Until(() => quests.CurrentQuest.CurrentTask is KillQuestNPCTask, within: 60, "The mayor at the bridge");
        // He leaves it to her, and steps back behind her.
        player.FreezeHp(true);
        player.TeleportPlayer(player.GetPlayerPosition() - Vector3.UnitZ * 10, Quaternion.Identity, isForceTeleport: true);
        var panel = game.World.Scenes.Find<TeamMateHPBarController>()!;
        var (seconds, isMeant) = (0f, false);
        Dictionary<int, IBaseNPCPresenter> around = [];
        for (; seconds < 90 && quests.CurrentQuest?.CurrentTask is KillQuestNPCTask; seconds += 0.5f)
        {
            game.Run(0.5f);
            npcs.GetPresenters(around);
            isMeant |= npcs.GetTeammateTransform() is { } mayor && around.Keys.Select(id => npcs.Find(id)!.BehaviourController)
                .Any(foe => foe.CurrentBehaviourType == NPCBehaviourType.ChaseAndAttackPlayerAndTeammate && foe.GetNPCController().GetShootTarget() == mayor);
        }
        output.WriteLine($"{seconds} s, her health {panel.hpSlider.Share}, {quests.CurrentQuest?.CurrentTask}");
        Assert.IsType<MoveToTask>(quests.CurrentQuest?.CurrentTask);
        Assert.True(isMeant);
        Assert.InRange(panel.hpSlider.Share, 0.5f, 1);
    }

    /// <summary>Whoever comes from the street is not suddenly among the clerks, from wherever he comes.</summary>
    [Fact]
    public void One_talks_to_Ola_across_her_desk()
    {
        var (quests, dialog) = (game.Ask<IQuestManager>(), game.Ask<IDialogView>());
        foreach (var aside in (ReadOnlySpan<float>)[0, -2, 2])
        {
            quests.PlayNow("Main/4");
            game.Run(1);
            player.TeleportPlayer(Spot.Before("Port Authority", 1.6f, -5 + aside).Place, Quaternion.Identity, isForceTeleport: true);
            game.Until(dialog.IsActive, within: 5, "Her words");
            game.Run(0.5f);
            game.Show($"Ola {aside}");
            var desk = Spot.Before("Port Authority", -1, -5);
            Assert.True(Vector3.Dot(player.GetPlayerPosition() - desk.Place, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, desk.Facing, 0))) > 0, $"{aside}: at {player.GetPlayerPosition()}");
            game.Ask<IDialogUIController>().BreakOff();
            quests.FailCurrentQuest();
        }
    }

    /// <summary>Who leaps through a mark has been there, though he is out of it again when he lands.</summary>
    [Fact]
    public void A_leap_through_the_mark_counts()
    {
        var quests = (QuestManager)game.Ask<IQuestManager>();
        quests.PlayNow("Main/4");
        game.Run(1);
        var mark = Assert.IsType<MoveToTask>(quests.CurrentQuest!.CurrentTask);
        var ground = mark.Transform.Position;
        (mark.Transform.Position, mark.radiusPointDetect) = (ground + new Vector3(0, 1.4f, 0), 1);
        player.TeleportPlayer(ground, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        Assert.Same(mark, quests.CurrentQuest.CurrentTask);
        game.Tap(Keys.Space);
        game.Until(game.Ask<IDialogView>().IsActive, within: 4, "Her words");
    }

    /// <summary>What a receipt says, nobody says; and whoever waits behind him needs no phone.</summary>
    [Fact]
    public void Who_is_there_speaks_to_his_face()
    {
        var (local, quests, dialog) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (DialogView)game.Ask<IDialogView>());
        quests.PlayNow("MiniGame/ATMHacking");
        while (local.Read()) { }
        game.Run(0.5f);
        var stage = game.World.Scenes.Find<DialogStage>()!;
        var receipt = game.World.Scenes.FindAll<ShowDialogTask>(inactive: true).First(static task => task.dialog!.Replics[0].SpeakerNameKey == "The receipt");
        dialog.OpenWithDialog(receipt.dialog!, null);
        game.Run(1);
        game.Show("Behind him");
        Assert.Equal((2, false), (stage.actors.Count(static actor => actor.Body.IsAlive), dialog.phoneImage.Object.IsActive));
    }

    /// <summary>Only then does the city offer what he has left out.</summary>
    [Fact]
    public void Whoever_has_heard_the_story_reads_that_it_is_told()
    {
        var (local, quests, errand) = (new Local(game), game.Ask<IQuestManager>(), game.World.Scenes.Find<ErrandPanel>()!);
        var station = GlobalContext.Instance.GetBean<IStation>();
        quests.PlayNow("Main/4");
        game.Run(0.5f);
        Assert.True(station.HasSpot);
        quests.CompleteCurrentQuest();
        game.Run(0.5f);
        Assert.False(station.HasSpot, "Somebody advertises after the last word.");
        var page = (GameRewardView)game.Ask<IGameRewardView>();
        game.Show("The last page");
        Assert.True(page.IsActive() && page.ending.Object.IsActive && !page.yours.Object.IsActive);
        while (local.Read()) { }
        game.Run(2);
        game.Show("Told");
        Assert.Equal(("Valid Today", "That was the story. Races, quests and the shop stay open."), (errand.questText.Value, errand.errandText.Value));
        game.Run(15);
        Assert.NotEqual("Valid Today", errand.questText.Value);
        Assert.Equal(quests.GetNextQuest(out _)?.Name, errand.questText.Value);
    }

    /// <summary>Healthy, and without hearing everything again.</summary>
    [Fact]
    public void Who_has_lost_begins_again_with_one_key()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        player.CallDie();
        game.Until(() => player.IsAlive() && !quests.HasQuest() && Time.Scale > 0, within: 30, "Coming back");
        game.Run(1.5f);
        // As on the map: the hunted have other worries.
        var police = game.Ask<IPoliceManager>();
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, player.GetPlayerPosition());
        game.Run(0.2f);
        game.Tap(Keys.E);
        game.Run(2.6f);
        Assert.False(quests.HasQuest());
        police.ResetCriminalPoints(sendStatistics: false);
        game.Run(0.2f);
        game.Show("Again");
        game.Tap(Keys.E);
        game.Run(2.6f);
        Assert.Equal((true, 1, false), (quests.HasQuest(), Time.Scale, game.Ask<IDialogView>().IsActive()));
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), quests.CurrentQuest!.GetStartPointTransform().Position), 0, 6);
    }

    /// <summary>With a jetpack on his back, Space would open nothing.</summary>
    [Fact]
    public void Who_flies_with_the_post_has_a_parachute_whatever_he_wears()
    {
        var (local, storage, slots) = (new Local(game), game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        storage.SetItemCount(UsableType.Jetpack, 1, false);
        slots.EquipItem(UsableType.Jetpack);
        game.Ask<IQuestManager>().PlayNow("Additional/Parashute");
        while (local.Read()) { }
        game.Until(() => player.GetPlayerPosition().Y > 200, within: 20, "The plane");
        game.Run(1);
        game.Tap(Keys.Space);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IParachutePlayerActor, within: 2, "The parachute");
        // Whoever gives up there still wants to get down.
        game.Ask<IQuestManager>().AbortCurrentQuest(needRestart: false);
        game.Until(() => Time.Scale > 0, within: 10, "The sky");
        game.Until(() =>
        {
            game.Tap(Keys.Space);
            return game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IParachutePlayerActor;
        }, within: 5, "Another parachute");
    }

    /// <summary>Whatever he has caught, and without a key.</summary>
    [Fact]
    public void Who_has_let_the_letters_go_comes_down_at_the_door()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Additional/Parashute");
        while (local.Read()) { }
        game.Until(() => player.GetPlayerPosition().Y > 200, within: 20, "The plane");
        game.Run(1);
        game.Tap(Keys.Space);
        game.Until(() => quests.CurrentQuest?.CurrentTask is not PickingPointsOnParachute, within: 70, "The ground");
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), ((MoveToTask)quests.CurrentQuest!.CurrentTask!).Transform.Position), 0, 25);
    }

    /// <summary>He may be wedged in, or have lost his way.</summary>
    [Fact]
    public void The_van_with_the_sofa_waits_for_who_does_not_come()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Vehicle/VehicleSpying_1");
        local.ReachByCar<SpyingCarTask>("The van");
        game.Run(30);
        Assert.IsType<SpyingCarTask>(quests.CurrentQuest?.CurrentTask);
    }

    /// <summary>Whatever he has come in, and whatever stands about there.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Taxi")]
    [InlineData("Vehicle/Car/Ambulance")]
    [InlineData("Vehicle/Car/VanOstrelburger")]
    public void What_is_missing_does_not_stand_at_the_door(string left)
    {
        var (local, quests, door) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), Spot.Road(657, 752));
        for (var time = 0; time < 3; time++)
        {
            quests.PlayNow("Vehicle/FindVehicle_1");
            game.Ask<ISmartCarManager>().SpawnSmartCar(left, [], door.Place + Vector3.UnitY * 0.3f, Maths.Euler(0, door.Facing, 0), -1);
            game.Until(() =>
            {
                while (local.Read()) { }
                return quests.CurrentQuest?.CurrentTask is GetIntoCarTask;
            }, within: 20, "The search");
            Assert.NotEqual(left, ((GetIntoCarTask)quests.CurrentQuest!.CurrentTask!).Wanted);
            quests.AbortCurrentQuest(needRestart: false);
            game.Run(2);
        }
    }

    /// <summary>A second one would be nothing to him.</summary>
    [Fact]
    public void Who_owns_the_prize_is_paid_for_it()
    {
        const string prize = "Weapon/Pistol/AerostatGun";
        var (storage, quests) = (game.Ask<IStorageManager>(), game.Ask<IQuestManager>());
        storage.SetItemCount(prize, 1, false);
        quests.PlayNow("Aerostat/1");
        var before = storage.Gems;
        ((QuestManager)quests).CompleteCurrentQuest();
        game.Run(1);
        var price = game.Ask<IDatabaseManager>().GetInfo<WeaponInfo>(prize).CurrencyPrice;
        Assert.InRange(storage.Gems - before, price / 2, price);
    }

    /// <summary>What he wins is on his back, and opens.</summary>
    [Fact]
    public void A_parachute_for_keeps_opens()
    {
        game.Ask<IRewardManager>().GiveReward([new() { RewardName = "Item/Parachute/Controllable", Count = 1 }]);
        player.TeleportPlayer(player.GetPlayerPosition() + new Vector3(0, 150, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(1.5f);
        game.Tap(Keys.Space);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IParachutePlayerActor, within: 2, "The parachute");
    }

    /// <summary>Somebody shy phones whoever has just woken up, and lends him what he has praised.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Free_Sample_comes_by_phone()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        AnswerTheCall(local, quests);
        var (money, lent) = (game.Ask<IStorageManager>().Money, quests.GetQuestInfo().WeaponName);
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), quests.CurrentQuest!.GetStartPointTransform().Position), 0, 15);
        game.Passed += Look;
        Assert.True(local.PlayOn("WeaponOffer/Quest1", minutes: 6), string.Join(' ', local.Done));
        game.Passed -= Look;
        Assert.True(game.Ask<IStorageManager>().Money > money);
        var (npcs, near) = ((NPCManager)game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        npcs.GetPresenters(near);
        Assert.DoesNotContain(near.Keys, id => npcs.Find(id)!.Status.NPCInfo.Fraction == FractionType.Gangster && npcs.IsFightingPlayer(id));
        Assert.DoesNotContain(game.Problems, static problem => !problem.StartsWith("https", StringComparison.Ordinal));

        void Look()
        {
            if (quests.CurrentQuest?.CurrentTask is KillNPCFactionTask) Assert.Equal(lent, game.Ask<IInventoryManager>().GetCurrentWeaponInfo()?.GetName());
        }
    }

    /// <summary>It comes to whoever wakes up.</summary>
    private void AnswerTheCall(Local local, QuestManager quests)
    {
        player.CallDie();
        game.Until(() =>
        {
            game.Tap(Keys.Y);
            return quests.HasQuest();
        }, within: 60, "The call");
        while (local.Read()) { }
    }

    /// <summary>He who answers at the wheel does not drive through the whole town for it.</summary>
    [Fact]
    public void Free_Sample_takes_a_driver_out_of_his_car()
    {
        var (quests, road) = (game.Ask<IQuestManager>(), Spot.Road(-170, 150));
        player.TeleportPlayer(road.Moved(0, -2.2f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], road.Place + Vector3.UnitY * 0.2f, Maths.Euler(0, road.Facing, 0), -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 10, "The wheel");
        // Nobody calls him meanwhile.
        var isCalled = false;
        game.Ask<IPlayerPhoneManager>().AddIncomingCall(new(() => isCalled = true, null, null, "", 0.5f));
        for (var i = 0; i < 10; i++)
        {
            game.Run(0.2f);
            game.Tap(Keys.Y);
        }
        Assert.False(isCalled);
        quests.PlayNow("WeaponOffer/Quest1");
        player.TeleportPlayer(road.Place, Quaternion.Identity, isForceTeleport: true);
        while (new Local(game).Read()) { }
        game.Run(1);
        Assert.True(quests.HasQuest() && !player.IsPlayerCarDrive());
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), Spot.Before("Ferro Arms", 9).Place), 0, 6);
    }

    /// <summary>What fire and passers-by have done, nobody has to do again.</summary>
    [Fact]
    public void Five_gangsters_are_enough_whoever_fells_them()
    {
        var (local, quests, npcs, dialer) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (NPCManager)game.Ask<INPCManager>(), game.Ask<IUniversalDialer>());
        AnswerTheCall(local, quests);
        player.FreezeHp(true);
        game.Until(() =>
        {
            if (quests.CurrentQuest!.CurrentTask is MoveToTask way) player.TeleportPlayer(way.Transform.Position, Quaternion.Identity, isForceTeleport: true);
            return quests.CurrentQuest.CurrentTask is KillNPCFactionTask;
        }, within: 10, "The gangsters");
        game.Run(0.5f);
        Dictionary<int, IBaseNPCPresenter> around = [];
        npcs.GetPresenters(around);
        var (gang, before) = (around.Keys.Where(id => npcs.Find(id)!.Status.NPCInfo.Fraction == FractionType.Gangster).ToList(), quests.CurrentQuest!.CurrentTask!.Count!.Value.Done);
        // As if a car blew up beside one of them.
        game.Ask<IExplosionManager>().InitExplosion(-1, ExplosionType.Car, npcs.Find(gang[0])!.GetInstancePosition() + Vector3.UnitY);
        game.Run(0.5f);
        var gone = before + gang.Count(id => !npcs.IsNPCAlive(id));
        Assert.NotEqual(before, gone);
        Assert.Equal((gone, 5), quests.CurrentQuest!.CurrentTask!.Count);
        foreach (var id in gang.Where(npcs.IsNPCAlive).Take(5 - gone))
            dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1e9f, DamageType = DamageType.Fire, HitPos = npcs.Find(id)!.GetInstancePosition() });
        game.Until(() => quests.CurrentQuest?.CurrentTask is not KillNPCFactionTask, within: 3, "The end");
        Assert.False(quests.HasQuest());
    }

    /// <summary>It is won on the doorstep, and does not wait in the street for whoever comes out again.</summary>
    [Fact]
    public void High_Sea_ends_at_the_machines()
    {
        var (quests, modes) = (game.Ask<IQuestManager>(), GlobalContext.Instance.GetBean<IGameModeManager>());
        var storage = GlobalContext.Instance.GetBean<IStorageManager>();
        var money = storage.Money;
        quests.PlayNow("Casino/Enter");
        var (page, paid) = ((GameRewardView)game.Ask<IGameRewardView>(), "");
        game.Until(() =>
        {
            if (page.IsAlive && page.IsActive())
            {
                game.Run(1);
                game.Show("High Sea paid");
                paid = page.deedText.Value;
            }
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return game.World.Scenes.Find(SceneNames.CasinoHall) is { IsLoaded: true };
        }, within: 40, "The casino");
        Assert.Equal("High Sea", paid);
        game.Run(3);
        game.Show("High Sea inside");
        Assert.Equal((1, GameModeType.Casino, money + 100), (Time.Scale, modes.CurrentGameMode(), storage.Money));
        game.Hold(Keys.S);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 40, "The street");
        game.LetGo(Keys.S);
        game.Run(3);
        game.Show("High Sea outside");
        quests = game.Ask<IQuestManager>();
        Assert.Equal((1, false, true, money + 100), (Time.Scale, quests.HasQuest(), quests.IsQuestFinished("Casino/Enter"), storage.Money));
        Assert.Empty(game.Problems);
    }

    /// <summary>Who dawdles loses. Who has learnt the way wins, though perhaps not at once: rivals don't make way.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Race/1", 10, 13)]
    [InlineData("Race/2", 12, 15)]
    public void A_race_is_won_by_who_has_learnt_it(string race, float first, float second)
    {
        var local = new Local(game);
        List<bool> tries = [];
        foreach (var pace in (ReadOnlySpan<float>)[first, second, 24, 27, 27])
        {
            local.Pace = pace;
            tries.Add(local.Play(race, minutes: 6));
            output.WriteLine($"{pace} m/s: {(tries[^1] ? "won" : "lost")}, {Tell(local.Race)}. {string.Join(' ', local.Done)}");
            if (tries[^1]) break;
        }
        Assert.True(tries.Count > 2 && tries[^1], string.Join(' ', tries));
        // The streets were closed for it.
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        game.Until(() =>
        {
            // What he has won is shown as soon as the boat lies still.
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return traffic.CountMoveCar > 5;
        }, within: 60, "The traffic");
    }

    [Theory]
    [Trait("Length", "Long")]
    [InlineData(22)]
    [InlineData(27)]
    [InlineData(30)]
    public void Whoever_drives_a_race_well_has_company_all_the_way_and_soon_wins(float pace)
    {
        var local = new Local(game) { Pace = pace };
        var won = local.Play("Race/1", minutes: 6) || local.Play("Race/1", minutes: 6);
        // They need a moment to get going.
        var leads = local.Race.Skip(10).Select(static second => second.Where(static one => one.Name != "Player").Min(static one => one.Left) - second.First(static one => one.Name == "Player").Left).ToList();
        var near = (float)leads.Count(static lead => MathF.Abs(lead) < 60) / leads.Count;
        output.WriteLine($"{pace} m/s: {(won ? "won" : "lost")} by {leads[^1]:0} m, somebody near him for {near:0%} of the way");
        Assert.True(won && leads[^1] < 130 && near > 0.6f, $"{leads[^1]:0} m, {near:0%}");
    }

    /// <summary>Nobody is handed a race, and one mistake does not cost it.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void Whoever_crashes_once_can_still_win_and_not_whoever_does_it_again_and_again(int times, bool wins)
    {
        var local = new Local(game) { Crashes = ((float[])[12, 28, 46])[..times] };
        Assert.True(local.Play("Race/1", minutes: 6) == wins, Tell(local.Race));
    }

    /// <summary>How it ended for the player, in seconds from the best rival, and how often the order changed on the way.</summary>
    private static string Tell(List<(string Name, float Left)[]> race)
    {
        const int moment = 10;
        if (race.Count <= moment) return "hardly begun";
        var (end, before) = (race[^1], race[^(moment + 1)]);
        var rival = end.Where(static one => one.Name != "Player").MinBy(static one => one.Left);
        // Who has arrived stands there.
        var first = race.FindIndex(static second => second.Any(static one => one.Name != "Player" && one.Left == 0));
        var pace = (before.First(one => one.Name == rival.Name).Left - rival.Left) / moment;
        var passed = race.Zip(race.Skip(1)).Count(static pair => pair.First.Length == pair.Second.Length && !pair.First.Select(static one => one.Name).SequenceEqual(pair.Second.Select(static one => one.Name)));
        return $"{(first >= 0 ? $"{race.Count - first} s behind the first" : $"{(rival.Left - end.First(static one => one.Name == "Player").Left) / MathF.Max(1, pace):0.0} s before {rival.Name}")}, {passed} changes of place";
    }

    [Fact]
    public void People_wait_with_what_they_have_to_say_until_the_menu_is_closed()
    {
        var (quests, dialog) = (game.Ask<IQuestManager>(), game.Ask<IDialogView>());
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        quests.PlayNow("Tutorial/TutorialQuest");
        game.Run(0.5f);
        Assert.False(dialog.IsActive());
        game.Tap(Keys.Escape);
        game.Until(dialog.IsActive, within: 2, "The dialog");
        game.Run(0.5f);
        quests.FailCurrentQuest();
        game.Run(0.5f);
        Assert.Equal((1, false, true), (Time.Scale, dialog.IsActive(), game.Ask<IDefaultView>().IsActive()));
        var errand = game.World.Scenes.Find<ErrandPanel>()!;
        Assert.Equal(("One Ticket Out", "Lost for now. It waits at its mark."), (errand.questText.Value, errand.errandText.Value));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Nobody_is_told_to_drive_on_in_a_drowned_car()
    {
        var (quests, actors) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<ICurrentActorProcessor>());
        quests.PlayNow("Main/1");
        new Neighbour(game).PlayUntil(() => quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask, 1);
        player.TeleportPlayer(PaneOfGlass.Van.Moved(0, -1.8f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "The van");
        game.Run(1);
        var errand = game.World.Scenes.Find<ErrandPanel>()!.errandText;
        player.TeleportPlayer(new(101, -2, 256), Quaternion.Identity, isForceTeleport: true);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true }, within: 5, "The water");
        game.Run(0.5f);
        Assert.Equal((true, ErrandPanel.DrownedKey), (errand.Element.Object.IsActive, errand.Value));
    }

    /// <summary>He looks at where the first of them lie.</summary>
    /// <param name="x">Metres from the door of the lighthouse to the right of whoever steps out.</param>
    /// <param name="z">Metres ahead.</param>
    [Theory]
    [InlineData(0, 9), InlineData(0, 22), InlineData(-10, 20), InlineData(8, 18)]
    public void Nobody_comes_to_the_lighthouse_out_of_thin_air(float x, float z)
    {
        var (local, quests, npcs) = (new Local(game), game.Ask<IQuestManager>(), game.Ask<INPCManager>());
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        game.Run(0.5f);
        player.FreezeHp(true);
        var place = Spot.Before("Cape Light", z, x);
        player.TeleportPlayer(place.Place, Maths.Euler(0, place.Facing, 0), isForceTeleport: true);
        game.Run(0.5f);
        var first = Foes();
        Assert.Equal(3, first.Count);
        foreach (var id in first.Keys)
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 9999, HitPos = first[id].GetTransform().Position, HitDir = Vector3.UnitZ });
        game.Until(() => Foes().Count == 5, within: 3, "The others");
        var eye = game.Ask<ICameraManager>().GetGameCameraPosition();
        game.Show($"Come {x} {z}");
        foreach (var one in Foes().Values)
            Assert.True(Physics.Line(eye, one.GetTransform().Position + Vector3.UnitY * 1.6f, out _, new(GameLayers.City)), $"{one.GetTransform().Position} is seen from {eye}");
        game.Run(3);
        game.Show($"Run {x} {z}");
        game.Until(() => Foes().Values.Any(one => Vector3.Distance(one.GetTransform().Position, player.GetPlayerPosition()) < 4), within: 12, "The first of them");

        Dictionary<int, IBaseNPCPresenter> Foes()
        {
            Dictionary<int, IBaseNPCPresenter> people = [];
            npcs.GetPresenters(people);
            return people.Where(one => npcs.IsNPCAlive(one.Key) && npcs.GetMapIconTypeForNPC(one.Key) == MapIconType.QuestSpawnedEnemyNPC).ToDictionary();
        }
    }

    [Fact]
    public void Nobody_phones_who_swims()
    {
        var (dialog, ends) = (game.Ask<IDialogView>(), 0);
        player.TeleportPlayer(new(-1070, 0, -757), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        game.Hold(Keys.C);
        game.Until(player.IsUnderWater, within: 6, "Diving");
        game.Run(1);
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, () => ends++);
        game.Run(1);
        Assert.Equal((true, false), (player.IsUnderWater(), dialog.IsActive()));
        game.LetGo(Keys.C);
        game.Hold(Keys.Space);
        game.Until(() => !player.IsUnderWater(), within: 12, "Coming up");
        game.LetGo(Keys.Space);
        game.Run(3);
        Assert.False(dialog.IsActive(), "He has no hand free for a phone.");
        player.TeleportPlayer(Spot.Road(-540, -268).Place, Quaternion.Identity, isForceTeleport: true);
        game.Until(dialog.IsActive, within: 3, "The call");
        while (new Local(game).Read()) { }
        Assert.Equal((1, 1), (ends, Time.Scale));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Who_phones_waits_until_he_is_out_of_the_fire()
    {
        var (dialog, actors) = (game.Ask<IDialogView>(), game.Ask<ICurrentActorProcessor>());
        game.Ask<IBattlefieldManager>().RegisterSource(-1, BfSourceType.NPCShoot, player.GetPlayerPosition() + new Vector3(20, 0, 0), 5);
        Call();
        game.Until(dialog.IsActive, within: 4, "The call after the shot");
        while (new Local(game).Read()) { }
        game.Ask<IQuestManager>().PlayNow("Main/1");
        new Neighbour(game).PlayUntil(() => ((QuestManager)game.Ask<IQuestManager>()).CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask, 1);
        player.TeleportPlayer(PaneOfGlass.Van.Moved(0, -1.8f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "The van");
        actors.IsCurrentActorHasVehicle(out var driver);
        driver!.RepairVehicle(driver.GetVehicleMaxHP() * -0.9f);
        Call();
        driver.RepairVehicle(driver.GetVehicleMaxHP());
        game.Until(dialog.IsActive, within: 1, "The call in the mended van");

        void Call()
        {
            dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, null);
            game.Run(1);
            Assert.False(dialog.IsActive());
        }
    }

    /// <summary>Also when they lose sight of him for a moment, and for longer than he would be spared while others shoot.</summary>
    [Fact]
    public void Nobody_phones_while_the_police_are_at_his_heels()
    {
        var (dialog, police, people) = (game.Ask<IDialogView>(), game.Ask<IPoliceManager>(), game.Ask<INPCManager>());
        player.FreezeHp(true);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, player.GetPlayerPosition());
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", player.GetPlayerPosition() + new Vector3(0, 0.1f, 20), Quaternion.Identity);
        people.SetNPCBehaviour(officer, NPCBehaviourType.Frozen);
        police.PlayerIsHit(officer);
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, null);
        for (var second = 0; second < 20; second += 4)
        {
            police.PlayerIsHit(officer);
            game.Run(4);
            Assert.False(dialog.IsActive(), $"The phone rings after {second} seconds.");
        }
        game.SendEverybodyHome();
        police.ResetCriminalPoints(sendStatistics: false);
        game.Until(dialog.IsActive, within: 4, "The call");
    }

    [Theory]
    [InlineData("Weapon/Melee/Cane", "Weapon/Melee/Bagette", false), InlineData("Weapon/Melee/Bagette", "Weapon/Melee/Cane", true)]
    public void A_gift_takes_the_place_of_what_is_worse(string carried, string gift, bool isInHand)
    {
        var (rewards, slots) = (game.Ask<IRewardManager>(), GlobalContext.Instance.GetBean<ISlotsManager>());
        rewards.GiveReward([new() { RewardName = carried, Count = 1 }]);
        rewards.GiveReward([new() { RewardName = gift, Count = 1 }]);
        Assert.Equal((isInHand, !isInHand, true), (slots.IsItemEquipped(gift), slots.IsItemEquipped(carried), game.Ask<IStorageManager>().IsItemBought(gift)));
    }

    /// <summary>It pays nothing but the kick, and what he has learnt.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_buys_the_kick_gets_his_door_open()
    {
        var (local, storage) = (new Local(game), game.Ask<IStorageManager>());
        var money = storage.Money;
        Assert.True(local.Play("Tutorial/BuyKickAbilityQuest", minutes: 3), string.Join(' ', local.Done));
        Assert.Equal((true, money), (game.Ask<ISlotsManager>().IsItemEquipped(AbilityNames.KickAbility), storage.Money));
        Assert.Empty(game.Problems);
    }

    /// <summary>Who has died while the screen was black is in no quest that runs elsewhere.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_quest_begins_again_only_with_the_player_at_its_start(bool dies, bool isBlownUp)
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        var start = quests.CurrentQuest!.GetStartPointTransform().Position;
        player.TeleportPlayer(start + new Vector3(60, 0, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        quests.AbortCurrentQuest(needRestart: true);
        game.Run(1);
        if (dies) player.CallDie();
        game.Run(0.9f);
        if (isBlownUp) game.Ask<ICurrentActorProcessor>().GetCurrentActor()!.PlayerExplode(new(3, 5, 0), DamageType.Simple, 8, ForceMode.VelocityChange);
        game.Run(1.1f);
        while (local.Read()) { }
        Assert.True(Time.Scale > 0);
        Assert.Equal(!dies, quests.HasQuest());
        if (!dies) Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), start), 0, 6);
        Assert.Empty(game.Problems);
    }

    /// <summary>The key with which he was just jumping goes on, too, but not before he has seen that somebody speaks.</summary>
    [Theory]
    [InlineData(Keys.Space)]
    [InlineData(Keys.Enter)]
    public void Who_is_still_busy_does_not_miss_the_first_words(Keys key)
    {
        var dialog = (DialogView)game.Ask<IDialogView>();
        game.Ask<IQuestManager>().PlayNow("Main/2");
        game.Until(dialog.IsActive, within: 2, "The dialog");
        var first = dialog.dialogText.Value;
        for (var i = 0; i < 4; i++)
        {
            game.Tap(key);
            game.Run(0.2f);
            Assert.Equal(first, dialog.dialogText.Value);
        }
        game.Run(0.7f);
        game.Tap(key);
        game.Run(0.1f);
        Assert.NotEqual(first, dialog.dialogText.Value);
    }

    /// <summary>His hands are free, so the first press counts.</summary>
    [Fact]
    public void Who_has_watched_a_cut_scene_goes_on_with_one_press()
    {
        var (dialog, film) = ((DialogView)game.Ask<IDialogView>(), game.Ask<ICutsceneUIController>());
        film.HideUi();
        game.Run(1);
        film.UnHideUi();
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Seen it?" }, new() { Replica = "Yes." }] }, null);
        game.Run(0.3f);
        game.Tap(Keys.Enter);
        game.Run(0.1f);
        Assert.Equal("Yes.", dialog.dialogText.Value);
    }

    /// <summary>New controls for whoever flies through the air must not take the words from the screen.</summary>
    [Fact]
    public void Who_is_hit_while_people_talk_hears_the_rest()
    {
        var local = new Local(game);
        game.Ask<IQuestManager>().PlayNow("Main/2");
        game.Run(0.5f);
        game.Ask<ICurrentActorProcessor>().GetCurrentActor()!.PlayerExplode(new(3, 5, 0), DamageType.Simple, 8, ForceMode.VelocityChange);
        game.Run(0.5f);
        Assert.True(game.Ask<IDialogView>().IsActive());
        while (local.Read()) { }
        game.Run(0.1f);
        Assert.Equal((1, true), (Time.Scale, game.Ask<IQuestManager>().HasQuest()));
        Assert.Empty(game.Problems);
    }

    /// <summary>It says so on the door.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Nobody_gets_through_to_the_complaints()
    {
        var (local, storage, slots) = (new Local(game), game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        Assert.False(local.Play("Tutorial/KickNPCQuest", minutes: 1));
        game.Run(0.2f);
        Assert.Contains(game.World.Scenes.FindAll<InGameMessage>(), static news => news.messageText.Value == "You own a kick, and left it in the shop.");
        storage.SetItemCount(AbilityNames.KickAbility, 1, false);
        slots.EquipAbilityInSlot(AbilityNames.KickAbility, 0);
        Assert.False(local.Play("Tutorial/KickNPCQuest", minutes: 3));
        Assert.Contains("over@9", string.Join(' ', local.Done));
        Assert.False(game.Ask<IQuestManager>().IsQuestFinished("Tutorial/KickNPCQuest"));
        Assert.Empty(game.Problems);
    }

    /// <summary>Whoever plays badly comes back and wins.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_dies_finds_the_city_as_it_was_and_tries_again()
    {
        var (local, quests, storage) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IStorageManager>());
        for (var tries = 0; tries < 2; tries++)
        {
            quests.PlayNow("Main/2");
            while (local.Read()) { }
            game.Run(2);
            var money = storage.Money;
            Assert.True(quests.HasQuest());
            player.CallDie();
            game.Until(player.IsAlive, within: 20, "Coming back");
            game.Run(1);
            while (local.Read()) { }
            Assert.Equal((false, false, money), (quests.HasQuest(), quests.IsQuestFinished("Main/2"), storage.Money));
        }
        Assert.True(local.Play("Main/2", minutes: 4), string.Join(' ', local.Done));
    }
}
