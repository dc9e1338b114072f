/*
 * Plays single moments of the quests in which something could go wrong, and checks that the game
 * recovers or counts them rightly. Most tests start a quest with PlayNow, call Read until it
 * returns false so that no page holds up the game, and then wait with game.Until for a task, an
 * actor or a page. The player is usually teleported to the spot that matters, followed by a short
 * run before anything is checked. Three tests get their van from BringVan, which leaves the quest
 * at the task of getting into it.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What can go wrong in "The Zelkor" is put right.</summary>
public sealed class ZelkorTests(ITestOutputHelper output) : CityPlay
{
    [Fact]
    public void A_cash_machine_that_flew_away_is_soon_there_again()
    {
        var local = new Local(game);
        game.Ask<IQuestManager>().PlayNow("MiniGame/ATMHacking");
        while (local.Read()) { }
        game.Run(3);
        var place = ((ATMHackingTask)((QuestManager)game.Ask<IQuestManager>()).CurrentQuest!.CurrentTask!).Transform.Position;
        // The task only knows a place, so the machine nearest to it is taken as the one meant.
        var near = game.World.Scenes.FindAll<AtmObject>().MinBy(one => Vector3.Distance(one.Position, place))!;
        Assert.True(near.TryGetPdo(out var machine) && machine.Object.IsActive);
        // Has to come before the velocity is set, which needs the rigid body.
        machine.SetUpRigidBody();
        machine.RigidbodyInstance!.Velocity = new(0, 30, 0);
        game.Run(2);
        // Proves that the machine has come loose. One that had never moved would meet the
        // condition below at once.
        Assert.True(machine.IsAlreadyDynamic);
        game.Until(() => machine is { IsAlreadyDynamic: false, Object.IsActive: true }, within: 8, "Another machine");
    }

    /// <summary>The second pane is as whole as the first, and on the van that has come with it.</summary>
    [Fact]
    public void Who_has_lost_the_chart_gets_another()
    {
        var (quests, stars) = (game.Ask<IQuestManager>(), game.Ask<IGameStarsUIController>());
        for (var time = 0; time < 2; time++)
        {
            // The first round has nothing to fail. The second begins the quest again after a loss.
            if (time > 0) quests.FailCurrentQuest();
            game.Run(1);
            // Between 1 and 4 m from the van's own position, so a pane that lies elsewhere in the
            // city is not accepted.
            Assert.InRange(Vector3.Distance(BringVan().Place, game.World.Scenes.FindAll<MeshView>().Find(static one => one.Object.Name == "Pane")!.Transform.Position), 1, 4);
        }
        quests.CompleteCurrentQuest();
        // The full score shows that the failed first try costs nothing.
        Assert.Equal(100, stars.Score);
    }

    /// <summary>A crash that can be heard costs a strip of tape, however little it does to the van.</summary>
    [Theory]
    [InlineData(2, 100)]
    [InlineData(5, 85)]
    public void Glass_bears_a_touch_but_no_bump(float speed, int score)
    {
        var (place, rotation) = BringVan();
        // Sets him down 1.9 m to the left of the van, in its own directions, where F lets him get
        // in.
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), rotation), rotation, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 15, "The wheel");
        game.Run(1);
        var van = player.GetPlayerTransform().Object.Root;
        // The taxi stands 7 m ahead in the van's own directions, so the van only has to roll
        // straight on.
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Taxi", [], van.Transform.ToWorld(new(0, 0.2f, 7)), van.Transform.Rotation, -1);
        game.Run(0.5f);
        // 75 steps of 0.02 s make 1.5 s. Unhindered, the van covers 3 m at speed 2 and 7.5 m at
        // speed 5. The velocity is set anew in each step, so that neither friction nor the crash
        // slows it for long.
        for (var i = 0; i < 75; i++)
        {
            van.Need<Body>().Velocity = van.Transform.Forward * speed;
            game.Run(0.02f);
        }
        game.Ask<IQuestManager>().CompleteCurrentQuest();
        Assert.Equal(score, game.Ask<IGameStarsUIController>().Score);
    }

    /// <summary>A goal counts only with the mayor beside him. His enemies attack her as well, and she beats them without help.</summary>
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
        // He has stood at the bridge for two seconds without her, and the task must still be open.
        Assert.IsType<MoveToTask>(quests.CurrentQuest.CurrentTask);
        game.Until(() => quests.CurrentQuest.CurrentTask is KillQuestNPCTask, within: 60, "The mayor at the bridge");
        // He leaves the fight to her and steps back.
        player.FreezeHp(true);
        // Ten metres back, and unhurt whatever hits him, so that the fight is decided without him.
        player.TeleportPlayer(player.GetPlayerPosition() - Vector3.UnitZ * 10, Quaternion.Identity, isForceTeleport: true);
        var panel = game.World.Scenes.Find<TeamMateHPBarController>()!;
        var (seconds, isMeant) = (0f, false);
        Dictionary<int, IBaseNPCPresenter> around = [];
        // Ends as soon as the task changes, or after 90 s at the latest. The counter lives outside
        // the loop because it is written out below.
        for (; seconds < 90 && quests.CurrentQuest?.CurrentTask is KillQuestNPCTask; seconds += 0.5f)
        {
            game.Run(0.5f);
            npcs.GetPresenters(around);
            // Once true it stays true: it is enough that one enemy aimed at her at one of the
            // half-second looks.
            isMeant |= npcs.GetTeammateTransform() is { } mayor && around.Keys.Select(id => npcs.Find(id)!.BehaviourController)
                .Any(foe => foe.CurrentBehaviourType == NPCBehaviourType.ChaseAndAttackPlayerAndTeammate && foe.GetNPCController().GetShootTarget() == mayor);
        }
        output.WriteLine($"{seconds} s, her health {panel.hpSlider.Share}, {quests.CurrentQuest?.CurrentTask}");
        // If the time has run out, the task is still the fight, and this fails.
        Assert.IsType<MoveToTask>(quests.CurrentQuest?.CurrentTask);
        Assert.True(isMeant);
        Assert.InRange(panel.hpSlider.Share, 0.5f, 1);
    }

    /// <summary>Players who come in from the street must not stand among the clerks.</summary>
    [Fact]
    public void One_talks_to_Ola_across_her_desk()
    {
        var (quests, dialog) = (game.Ask<IQuestManager>(), game.Ask<IDialogView>());
        // Metres to the side of the middle, so he comes in at -5, -7 and -3.
        foreach (var aside in (ReadOnlySpan<float>)[0, -2, 2])
        {
            quests.PlayNow("Main/4");
            game.Run(1);
            player.TeleportPlayer(Spot.Before("Port Authority", 1.6f, -5 + aside).Place, Quaternion.Identity, isForceTeleport: true);
            game.Until(dialog.IsActive, within: 5, "Her words");
            game.Run(0.5f);
            game.Show($"Ola {aside}");
            var desk = Spot.Before("Port Authority", -1, -5);
            // The product is positive if he stands on the side to which the desk faces. With the
            // desk at z = 10 facing along Z, a player at z = 12 gives 2, and one at z = 9 gives
            // -1.
            Assert.True(Vector3.Dot(player.GetPlayerPosition() - desk.Place, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, desk.Facing, 0))) > 0, $"{aside}: at {player.GetPlayerPosition()}");
            // The talk and the quest are both ended, so that the next round starts from the
            // beginning.
            game.Ask<IDialogUIController>().BreakOff();
            quests.FailCurrentQuest();
        }
    }

    /// <summary>A player who jumps through a mark has reached it, even if he lands beyond it.</summary>
    [Fact]
    public void A_leap_through_the_mark_counts()
    {
        var quests = (QuestManager)game.Ask<IQuestManager>();
        quests.PlayNow("Main/4");
        game.Run(1);
        var mark = Assert.IsType<MoveToTask>(quests.CurrentQuest!.CurrentTask);
        // Kept before the mark is raised by 1.4 m and its radius set to 1 m. Somebody who stands
        // on the ground below is then 0.4 m short of it, and only a jump takes him in.
        var ground = mark.Transform.Position;
        (mark.Transform.Position, mark.radiusPointDetect) = (ground + new Vector3(0, 1.4f, 0), 1);
        player.TeleportPlayer(ground, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        // Standing below must not count, or the jump would prove nothing.
        Assert.Same(mark, quests.CurrentQuest.CurrentTask);
        game.Tap(Keys.Space);
        game.Until(game.Ask<IDialogView>().IsActive, within: 4, "Her words");
    }

    /// <summary>After the story the city offers the quests that he has left out.</summary>
    [Fact]
    public void Whoever_has_heard_the_story_reads_that_it_is_told()
    {
        var (local, quests, errand) = (new Local(game), game.Ask<IQuestManager>(), game.World.Scenes.Find<ErrandPanel>()!);
        var station = GlobalContext.Instance.GetBean<IStation>();
        quests.PlayNow("Main/4");
        game.Run(0.5f);
        // There has to be a spot during the quest, or its absence after the end would say nothing.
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
        // The closing words only stay for a while. After that the panel has to name the next open
        // quest.
        game.Run(15);
        Assert.NotEqual("Valid Today", errand.questText.Value);
        Assert.Equal(quests.GetNextQuest(out _)?.Name, errand.questText.Value);
    }

    /// <summary>He wears a jetpack, with which Space would not open a parachute.</summary>
    [Fact]
    public void Who_flies_with_the_post_has_a_parachute_whatever_he_wears()
    {
        var (local, storage, slots) = (new Local(game), game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        storage.SetItemCount(UsableType.Jetpack, 1, false);
        slots.EquipItem(UsableType.Jetpack);
        game.Ask<IQuestManager>().PlayNow("Additional/Parashute");
        while (local.Read()) { }
        // Only the plane takes him above 200 m, so the height tells that he is in the air.
        game.Until(() => player.GetPlayerPosition().Y > 200, within: 20, "The plane");
        game.Run(1);
        game.Tap(Keys.Space);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IParachutePlayerActor, within: 2, "The parachute");
        // A player who gives up in the air still has to get down.
        game.Ask<IQuestManager>().AbortCurrentQuest(needRestart: false);
        // Giving up may stop the time, so the parachute is only checked after it has run again for
        // two seconds.
        game.Until(() => Time.Scale > 0, within: 10, "The sky");
        game.Run(2);
        Assert.IsAssignableFrom<IParachutePlayerActor>(game.Ask<ICurrentActorProcessor>().GetCurrentActor());
    }

    /// <summary>He comes down there by himself, whatever he has caught.</summary>
    [Fact]
    public void Who_has_let_the_letters_go_comes_down_at_the_door()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Additional/Parashute");
        while (local.Read()) { }
        game.Until(() => player.GetPlayerPosition().Y > 200, within: 20, "The plane");
        game.Run(1);
        game.Tap(Keys.Space);
        // Also true if there is no quest any more, but then the next line fails, since it needs
        // the task that follows.
        game.Until(() => quests.CurrentQuest?.CurrentTask is not PickingPointsOnParachute, within: 70, "The ground");
        var door = ((MoveToTask)quests.CurrentQuest!.CurrentTask!).Transform.Position;
        // He touches no key after opening the parachute, so he has to land and get back on his
        // feet unaided.
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 5, "His feet");
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), door), 0, 12);
    }

    [Fact]
    public void The_chart_fades_with_the_van_that_the_camera_stands_in()
    {
        var (van, rotation) = BringVan();
        // Single fails if there is more than one pane, so the opacity below is surely that of the
        // one in this van.
        var chart = game.World.Scenes.FindAll<MeshView>().Single(static view => view.Object.Name == "Pane");
        Assert.Equal(1, chart.Opacity);
        // He stands 3.4 m ahead of the van and faces the same way, so the camera, reset to its
        // place behind him, ends up inside it.
        player.TeleportPlayer(van + Vector3.Transform(new(0, 0, 3.4f), rotation), rotation, isForceTeleport: true);
        game.Ask<ICameraManager>().GetCurrentMode().ResetCameraToDefaultPosition();
        game.Run(1);
        Assert.Equal(0, chart.Opacity);
    }

    [Fact]
    public void Nobody_is_told_to_drive_on_in_a_drowned_car()
    {
        var (quests, actors) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<ICurrentActorProcessor>());
        quests.PlayNow("Main/1");
        // Plays on until the quest asks him to get into the van, which has to be there before he
        // is put beside it.
        new Neighbour(game).PlayUntil(() => quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask, 1);
        player.TeleportPlayer(PaneOfGlass.Van.Moved(0, -1.8f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "The van");
        game.Run(1);
        var errand = game.World.Scenes.Find<ErrandPanel>()!.errandText;
        // He is at the wheel, so the van goes into the water with him.
        player.TeleportPlayer(new(101, -2, 256), Quaternion.Identity, isForceTeleport: true);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true }, within: 5, "The water");
        game.Run(0.5f);
        // The hint has to be visible as well as right, so both are compared together.
        Assert.Equal((true, ErrandPanel.DrownedKey), (errand.Element.Object.IsActive, errand.Value));
    }

    /// <summary>He looks at where the first of them lie.</summary>
    /// <param name="x">Metres from the door of the lighthouse to the right, as seen by somebody who steps out.</param>
    /// <param name="z">Metres ahead.</param>
    [Theory]
    [InlineData(0, 9), InlineData(0, 22), InlineData(-10, 20), InlineData(8, 18)]
    public void Nobody_comes_to_the_lighthouse_out_of_thin_air(float x, float z)
    {
        var (local, quests, npcs) = (new Local(game), game.Ask<IQuestManager>(), game.Ask<INPCManager>());
        // They come across a street, where a car can run them over.
        ((TrafficManager)game.Ask<ITrafficManager>()).IsEnabled = false;
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        game.Run(0.5f);
        player.FreezeHp(true);
        var place = Spot.Before("Cape Light", z, x);
        player.TeleportPlayer(place.Place, Maths.Euler(0, place.Facing, 0), isForceTeleport: true);
        game.Run(0.5f);
        // A copy of those alive now. Foes builds a new dictionary with each call, so this one does
        // not change while they fall.
        var first = Foes();
        Assert.Equal(3, first.Count);
        foreach (var id in first.Keys)
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 9999, HitPos = first[id].GetTransform().Position, HitDir = Vector3.UnitZ });
        // The dead are not counted, so these five have all come after the first three.
        game.Until(() => Foes().Count == 5, within: 3, "The others");
        var eye = game.Ask<ICameraManager>().GetGameCameraPosition();
        game.Show($"Come {x} {z}");
        // Here a hit is what is wanted: something of the city has to stand between the camera and
        // a point 1.6 m above the feet of each newcomer.
        foreach (var one in Foes().Values)
            Assert.True(Physics.Line(eye, one.GetTransform().Position + Vector3.UnitY * 1.6f, out _, new(GameLayers.City)), $"{one.GetTransform().Position} is seen from {eye}");
        game.Run(3);
        game.Show($"Run {x} {z}");
        // Being hidden is not enough. One of them must also find a way to him, to within 4 m.
        game.Until(() => Foes().Values.Any(one => Vector3.Distance(one.GetTransform().Position, player.GetPlayerPosition()) < 4), within: 12, "The first of them");

        Dictionary<int, IBaseNPCPresenter> Foes()
        {
            Dictionary<int, IBaseNPCPresenter> people = [];
            npcs.GetPresenters(people);
            return people.Where(one => npcs.IsNPCAlive(one.Key) && npcs.GetMapIconTypeForNPC(one.Key) == MapIconType.QuestSpawnedEnemyNPC).ToDictionary();
        }
    }

    /// <summary>Begins the quest with the chart, and tells where its van stands.</summary>
    private (Vector3 Place, Quaternion Rotation) BringVan()
    {
        var (local, quests, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<ISmartCarManager>());
        quests.PlayNow("Main/1");
        // Pages can come up one after another, so they are closed at each check until the van's
        // task has begun.
        game.Until(() =>
        {
            while (local.Read()) { }
            return quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask;
        }, within: 10, "The van");
        game.Run(0.5f);
        List<int> near = [];
        cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 60, near);
        // Find gives 0 if none of the vehicles within 60 m belongs to the quest. The test stops
        // here if no vehicle is known under the number.
        Assert.True(cars.GetVehiclePositionAndRotation(near.Find(quests.IsIDQuestVehicle), out var place, out var rotation));
        return (place, rotation);
    }
}
