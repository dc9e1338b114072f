/*
 * Brings a quest to its end by the shortest way: it looks at the type of the current task and
 * teleports, strikes or calls a manager until the task gives way. Play and PlayUntil share one
 * rhythm: Read deals with whatever has stopped the clock, Do takes one step, and a tenth of a
 * second passes so that the quest can notice. Do boards a marked vehicle before it considers the
 * task itself. The steps share the dictionary of people, which must be filled before anyone in it
 * is struck by id alone, and the last goal, by which GoTo knows whether he has been sent there
 * already.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Plays quests in a hurry: stands wherever he has to go, and nobody takes more than one blow from him.</summary>
internal sealed class Neighbour(Game game)
{
    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly INPCManager npcs = game.Ask<INPCManager>();
    private readonly QuestManager quests = (QuestManager)game.Ask<IQuestManager>();
    /// <summary>
    /// Holds whichever crowd was looked at last, be it NPCs, bosses or passers-by. The Strike
    /// without a place finds its target here and throws if the id is missing.
    /// </summary>
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    /// <summary>
    /// The last goal that he was sent to; see GoTo.
    /// </summary>
    private Vector3 wanted;
    /// <summary>
    /// Counts screens read in a row while the clock stands. It starts again from zero as soon as
    /// time runs, so a long quest with many talks does not use it up.
    /// </summary>
    private int reads;

    /// <summary>Every task that he met, in order.</summary>
    public List<string> Done { get; } = [];

    /// <summary>Plays until the quest has ended, with a picture of each task if anyone wants to see them. True if he has won.</summary>
    public bool Play(string quest, float minutes)
    {
        Done.Clear();
        quests.PlayNow(quest);
        IQuestTask? shown = null;
        // Time is counted in steps of a tenth of a second, so eight minutes give about 4800. A
        // screen that is read costs a step too, but the half second after a new task is not
        // counted.
        for (var left = minutes * 60; left > 0; left -= 0.1f)
        {
            if (Read()) continue;
            if (quests.CurrentQuest?.CurrentTask is not { } task) break;
            // Tasks are compared as objects and not by type, so two of the same kind in a row are
            // both noted.
            if (task != shown)
            {
                shown = task;
                Done.Add(task.GetType().Name);
                game.Run(0.5f);
                game.Show($"{quest.Replace('/', '-')} {Done.Count:00} {Done[^1]}");
            }
            Do(task);
            game.Run(0.1f);
        }
        // Asked before the quest is failed, which is only there to clear away one that has run out
        // of time. What then remains on the screen is read, so that the next quest can begin with
        // the clock running.
        var won = quests.IsQuestFinished(quest);
        quests.FailCurrentQuest();
        while (Read()) { }
        return won;
    }

    /// <summary>Plays the present quest as far as this.</summary>
    public void PlayUntil(Func<bool> holds, float minutes)
    {
        // Unlike Play, this neither starts nor ends a quest. If there is no task at the moment it
        // simply lets time pass, as the condition may come true after the quest is over.
        for (var left = minutes * 60; !holds(); left -= 0.1f)
        {
            Assert.True(left > 0, $"It did not happen during {quests.CurrentQuest?.CurrentTask}.");
            if (Read()) continue;
            if (quests.CurrentQuest?.CurrentTask is { } task) Do(task);
            game.Run(0.1f);
        }
    }

    /// <summary>Dies, wakes up and hears what there is to say about it.</summary>
    public void Fall()
    {
        player.CallDie();
        game.Until(player.IsAlive, within: 20, "Coming back");
        game.Run(0.5f);
        // At most twenty rounds, each of which reads a screen or waits half a second. Whether the
        // quest has really gone is for the caller to check.
        for (var left = 20; quests.HasQuest() && left > 0; left--)
            if (!Read()) game.Run(0.5f);
    }

    /// <summary>How many of the arena's crowd stand.</summary>
    public int CountLate()
    {
        npcs.GetPresenters(people);
        return people.Keys.Count(IsLate);
    }

    /// <summary>Reads everything that has to be read, and takes pictures of it.</summary>
    private bool Read()
    {
        // A clock that stands still is the only sign that something waits to be read. One call
        // gives one Enter, so callers ask again until they hear false.
        if (Time.Scale > 0)
        {
            reads = 0;
            return false;
        }
        // The fortieth screen in a row fails the test and names the views that are open, instead
        // of pressing Enter for ever.
        Assert.True(++reads < 40, $"Nothing goes on after {string.Join(' ', Done)}: {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}");
        game.Run(0.7f);
        game.Show($"{quests.CurrentQuest?.GetQuestId().Replace('/', '-') ?? "After"} {Done.Count:00} read {Time.UnscaledNow:0000}");
        game.Tap(Keys.Enter);
        return true;
    }

    private void Do(IQuestTask task)
    {
        if (!player.IsAlive()) return;
        // He is healed at each step, so he falls only if he loses all his health between two of
        // them.
        player.HealPlayer(1000);
        // Boarding uses up the step. The task is looked at again in the next one, when he may be
        // sitting in the vehicle.
        if (GetIn()) return;
        // The order of the cases matters. Those with a condition stand before the plain GoalTask,
        // which takes them over when the condition fails: a driver who is still far from a point
        // for walkers is first put there, and gets out in the next step.
        switch (task)
        {
            case GetOutToPointTask or MoveToTask { onlyAsPedestrian: true }
                when player.IsPlayerCarDrive() && Vector3.Distance(player.GetPlayerPosition(), ((GoalTask)task).Transform.Position) < 4:
                GetOut();
                break;
            // The companion is set beside him at each step, even when GoTo finds him there
            // already, because the task waits for both.
            case MoveToTask { waitForMate: not null } goal when npcs.GetTeammateTransform() is { } mate:
                GoTo(goal.Transform.Position);
                mate.Position = player.GetPlayerPosition() + Vector3.UnitX;
                break;
            case BringAerostatCarTo tow:
                foreach (var id in GetVehicles()) quests.GetActionReceiver().AerostatBind(id);
                GoTo(tow.Transform.Position);
                break;
            case KickDownTask when player.IsPlayerCarDrive():
                GetOut();
                break;
            case KickDownTask door when Vector3.Distance(player.GetPlayerPosition(), door.Transform.Position) < 2.5f:
                // The kick may lie in any slot, so the key is worked out from it: slot 0 gives the
                // key 1, slot 2 the key 3. First throws if he has no kick equipped.
                Dictionary<AbilityInfo, int> slots = [];
                game.Ask<ISlotsManager>().GetAllEqippedAbilities(slots);
                game.Tap(Keys.Digit1 + slots.First(static slot => slot.Key.GetName() == AbilityNames.KickAbility).Value);
                break;
            case GoalTask goal:
                GoTo(goal.Transform.Position);
                break;
            case ReloadTask:
                game.Tap(Keys.R);
                break;
            case WaitAttachAerostatCar:
                // A car that already hangs or lies in the water is passed over. For the others he
                // stands twelve units aside and the balloon is fastened by a direct call, so no
                // aim is needed.
                foreach (var id in GetVehicles())
                    if (quests.Vehicles().GetQuestVehicleStatusById(id) is { IsAttachToAerostat: false } car
                        && !game.Ask<IWaterManager>().IsInWater(car.CurrentPosition))
                    {
                        GoTo(car.CurrentPosition + Vector3.UnitX * 12);
                        game.Ask<IUniversalDialer>().Dial<IAerostatAttacherManager>(id).AttachAerostat(id, car.CurrentPosition + Vector3.UnitY * 1.5f);
                    }
                break;
            case AvoidingChaseCarTask { Car: { } chaser }:
                GoTo(Mischief.FarFrom(chaser));
                break;
            // The van is in no crowd that was looked up, so its place has to be handed over with
            // the blow.
            case DestroyMoveCarTask { Car: { } van } hunt:
                Strike(hunt.CarId, 1e6f, van);
                break;
            // Between 25 and 90 units he only watches. Otherwise he goes to the point four places
            // before the one nearest to the van: from the seventh (6) to the third (2), and from
            // the third (2) to the first, since 2 - 4 is raised to 0.
            case SpyingCarTask { Car: { } van } spying when Vector3.Distance(van, player.GetPlayerPosition()) is > 90 or < 25:
                var nearest = Array.IndexOf(spying.wayPoints, spying.wayPoints.MinBy(point => Vector3.Distance(point.Position, van)));
                GoTo(spying.wayPoints[Math.Max(0, nearest - 4)].Position);
                break;
            case RaceTask race when race.Rests.Any(static one => one.Name == "Player"):
                // One point for a step, so that they are passed in their order.
                GoTo(race.Ahead.First().Position);
                break;
            case CustomScenarioTask:
                // The ids are copied first, because an action may change the cache, and a
                // collection that changes during its own loop throws.
                foreach (var id in quests.People().GetIdCache().ToList()) quests.GetActionReceiver().KickAction(id);
                break;
            case ShakeOffPoliceTask when game.Ask<IPoliceManager>().CurrentCriminalStars() > 0:
                game.Ask<IPoliceManager>().ResetCriminalPoints(sendStatistics: false);
                break;
            // FirstOrDefault gives 0 when no robot can be found, and "> 0" then turns the case
            // down. The next one takes over and looks for people to fight instead.
            case KillQuestNPCTask { Robots: var robots }
                when robots.FirstOrDefault(id => game.Ask<ITransformerManager>().TryGetPositionObjectById(id, out _)) is > 0 and var robot:
                game.Ask<ITransformerManager>().TryGetPositionObjectById(robot, out var stands);
                GoTo(stands + Vector3.UnitX * 5);
                Strike(robot, 1e6f, stands);
                break;
            case KillQuestNPCTask or KillNPCFactionTask or CollectItemTask:
                Fight();
                break;
            case KillBossTask:
                game.Ask<IBossManager>().GetPresenters(people);
                foreach (var boss in people.Keys) Strike(boss, 100);
                break;
            case NpcWaveGeneratorTask:
                npcs.GetPresenters(people);
                // Only the first that fits is struck in a step; the crowd is read again before the
                // next blow.
                foreach (var id in people.Keys)
                    if (IsLate(id))
                    {
                        Strike(id, 1000);
                        break;
                    }
                break;
            case PickingPointsOnParachute letters:
                // The first letter that is still active is the goal, and the finish once none is
                // left.
                GoTo((letters.itemsPositions.FirstOrDefault(static letter => letter.Object.IsActive) ?? letters.finishPoint).Position - Vector3.UnitY);
                break;
        }
    }

    /// <summary>Beats one enemy at a time, and picks up the things that they drop.</summary>
    private void Fight()
    {
        // It may lie too far away to be seen.
        if (quests.CurrentQuest?.CurrentTask is CollectItemTask { Dropped: [var thing, ..] })
        {
            GoTo(thing.Place);
            return;
        }
        // Emptied first, as passers-by from FightAtHome may still be in it.
        people.Clear();
        npcs.GetPresenters(people);
        foreach (var id in people.Keys)
        {
            // The icon on the map tells the quest's enemies from other NPCs. The dead are left
            // out, or he would strike the same one for ever.
            if (npcs.GetMapIconTypeForNPC(id) != MapIconType.QuestSpawnedEnemyNPC || !npcs.IsNPCAlive(id)) continue;
            Strike(id, 1000);
            return;
        }
        // Reached only when no living enemy is marked.
        if (quests.CurrentQuest?.CurrentTask is KillNPCFactionTask or CollectItemFromNPCFactionTask) FightAtHome();
    }

    /// <summary>If others have beaten the gangsters of the quest, there are more where they live.</summary>
    private void FightAtHome()
    {
        GoTo(Spot.Before("Rust Kings", 12).Place);
        var passers = game.Ask<IPedestrianManager>();
        people.Clear();
        npcs.GetPresenters(people);
        passers.GetPresenters(people);
        // NPCs and passers-by lie in one dictionary, but each manager knows the sides of its own
        // only. Whoever is alive as an NPC is looked up there, anyone else among the passers.
        foreach (var id in people.Keys)
            if ((npcs.IsNPCAlive(id) ? npcs.GetModule<IFractionEntityContainer>() : passers as IFractionEntityContainer)!.TryGetEntityFraction(id, out var side)
                && side == FractionType.Gangster)
            {
                Strike(id, 1000);
                return;
            }
    }

    /// <summary>
    /// The living are sorted out first, so that the fallen are neither counted by CountLate nor
    /// struck again.
    /// </summary>
    private bool IsLate(int id) => npcs.IsNPCAlive(id) && npcs.GetModule<IFractionEntityContainer>()!.TryGetEntityFraction(id, out var fraction) && fraction == FractionType.Undead;

    private void Strike(int id, float damage) => Strike(id, damage, people[id].GetTransform().Position);

    /// <summary>
    /// The dialler finds the receiver from the id alone, so people, robots and cars are struck in
    /// the same way. If there is none, nothing happens. The blow carries the player's id, so that
    /// it counts as his.
    /// </summary>
    private void Strike(int id, float damage, Vector3 place) => game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id)?.Hit(new()
    {
        OwnerId = id, OtherId = player.GetPlayerID(), Damage = damage, DamageType = DamageType.Blunt, HitPos = place, HitDir = Vector3.UnitX,
    });

    private List<int> GetVehicles()
    {
        List<int> ids = [];
        quests.Vehicles().GetIdsByGroup(VehicleGroup.Player, ids);
        return ids;
    }

    /// <summary>Does what the tasks that follow cannot do without. False if it is no such task.</summary>
    public bool Prepare()
    {
        if (quests.CurrentQuest?.CurrentTask is not WaitAttachAerostatCar task) return GetIn();
        Do(task);
        return true;
    }

    /// <summary>Gets into the vehicle that is marked, if he may. False if the quest does not wait for that.</summary>
    private bool GetIn()
    {
        // No place means that the quest waits for no vehicle, and this is the only way to false.
        // Once there is a place the answer is true, even if nobody got in, and the caller tries
        // again at the next step.
        if (quests.GetPlaceToGetIn() is not { } seat) return false;
        // He may be sitting in another vehicle, which he has to leave before he can board this
        // one.
        GetOut();
        IVehicleManager[] owners = [game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>(), game.Ask<ISpecialVehicleManager>()];
        List<int> near = [];
        foreach (var owner in owners)
        {
            owner.GetIDsInSphereNonAlloc(seat, 0.5f, near);
            // An owner with nothing within half a unit of the place is passed over, and the next
            // one is asked.
            if (near.Count == 0 || !owner.GetVehiclePositionAndRotation(near[0], out var place, out var turn)) continue;
            // Only the direction in which the vehicle faces is kept, without its tilt. The spot
            // 2.4 units to its side therefore lies beside it, not under or above it, even on a
            // slope.
            var upright = Maths.LookRotation(Vector3.Transform(Vector3.UnitZ, turn) with { Y = 0 });
            var actors = game.Ask<ICurrentActorProcessor>();
            var reach = actors.GetCurrentActor() is ISwimmingPlayerActor ? 3 : 6;
            if (Vector3.Distance(place, player.GetPlayerPosition()) > reach) GoTo(place + Vector3.Transform(new(-2.4f, 0.2f, 0), upright));
            game.Run(0.5f);
            // Whoever boards a boat does not walk to a door, on land either.
            if (owner.GetVehicleInfo(near[0]) is ShipInfo || actors.GetCurrentActor() is ISwimmingPlayerActor) game.Tap(Keys.F);
            else if (owners.LetPlayerIn(near[0]) && actors.GetCurrentActor() is IAvailableToDriveActor walker) walker.SitDownIn(near[0]);
            game.Run(0.5f);
            break;
        }
        return true;
    }

    private void GetOut()
    {
        // Does nothing on foot, so callers need not ask first. The two seconds let him finish
        // climbing out.
        if (!player.IsPlayerCarDrive()) return;
        game.Tap(Keys.F);
        game.Run(2);
    }

    /// <summary>Gives him time to arrive before he tries again.</summary>
    private void GoTo(Vector3 goal)
    {
        // Both conditions are needed. A new goal less than a unit away would otherwise pass for
        // reached, and if he is pushed off the old one he must be put back.
        if (Vector3.Distance(player.GetPlayerPosition(), goal) < 1 && wanted == goal) return;
        player.TeleportPlayer(wanted = goal, Quaternion.Identity, isForceTeleport: true);
    }
}
