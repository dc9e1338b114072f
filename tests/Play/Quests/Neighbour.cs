/*
 * Plays a named quest to its end with key presses and mouse turns, and with teleports over long
 * ways. Play moves in steps of a tenth of a second: Read first deals with whatever has stopped
 * time, then Do picks an action for the current task and the game runs on. Do steers through GoTo
 * and Fight, which leave keys pressed from one step to the next; the set of held keys keeps track
 * of them, and Play releases them at the end.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Plays quests with keys and mouse, as somebody who has time but no wish to walk through half the city.</summary>
internal sealed class Neighbour(Game game)
{
    /// <summary>
    /// Beyond this distance GoTo teleports, to a walkable spot near a point half as far, 20, from
    /// the goal on the player's side.
    /// </summary>
    private const float Walkable = 40;

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly ICameraManager camera = game.Ask<ICameraManager>();
    private readonly QuestManager quests = (QuestManager)game.Ask<IQuestManager>();
    private readonly NavPath path = new();
    /// <summary>
    /// Lets Hold be called in every step while the game is told of a key just once, when it goes
    /// down.
    /// </summary>
    private readonly HashSet<Keys> held = [];
    /// <summary>
    /// The goal of the last path search. GoTo searches anew when the goal has moved by more than 1
    /// from it.
    /// </summary>
    private Vector3 asked;
    private int corner, reads;
    /// <summary>
    /// Seconds without progress, added up in tenths because GoTo is called once per step of Play.
    /// </summary>
    private float stuck;
    private Vector3 last;

    public IQuestTask? Task => quests.CurrentQuest?.CurrentTask;

    /// <summary>Every task that was met, in order.</summary>
    public List<string> Done { get; } = [];

    /// <summary>Plays until the quest has ended. A picture of each task, if anyone wants to see them.</summary>
    public bool Play(string quest, float minutes)
    {
        quests.PlayNow(quest);
        var strip = quest.Replace('/', '-');
        IQuestTask? shown = null;
        for (var left = minutes * 60; left > 0; left -= 0.1f)
        {
            // Comes before the check for the end, so a page that opens as the quest closes is
            // still read. Such a pass costs a tenth of the budget as well.
            if (Read()) continue;
            if (!quests.HasQuest()) break;
            if (Task != shown)
            {
                shown = Task;
                Done.Add(Task!.GetType().Name);
            }
            Do(Task!);
            game.Run(0.1f);
            // Takes a picture about every eight seconds of the remaining budget.
            if (left % 8 < 0.1f) game.Show($"{strip} {Done.Count:00} {Done[^1]} {left:000}");
        }
        LetGoOfAll();
        return quests.IsQuestFinished(quest);
    }

    /// <summary>Whatever wants to be read is read, and shown.</summary>
    private bool Read()
    {
        if (Time.Scale > 0)
        {
            reads = 0;
            return false;
        }
        // The count returns to 0 as soon as time runs, so twelve pages in a row without play
        // between them mean a dead end.
        Assert.True(++reads < 12, $"Nothing goes on after {string.Join(' ', Done)}: {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}");
        LetGoOfAll();
        game.Run(0.7f);
        game.Show($"{quests.CurrentQuest?.GetQuestId().Replace('/', '-') ?? "After"} {Done.Count:00} read {Time.UnscaledNow:0000}");
        game.Tap(Keys.Enter);
        return true;
    }

    private void Do(IQuestTask task)
    {
        // Healed in every step, so that a fight does not end the quest by his death.
        player.HealPlayer(1000);
        switch (task)
        {
            case GoalTask goal:
                GoTo(goal.Transform.Position);
                break;
            case ReloadTask:
                game.Tap(Keys.MouseLeft);
                game.Tap(Keys.R);
                break;
            case KillQuestNPCTask or KillNPCFactionTask or CollectItemTask:
                Fight();
                break;
            case PickingPointsOnParachute:
                if (game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IFreeFallPlayerActor) game.Tap(Keys.Space);
                Hold(Keys.W);
                break;
        }
    }

    private void Fight()
    {
        foreach (var pickup in game.World.Scenes.FindAll<PickupObject>())
            if (pickup.Object.Name.Contains("Quest"))
            {
                GoTo(pickup.Transform.Position);
                return;
            }
        var npcs = game.Ask<INPCManager>();
        var presenters = new Dictionary<int, IBaseNPCPresenter>();
        npcs.GetPresenters(presenters);
        var foe = presenters.Where(one => npcs.GetMapIconTypeForNPC(one.Key) == MapIconType.QuestSpawnedEnemyNPC)
            .Select(static one => one.Value.GetTransform().Position).OrderBy(at => Vector3.Distance(at, player.GetPlayerPosition())).FirstOrDefault();
        // FirstOrDefault gives the zero vector when no enemy is on the map; then he waits for the
        // next step.
        if (foe == default) return;
        if (Vector3.Distance(foe, player.GetPlayerPosition()) > 1.4f) GoTo(foe);
        else
        {
            LetGo(Keys.W);
            LookAt(foe);
            game.Tap(Keys.MouseLeft);
        }
    }

    private void GoTo(Vector3 goal)
    {
        var here = player.GetPlayerPosition();
        if (Vector3.Distance(here, goal) > Walkable && Navigation.Nearest(CityScene.Walker, goal + Maths.Normalise(here - goal with { Y = here.Y }) * Walkable / 2, 15, out var near))
        {
            player.TeleportPlayer(near, Quaternion.Identity, isForceTeleport: true);
            return;
        }
        // Searches for a new goal, or when a finished search has left no corners.
        if (Vector3.Distance(asked, goal) > 1 || !path.IsPending && path.Corners.Count == 0)
        {
            Navigation.Find(path, CityScene.Walker, here, asked = goal);
            corner = 1;
        }
        while (corner < path.Corners.Count && ((path.Corners[corner] - here) with { Y = 0 }).Length() < 0.8f) corner++;
        LookAt(corner < path.Corners.Count ? path.Corners[corner] : goal);
        Hold(Keys.W);
        stuck = Vector3.Distance(here, last) < 0.05f ? stuck + 0.1f : 0;
        last = here;
        // After 1.5 seconds on the spot he jumps; after 3 the goal is forgotten, so the next call
        // looks for another path.
        if (stuck > 1.5f) game.Tap(Keys.Space);
        if (stuck > 3) asked = default;
    }

    /// <summary>Turns the view there with the mouse.</summary>
    private void LookAt(Vector3 place)
    {
        // Each frame measures the angle again and turns by a limited amount. At 90 degrees off,
        // the clamp gives 30 and the mouse moves by 60; the later frames correct what is left.
        for (var i = 0; i < 4; i++)
        {
            var (ahead, way) = (camera.GetGameCameraForward() with { Y = 0 }, (place - player.GetPlayerPosition()) with { Y = 0 });
            game.World.Part<Input>().Look(new(Maths.Clamp(Maths.SignedAngle(ahead, way, Vector3.UnitY), -30, 30) * 2, 0));
            game.Frame();
        }
    }

    private void Hold(Keys key)
    {
        if (held.Add(key)) game.Hold(key);
    }

    private void LetGo(Keys key)
    {
        if (held.Remove(key)) game.LetGo(key);
    }

    private void LetGoOfAll()
    {
        foreach (var key in held) game.LetGo(key);
        held.Clear();
    }
}
