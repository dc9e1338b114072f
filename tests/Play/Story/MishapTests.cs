/*
 * Brings a quest to a chosen task, disturbs what that task depends on, and checks how the quest
 * answers. A test reaches its task through a Skipper, mostly by way of the private Reach, then
 * harms, drowns or moves something with Mischief or the player manager. Game time has to run after
 * the mishap and before the check, because the tasks only notice it while the game runs. The first
 * test walks through the quest lines and gathers its failures, with FindVehicles and IsAwaited
 * telling it what is still of use; the others play one situation each.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A mishap may cost the player a quest, but no quest may wait for ever for something that is gone.</summary>
public sealed class MishapTests : CityPlay
{
    private readonly QuestManager quests;
    private readonly IVehicleManager[] owners;
    private readonly Mischief mischief;

    public MishapTests() => (quests, owners, mischief) = ((QuestManager)game.Ask<IQuestManager>(),
        [game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()], new(game));

    /// <summary>Where a quest waits for a vehicle, something happens to all that it has brought.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void No_quest_waits_for_a_vehicle_that_nobody_can_reach(bool isBlownUp)
    {
        var (skipper, stuck, tried) = (new Skipper(game), new List<string>(), 0);
        player.FreezeHp(true);
        foreach (var quest in quests.questLinesList.QuestLines.SelectMany(static line => line.questList))
        {
            // The position in this list is what the skipper is given as the task's number, so it
            // must be searched for here just as in the private Reach, inactive tasks included.
            var tasks = quest.tasksPrefab.Sample.FindAll<IQuestTask>(inactive: true);
            for (var task = 0; task < tasks.Count; task++)
            {
                if (tasks[task] is not (GetIntoSpawnedCarTask or GetIntoCarTask or WaitAttachAerostatCar)) continue;
                // The second balloon is only needed if the first one has burst.
                if (!skipper.Reach(quest, task)) continue;
                game.Run(1);
                var brought = FindVehicles(quests.IsIDQuestVehicle);
                // The blast strikes whatever was brought, but special vehicles are not put into
                // the sea: IsAwaited counts them as within reach even on water, so for them that
                // would be no mishap.
                if (isBlownUp) mischief.Harm(brought, 20);
                else mischief.Put(brought.Where(id => mischief.FindOwner(id) is not ISpecialVehicleManager), static _ => Mischief.Sea);
                game.Run(3);
                tried++;
                // A quest passes if it has ended, or if a vehicle that would do is still within
                // reach, be it a new one. Only a quest that runs on with none left is stuck.
                if (quests.HasQuest() && FindVehicles(IsAwaited).Count == 0) stuck.Add($"{quest.GetQuestId()}: {tasks[task].GetType().Name}");
                quests.FailCurrentQuest();
                game.Run(0.5f);
            }
        }
        // A task that cannot be reached is skipped without a word, so an empty list proves
        // something only if at least ten were really tried. All failures are named together.
        Assert.True(tried > 9 && stuck.Count == 0, $"{tried} tried. {string.Join(", ", stuck)}");
    }

    /// <summary>The player drives off while the robot still stands up.</summary>
    [Fact]
    public void A_robot_that_stands_up_unseen_is_not_lost()
    {
        Reach<KillQuestNPCTask>("Shoot/2");
        // The id is kept from before he leaves, so that the last line asks for this very robot and
        // not for one that has taken its place.
        var robot = Assert.IsType<KillQuestNPCTask>(quests.CurrentQuest!.CurrentTask).Robots[0];
        game.Run(1);
        player.TeleportPlayer(Spot.Road(-655, 405).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(5);
        Assert.True(game.Ask<ITransformerManager>().TryGetPositionObjectById(robot, out _));
    }

    /// <summary>The clip may be filled in another way while he is asked to load it. That of his other gun does not matter.</summary>
    [Fact]
    public void Whoever_has_a_full_gun_need_not_load_it()
    {
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        storage.SetItemCount("Ammo/9mm", 60, false);
        // The pistol comes second and so is the one in hand when the tutorial begins. The other
        // gun's clip is not touched again and must not hold the task up.
        foreach (var gun in new[] { "Weapon/SMG/Chick", "Weapon/Pistol/G71" })
        {
            storage.SetItemCount(gun, 1, false);
            slots.EquipItem(gun);
            game.Run(0.5f);
            game.Ask<IInventoryManager>().ReplaceWeapon(game.Ask<IInventoryManager>().GetEquippedWeapons().FindIndex(one => one.GetName() == gun));
            game.Tap(Keys.MouseLeft, 1);
        }
        Reach<ReloadTask>("Tutorial/TutorialQuest");
        var task = quests.CurrentQuest!.TaskNumber;
        game.Run(2);
        Assert.Equal(task, quests.CurrentQuest.TaskNumber);
        // The clip's contents are an item in the storage, so this fills it without the key for
        // loading. The task has to see the new count by itself; the two seconds before show that
        // it does not simply run out.
        storage.SetItemCount(storage.GetAmmoTypeCartridge("Weapon/Pistol/G71"), game.Ask<IInventoryManager>().GetCartridgeClipSize(), false);
        game.Run(0.5f);
        Assert.NotEqual(task, quests.CurrentQuest.TaskNumber);
    }

    /// <summary>He drives into the sea and swims away, and the man in black comes after him.</summary>
    [Fact]
    public void Whoever_follows_him_into_the_sea_has_lost_him()
    {
        Reach<AvoidingChaseCarTask>("Main/3");
        player.TeleportPlayer(Mischief.Sea + new Vector3(-40, 0, 0), Quaternion.Identity, isForceTeleport: true);
        // The pursuer lands forty units from the player, so it is the water and not the distance
        // that must end the chase.
        mischief.Put([((AvoidingChaseCarTask)quests.CurrentQuest!.CurrentTask!).CarId], static _ => Mischief.Sea);
        game.Run(1);
        Assert.IsNotType<AvoidingChaseCarTask>(quests.CurrentQuest?.CurrentTask);
        // The check above would also pass if there were no quest at all. Losing the pursuer must
        // lead on to the next task, not to failure.
        Assert.True(quests.HasQuest());
    }

    /// <summary>He has shot the man in black, and stays beside his car for a while.</summary>
    [Fact]
    public void A_pursuer_without_a_driver_catches_nobody()
    {
        Reach<AvoidingChaseCarTask>("Main/3");
        var chase = (AvoidingChaseCarTask)quests.CurrentQuest!.CurrentTask!;
        Assert.True(mischief.ShootDrivers([chase.CarId]));
        game.Run(2);
        var car = chase.Car!.Value;
        // The direction from the car to the player is laid flat and made eight units long, with a
        // little height added. If he stood thirty units east of the car, he ends eight units east
        // of it.
        var beside = Maths.Normalise((player.GetPlayerPosition() - car) with { Y = 0 }) * 8 + Vector3.UnitY * 0.3f;
        player.TeleportPlayer(car + beside, Quaternion.Identity, isForceTeleport: true);
        // Two seconds more than the task's own limit, so a count that still ran would have ended
        // it by now.
        game.Run(chase.maxFailTime + 2);
        Assert.Same(chase, quests.CurrentQuest?.CurrentTask);
        // Measured again after the wait: had he or the car moved apart, the task's patience would
        // prove nothing.
        Assert.True(Vector3.Distance(player.GetPlayerPosition(), chase.Car!.Value) < chase.minDistance);
        player.TeleportPlayer(Mischief.FarFrom(car), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        Assert.True(quests.HasQuest() && quests.CurrentQuest!.CurrentTask is not AvoidingChaseCarTask);
    }

    private void Reach<T>(string id) where T : AbstractTask
    {
        var quest = quests.questLinesList.QuestLines.SelectMany(static line => line.questList).First(one => one.GetQuestId() == id);
        var task = quest.tasksPrefab.Sample.FindAll<IQuestTask>(inactive: true).FindIndex(static task => task is T);
        Assert.True(new Skipper(game).Reach(quest, task, new(game)));
    }

    /// <summary>
    /// If the quest wants a model, any vehicle of that name will do, whoever owns it; otherwise it
    /// must be one of the quest's own. Water is looked for one unit above the vehicle's position,
    /// so a car in a puddle still counts. The id must belong to a vehicle that has an owner.
    /// </summary>
    private bool IsAwaited(int id)
    {
        var owner = mischief.FindOwner(id)!;
        owner.GetVehiclePositionAndRotation(id, out var place, out _);
        return (quests.GetWantedVehicle() is { } model ? owner.GetVehicleInfo(id)!.GetName() == model : quests.IsIDQuestVehicle(id))
            && (owner is ISpecialVehicleManager || !game.Ask<IWaterManager>().IsInWater(place + Vector3.UnitY));
    }

    private List<int> FindVehicles(Func<int, bool> fits)
    {
        List<int> all = [], some = [];
        foreach (var owner in owners)
        {
            // The sphere about the origin is meant to take in the whole city. The list is emptied
            // after each owner, so that his vehicles are not added again with the next one's.
            owner.GetIDsInSphereNonAlloc(Vector3.Zero, 5000, some);
            all.AddRange(some.Where(fits));
            some.Clear();
        }
        return all;
    }
}
