namespace Ostrel.Zelkor.Mission;

/// <summary>A kind of behaviour, and its graph of states.</summary>
public readonly record struct NPCBehaviour(NPCBehaviourType Type, StateGraph<NPCBehaviourController> Graph);

/// <summary>Runs the behaviour graph of one character.</summary>
public sealed class NPCBehaviourController(NpcWorld world, NPCController npcController, int id) : StateGraphRunner<NPCBehaviourController>
{
    private bool isStarted;

    /// <summary>The managers for actions and decisions.</summary>
    public NpcWorld World => world;

    public int ID => id;

    /// <summary>A place that the present state stores. It is zero when the state begins.</summary>
    public Vector3 CacheVector { get; set; }

    /// <summary>A time that the present state stores. It is −1 when the state begins.</summary>
    public float WaitTimeFloat { get; set; } = -1;

    /// <summary>The seconds for which the present behaviour has run.</summary>
    public float TotalLeadTime { get; private set; }

    public NPCBehaviourType CurrentBehaviourType { get; private set; }

    protected override bool CanGoOn => npcController.IsSetuped;

    public NPCController GetNPCController() => npcController;

    /// <summary>Begins another behaviour. If it is the present one, nothing happens.</summary>
    public void SetBehaviourGraph(NPCBehaviour behaviour)
    {
        if (isStarted && CurrentBehaviourType == behaviour.Type) return;
        (isStarted, CurrentBehaviourType, TotalLeadTime, CacheVector) = (true, behaviour.Type, 0, Vector3.Zero);
        Begin(behaviour.Graph);
    }

    public void ProcessUpdate()
    {
        TotalLeadTime += Time.Delta;
        RunGraph();
    }

    protected override void OnStateEntered() => (CacheVector, WaitTimeFloat) = (Vector3.Zero, -1);
}

/// <summary>The managers that behaviour needs, and the turns that characters take in a fight. All characters share it.</summary>
public sealed class NpcWorld : ISubBean
{
    [Inject] internal INPCManager npcManager = null!;
    [Inject] internal IPlayerManager playerManager = null!;
    [Inject] internal ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] internal IPoliceManager policeManager = null!;
    [Inject] internal IExplosionManager explosionManager = null!;
    [Inject] internal IUniversalDialer universalDialer = null!;
    [Inject] internal ITransformerManager transformerManager = null!;
    [Inject] internal ICameraManager cameraManager = null!;

    private readonly List<(int Id, int Target, float Until)> turns = [], helpers = [];

    private FightPlaces? places;

    private FightPlaces Places => places ??= new(npcManager.GetGroundLayerMask());

    /// <summary>The place where a character waits for its turn.</summary>
    internal Vector3 PlaceAround(in Whom whom, int id, Vector3 here, float radius) => whom.Id == playerManager.GetPlayerID()
        ? Places.Find(id, whom.Id, here, whom.Position, radius, cameraManager.GetGameCameraPosition(), spared: null)
        : Places.Find(id, whom.Id, here, whom.Position, radius, lens: null, playerManager.GetPlayerPosition());

    /// <summary>The player has just been knocked down, and gets a moment to stand up.</summary>
    internal bool IsSpared(in Whom whom) => whom.Id == playerManager.GetPlayerID() && playerManager.IsHelpless;

    /// <summary>Characters around a target take turns. True when this one gets a turn.</summary>
    /// <param name="most">The number of characters who may have a turn at once, if there is room for them.</param>
    internal bool TakeTurn(int id, in Whom whom, int most, float seconds) =>
        Take(turns, id, whom.Id, most > 1 && Places.IsLane(whom.Position) ? 1 : most, seconds);

    /// <summary>Whether the player cannot see who stands there.</summary>
    internal bool IsUnseen(in Whom whom, Vector3 here) => whom.Id == playerManager.GetPlayerID() && !cameraManager.IsInCameraFrustrum(here + Vector3.UnitY);

    /// <summary>Whether a character may join a fight against somebody who has done nothing to it. The number of those who do is limited.</summary>
    internal bool MixIn(int id, int target, int most, float seconds) => Take(helpers, id, target, most, seconds);

    private static bool Take(List<(int Id, int Target, float Until)> turns, int id, int target, int most, float seconds)
    {
        turns.RemoveAll(static turn => turn.Until < Time.Now);
        var others = 0;
        foreach (var turn in turns)
            if (turn.Id != id && turn.Target == target) others++;
        if (others >= most) return false;
        for (var i = turns.Count - 1; i >= 0; i--)
            if (turns[i].Id == id) turns.RemoveAt(i);
        turns.Add((id, target, Time.Now + seconds));
        return true;
    }
}
