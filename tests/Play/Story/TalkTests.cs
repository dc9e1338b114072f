/*
 * Plays through the quests of all quest lines and checks for every line of a talk that the
 * speakers are in the picture. The tests hook Look to game.Passed, so it watches by itself while
 * they drive the game on. Look notes each new line in said, has Describe cast rays from the camera
 * to the heads, and collects what is wrong in faults. GoOn takes a quest one step further
 * according to its current task, with SitDown and GetOut for the vehicles. The faults are only
 * asserted at the end, so one run reports them all.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Every talk of the story where it is held, from its first to its last line.</summary>
public sealed class TalkTests : CityPlay
{
    /// <summary>Who stands further from the player than this, in metres, is shown without him.</summary>
    private const float Together = 4.5f;

    private readonly ITestOutputHelper output;
    private readonly QuestManager quests;
    private readonly DialogView view;
    private readonly DialogStage stage;
    private readonly ICameraManager camera;
    private readonly ICurrentActorProcessor actors;
    /// <summary>
    /// Filled again for each ray. Only as many entries as RayAll returns are valid; those behind
    /// them are left from earlier rays.
    /// </summary>
    private readonly Hit[] hits = new Hit[32];
    private readonly List<string> faults = [];
    /// <summary>
    /// Holds the words as displayed, in the current language, so keys must be translated before
    /// they are looked up here.
    /// </summary>
    private readonly HashSet<string> said = [];
    /// <summary>
    /// The last picture that Look has judged. It stays empty until a talk has been seen.
    /// </summary>
    private string line = "";

    public TalkTests(ITestOutputHelper output)
    {
        this.output = output;
        (quests, camera, actors) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<ICameraManager>(), game.Ask<ICurrentActorProcessor>());
        (view, stage) = (game.World.Scenes.Find<DialogView>(inactive: true)!, game.World.Scenes.Find<DialogStage>(inactive: true)!);
    }

    [Fact, Trait("Begins", "First")]
    public void Whoever_talks_is_seen()
    {
        player.FreezeHp(true);
        game.Ask<IStorageManager>().SetItemCount(AbilityNames.KickAbility, 1, false);
        game.Ask<ISlotsManager>().EquipItem(AbilityNames.KickAbility);
        game.Passed += Look;
        // Who is in the casino has left the city.
        foreach (var quest in quests.questLinesList.QuestLines.SelectMany(static line => line.questList).OrderBy(static quest => quest.GetQuestId() == "Casino/Enter").ToArray())
        {
            // A quest that has used up its steps is still running here. It has to end, and he has
            // to be out of its vehicle, before the next one begins.
            quests.FailCurrentQuest();
            new Skipper(game).Read();
            GetOut();
            game.Ask<IPoliceManager>().ResetCriminalPoints(sendStatistics: false);
            quests.PlayNow(quest.GetQuestId());
            // At most 400 steps, so that a task that never ends cannot hold up the test.
            for (var left = 400; quests.HasQuest() && left > 0; left--) GoOn(quest);
        }
        foreach (var talk in quests.questLinesList.QuestLines.SelectMany(static line => line.questList).SelectMany(static quest => quest.tasksPrefab.Sample.FindAll<ShowDialogTask>(inactive: true)).Where(static talk => talk.toBorrower != true))
            foreach (var words in talk.dialog?.Replics ?? [])
                if (!said.Contains(GlobalContext.Instance.GetBean<LocalizationManager>().Translate(words.ReplicaKey))) faults.Add($"Nobody said: {words.ReplicaKey}");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Others stand so close that one would see nothing but them.</summary>
    [Fact]
    public void Who_phones_at_the_wheel_is_seen_past_parked_cars()
    {
        var kerb = Spot.Kerb(-230, -175);
        var ahead = Maths.Euler(0, kerb.Facing, 0);
        TakeWheel("Vehicle/Car/Taxi", kerb.Place, ahead);
        // Offsets in metres as seen from the taxi, one van on each of its four sides. They are
        // turned by its facing before they are added to its place.
        foreach (var (right, forward) in (ReadOnlySpan<(float, float)>)[(2.3f, 0), (-2.3f, 0), (0, 5.6f), (0, -5.6f)])
            AddVehicle("Vehicle/Car/Van", kerb.Place + Vector3.Transform(new(right, 0.1f, forward), ahead), ahead);
        game.Run(1);
        // Nobody calls a driver whom the police hunt.
        game.Ask<IPoliceManager>().ResetCriminalPoints(sendStatistics: false);
        game.Passed += Look;
        game.Ask<IDialogView>().OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.Player, Replica = "One person pays for the whole city?" }, new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Punctually." }] }, null);
        game.Until(view.IsActive, within: 20, "The call");
        // Goes on to the second line, so that Look judges the answer on the phone as well as his
        // own words.
        game.Ask<IDialogUIController>().OnContinueClick();
        game.Run(0.1f);
        // An empty line would mean that Look never saw the talk, and then no faults would prove
        // nothing.
        Assert.True(line != "" && faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>He is wherever a task leads, and what he has to do there is done.</summary>
    private void GoOn(Quest quest)
    {
        if (view.IsActive())
        {
            // The game runs before the click, so that Look sees the line before the next one
            // replaces it.
            game.Run(0.02f);
            game.Ask<IDialogUIController>().OnContinueClick();
            return;
        }
        if (Time.Scale == 0 || quest.CurrentTask is ShowDialogTask)
        {
            game.Run(0.4f);
            // If the talk has opened meanwhile, it is left to the next step, which goes through it
            // line by line. Read would press it away.
            if (!view.IsActive()) new Skipper(game).Read();
            return;
        }
        if (quest.CurrentTask is GetIntoSpawnedCarTask or GetIntoCarTask)
        {
            // For a task that is no GetIntoCarTask the cast gives null, and SitDown looks for the
            // quest's own vehicle.
            SitDown(quest.CurrentTask as GetIntoCarTask);
            return;
        }
        // "and" binds more tightly than "or": he gets out for a GoalTask that is not a
        // DrivenGoalTask, and for any GetOutToPointTask.
        if (quest.CurrentTask is GoalTask and not DrivenGoalTask or GetOutToPointTask) GetOut();
        if (quest.CurrentTask is GoalTask goal) player.TeleportPlayer(goal.Transform.Position, goal.Transform.Rotation, isForceTeleport: true);
        // Nothing hangs on a balloon, so that task would begin again.
        if (quest.CurrentTask is not BringAerostatCarTo) game.Run(0.3f);
        // Checked anew after the run: if a page or a talk has come up by then, moving on would
        // skip it.
        if (Time.Scale > 0 && quests.HasQuest() && quest.CurrentTask is not ShowDialogTask) quest.MoveToNextTask(moveToForward: true);
    }

    private void GetOut()
    {
        if (actors.GetCurrentActor() is not IPlayerActorWithVehicle driver) return;
        driver.LeaveVehicle();
        game.Run(2);
    }

    /// <param name="search">If set, any vehicle that it asks for will do, and not only those of the quest.</param>
    private void SitDown(GetIntoCarTask? search)
    {
        game.Run(0.1f);
        // Without a place nothing happens, and GoOn tries again with its next step.
        if ((search is null ? quests.GetPlaceToGetIn() : search.Nearest) is not { } car) return;
        List<int> ids = [];
        foreach (var owner in (IVehicleManager[])[game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(), game.Ask<ISpecialVehicleManager>()])
        {
            owner.GetIDsInSphereNonAlloc(car, 3, ids);
            // FindIndex gives -1 if this owner has no fitting vehicle within 3 m, and the next
            // owner is asked.
            var found = ids.FindIndex(id => search is null ? quests.IsIDQuestVehicle(id) : owner.GetVehicleInfo(id)?.GetName() == search.Wanted);
            if (found >= 0) (actors.GetCurrentActor() as IAvailableToDriveActor)?.SitDownIn(ids[found]);
        }
        game.Run(0.1f);
    }

    /// <summary>No picture of a talk is of another place, and none shows only what stands before it.</summary>
    private void Look()
    {
        if (!view.IsActive()) return;
        var now = $"{quests.CurrentQuest?.GetQuestId()}, {view.actorText.Value}{(view.phoneImage.Object.IsActive ? " calls" : "")}: {view.dialogText.Value}";
        if (now == line) return;
        // Stored before the game runs again below, or Passed would call Look for the same line
        // over and over.
        line = now;
        said.Add(view.dialogText.Value);
        List<Animator> people = [.. stage.actors.Where(static one => one.Body.IsAlive && !one.IsLeaving).Select(static one => one.Body!)];
        var hero = player.GetCurrentPlayerPresenter().GetAnimator();
        // With nobody else on the stage, as in a call, the hero himself has to be seen.
        if (people.Count == 0) people.Add(hero);
        foreach (var body in people)
        {
            var state = Describe(body, out var isSeen);
            output.WriteLine($"{(isSeen ? "" : "!! ")}{(body == hero ? "hero" : "other")} {state} | {now}");
            // The hero is at distance 0 from himself and always counts. Another who stands 5 m
            // away is only written to the output.
            if (!isSeen && Vector3.Distance(body.Transform.Position, hero.Transform.Position) < Together) faults.Add($"{now} {(body == hero ? "The hero" : "The other")} is not seen: {state}");
        }
        if (!Game.TakesPictures) return;
        // They take up their posture.
        game.Run(0.5f);
        game.Show($"{Time.UnscaledNow:0000.0} {quests.CurrentQuest?.GetQuestId().Replace('/', '-')}");
    }

    private string Describe(Animator body, out bool isSeen)
    {
        var (eye, head) = (camera.GetGameCameraPosition(), body.PositionOf(HumanBone.Head) + new Vector3(0, 0.1f, 0));
        // A level vector across the line of sight, 0.15 m long. Looking along Z it is (0.15, 0,
        // 0), so the outer points lie 0.3 m apart.
        var (at, half) = (camera.WorldToViewportPoint(head), Vector3.Cross(Vector3.UnitY, Maths.Normalise((head - eye) with { Y = 0 })) * 0.15f);
        var before = new HashSet<string>();
        var hidden = 0;
        foreach (var point in (ReadOnlySpan<Vector3>)[head, head + half, head - half])
        {
            var count = before.Count;
            // Passes over the speaker, the player, triggers, others on the stage and whatever is
            // fully faded. The rest is noted by name.
            foreach (var hit in hits.AsSpan(0, Physics.RayAll(eye, Maths.Normalise(point - eye), Vector3.Distance(eye, point), hits, LayerMask.All)))
                if (hit.Root != body.Object.Root && hit.Root != player.GetPlayerTransform().Object.Root && hit.Collider is not { IsTrigger: true } && !(hit.Root.Get<Animator>() is { } other && stage.Has(other)) && IsVisible(hit.Root)) before.Add($"{hit.Root.Name} {hit.Collider.Object.Name}");
            if (before.Count > count) hidden++;
        }
        isSeen = hidden < 2 && at is { X: > 0 and < 1, Y: > 0 and < 1.03f, Z: > 0 };
        return $"{3 - hidden}/3 at {at.X:0.00} {at.Y:0.00}, {at.Z:0.0} m {string.Join(", ", before)}";
    }

    /// <summary>Who steps aside for a talk is still there.</summary>
    private static bool IsVisible(SceneObject root) => root.FindAll<ObjectView>() is var views && (views.Count == 0 || views.Exists(static view => view.Opacity > 0));
}
