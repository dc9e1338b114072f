/*
 * Lends pooled balloons to things that float, finds the one that the player can take in tow, and
 * runs the tow. Each thing goes by two numbers here: its own entity id, which the rope and the
 * mover use, and its balloon's id, which hits, hooks and sphere queries use. Each frame picks a
 * candidate into toBindId, the bind input ties it, and each physics step pulls the rope until it
 * gives way. PostResolved has to run before all this, because it creates the rope.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPlayerManager), typeof(IPoolManager))]
public sealed class AerostatManager : Behaviour, IAerostatManager, IHitReceiverManager, IRopeDraggableManager, IPlayerTeleportEventReceiver, IPostResolved
{
    private const int DamageToBlow = 1;
    private const float MaxRopeDistance = 100;

    internal Template ballonPrefab = null!;

    /// <summary>The rope from the player to what he tows.</summary>
    internal LineView bindLine = null!;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    /// <summary>
    /// Both tables hold the same status object, so a mover replaced through one is also seen
    /// through the other. Entries are added to and removed from both together.
    /// </summary>
    private readonly Dictionary<int, AerostatStatus> aerostatsByAttached = [], aerostatsByBallon = [];
    private TowRope rope = null!;
    /// <summary>
    /// The entity id that the bind input would tie, or -1 when there is none.
    /// </summary>
    private int toBindId = -1;

    public void PostResolved()
    {
        rope = new(bindLine, playerManager, soundManager, vfxManager);
        inputManager.SubscribeToInputEvent(InputType.AerostatUnbind, UnbindInput, false);
        inputManager.SubscribeToInputEvent(InputType.AerostatBind, BindInput, false);
        playerManager.AddListener<PlayerDieEvent>(_ => BreakBind(), EventContextType.Scene);
    }

    public Ballon? RegisterAerostat(int attachedToId, IAerostatMover mover)
    {
        if (aerostatsByAttached.TryGetValue(attachedToId, out var status))
        {
            // The entity keeps its balloon and only the mover changes. If the entity is in tow,
            // the rope must be tied again, because it still holds the old mover and attach point.
            status.Mover = mover;
            if (rope.BindedId == attachedToId) Bind(attachedToId, hasSound: false);
            return status.Ballon;
        }
        var ballon = poolManager.GetFromPool<Ballon>(ballonPrefab);
        ballon.ID = runtimeGeneratorID.GetUniqueID();
        aerostatsByAttached[attachedToId] = aerostatsByBallon[ballon.ID] = new(ballon.ID, attachedToId, ballon) { Mover = mover };
        gameplayTrackingManager.TrackEvent(TrackingId.AerostatAttached, 1);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseAerostat, 1);
        return ballon;
    }

    public void RemoveBallon(Ballon? ballon)
    {
        if (ballon is null) return;
        // Both tables are cleared before BlowAway, which tells the balloon's receiver at once. If
        // the entity is registered again from there, it gets a new balloon and not the bursting
        // one. The pool gets the old one back only when its animation is over.
        if (aerostatsByBallon.Remove(ballon.ID, out var status))
        {
            if (rope.BindedId == status.AttachedObjectId) BreakBind();
            aerostatsByAttached.Remove(status.AttachedObjectId);
        }
        ballon.BlowAway(() => poolManager.ReturnToPool(ballon));
    }

    public void ForceBlow(int attachedToId)
    {
        // The mover does the popping. The entry stays in the tables until RemoveBallon is called
        // for the balloon.
        if (aerostatsByAttached.TryGetValue(attachedToId, out var status)) status.Mover.BlowBallon(attachedToId);
    }

    public bool IsContainsParentId(int id) => aerostatsByBallon.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var (id, status) in aerostatsByBallon)
            if (Vector3.Distance(status.Ballon.Transform.Position, center) <= radius) withIDs.Add(id);
    }

    public void Hit(HitParams hitParams)
    {
        // The damage must exceed the limit, so a hit of exactly 1 leaves the balloon whole and a
        // hit of 2 pops it.
        if (hitParams.Damage > DamageToBlow) Blow(hitParams.OwnerId);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    /// <summary>A hook pops the balloon.</summary>
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => Blow(id);

    public EntityType GetTargetType() => EntityType.PDO;
    public void OnPlayerTeleport(Vector3 position) => BreakBind();

    protected override void OnCheck() => Require(ballonPrefab?.Sample.Get<Ballon>() is not null && bindLine is not null);

    protected override void OnFrame()
    {
        LookForAerostat();
        defaultUIController.ToggleAerostatButton(rope.IsBound ? AerostatButtonType.Unbind : toBindId != -1 ? AerostatButtonType.Bind : AerostatButtonType.None);
    }

    protected override void OnStep()
    {
        if (rope.IsBound && !rope.Pull()) BreakBind();
    }

    private void Blow(int ballonId)
    {
        if (aerostatsByBallon.TryGetValue(ballonId, out var status)) status.Mover.BlowBallon(status.AttachedObjectId);
    }

    /// <summary>
    /// Finds the thing that can be tied: the one that the crosshair is on. While the crosshair is on something else, the last one stays chosen, so that
    /// the button does not flicker. Things farther away than the rope is long do not count.
    /// </summary>
    private void LookForAerostat()
    {
        var focus = cameraManager.GetCameraFocus(-1).HittedId;
        // A focus of -1 clears the choice, an entity with a balloon replaces it, and any other id
        // leaves it as it was.
        if (rope.IsBound) toBindId = -1;
        else if (focus == -1 || aerostatsByAttached.ContainsKey(focus)) toBindId = focus;
        if (toBindId == -1) return;
        // The kept choice is checked anew each frame, since its balloon may be gone by now or its
        // transform dead. Height is left out of the distance: a load 90 metres away and 60 metres
        // up counts as 90 and can still be tied.
        if (!aerostatsByAttached.TryGetValue(toBindId, out var status) || !TowRope.FindEnd(status.Mover, toBindId, out var end)
            || ((end - playerManager.GetPlayerPosition()) with { Y = 0 }).Length() > MaxRopeDistance) toBindId = -1;
    }

    private void BindInput(float value)
    {
        if (value < 1 || toBindId == -1) return;
        if (rope.IsBound) BreakBind();
        Bind(toBindId, hasSound: true);
        toBindId = -1;
    }

    private void UnbindInput(float value)
    {
        if (value >= 1 && rope.IsBound) BreakBind();
    }

    private void Bind(int attachedId, bool hasSound)
    {
        // A tie that fails, because the balloon or the attach point is gone, is neither tracked
        // nor reported to the quest.
        if (!aerostatsByAttached.TryGetValue(attachedId, out var status) || !rope.Tie(attachedId, status.Mover, hasSound)) return;
        gameplayTrackingManager.TrackEvent(TrackingId.AerostatTied, 1);
        questManager.GetActionReceiver().AerostatBind(attachedId);
    }

    private void BreakBind()
    {
        // The quest has to be told first, because Untie sets BindedId back to -1.
        questManager.GetActionReceiver().AerostatBrakeBind(rope.BindedId);
        if (rope.IsBound) rope.Untie();
    }

    private sealed record AerostatStatus(int ID, int AttachedObjectId, Ballon Ballon)
    {
        /// <summary>The manager that owns the thing. Another one may take it over while it floats.</summary>
        public required IAerostatMover Mover { get; set; }
    }
}
