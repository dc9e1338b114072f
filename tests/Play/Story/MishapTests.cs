namespace Ostrel.Zelkor.Play;

/// <summary>A mishap may cost the player a quest, but no quest may wait for ever for something that is gone.</summary>
public sealed class MishapTests : CityPlay
{
    private readonly QuestManager quests;
    private readonly IVehicleManager[] owners;

    public MishapTests() =>
        (quests, owners) = ((QuestManager)game.Ask<IQuestManager>(), [game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()]);

    /// <summary>Where a quest waits for a vehicle, something happens to all that it has brought.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void No_quest_waits_for_a_vehicle_that_nobody_can_reach(bool isBlownUp)
    {
        var (skipper, dialer, stuck, tried) = (new Skipper(game), game.Ask<IUniversalDialer>(), new List<string>(), 0);
        player.FreezeHp(true);
        foreach (var quest in quests.questLinesList.QuestLines.SelectMany(static line => line.questList))
        {
            var tasks = quest.tasksPrefab.Sample.FindAll<IQuestTask>(inactive: true);
            for (var task = 0; task < tasks.Count; task++)
            {
                if (tasks[task] is not (GetIntoSpawnedCarTask or GetIntoCarTask or WaitAttachAerostatCar)) continue;
                // The second balloon is only needed if the first one has burst.
                if (!skipper.Reach(quest, task)) continue;
                game.Run(1);
                foreach (var id in FindVehicles(quests.IsIDQuestVehicle))
                    if (isBlownUp) dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1e6f, DamageType = DamageType.Fire });
                    else if (FindOwner(id) is var owner and not ISpecialVehicleManager) Sink(owner, id);
                game.Run(3);
                tried++;
                if (quests.HasQuest() && FindVehicles(IsAwaited).Count == 0) stuck.Add($"{quest.GetQuestId()}: {tasks[task].GetType().Name}");
                quests.FailCurrentQuest();
                game.Run(0.5f);
            }
        }
        Assert.True(tried > 9 && stuck.Count == 0, $"{tried} tried. {string.Join(", ", stuck)}");
    }

    /// <summary>The player drives off while the robot still stands up.</summary>
    [Fact]
    public void A_robot_that_stands_up_unseen_is_not_lost()
    {
        Assert.True(new Skipper(game).Reach(quests.questLinesList.QuestLines.SelectMany(static line => line.questList).First(static one => one.GetQuestId() == "Shoot/2"), 5));
        var robot = Assert.IsType<KillQuestNPCTask>(quests.CurrentQuest!.CurrentTask).Robots[0];
        game.Run(1);
        player.TeleportPlayer(Spot.Road(-655, 405).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(5);
        Assert.True(game.Ask<ITransformerManager>().TryGetPositionObjectById(robot, out _));
    }

    private bool IsAwaited(int id)
    {
        var owner = FindOwner(id);
        owner.GetVehiclePositionAndRotation(id, out var place, out _);
        return (quests.GetWantedVehicle() is { } model ? owner.GetVehicleInfo(id)!.GetName() == model : quests.IsIDQuestVehicle(id))
            && (owner is ISpecialVehicleManager || !game.Ask<IWaterManager>().IsInWater(place + Vector3.UnitY));
    }

    private static void Sink(IVehicleManager owner, int id)
    {
        var car = owner.RemoveVehicleControl(id)!;
        car.LastWorldPosition = new(-1100, -2, -225);
        owner.AddVehicleControl(car);
    }

    private IVehicleManager FindOwner(int id) => owners.First(owner => owner.IsContainsParentId(id));

    private List<int> FindVehicles(Func<int, bool> fits)
    {
        List<int> all = [], some = [];
        foreach (var owner in owners)
        {
            owner.GetIDsInSphereNonAlloc(Vector3.Zero, 5000, some);
            all.AddRange(some.Where(fits));
            some.Clear();
        }
        return all;
    }
}
