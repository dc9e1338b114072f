namespace Ostrel.Zelkor.Mission;

/// <summary>Looks for targets among characters, passers-by and bosses.</summary>
public sealed class MeleeTargetManager : Behaviour, IMeleeTargetManager
{
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private readonly Dictionary<int, IBaseNPCPresenter> targets = [];

    public void GetTargetsInRange(Vector3 position, float distance, List<int> result)
    {
        result.Clear();
        npcManager.GetPresenters(targets);
        AddTargetsInRange(position, distance, result);
        pedestrianManager.GetPresenters(targets);
        AddTargetsInRange(position, distance, result);
        bossManager.GetPresenters(targets);
        AddTargetsInRange(position, distance, result);
    }

    public float GetDistanceToTarget(int targetId, Vector3 position)
    {
        targets.Clear();
        if (npcManager.IsContainsParentId(targetId)) npcManager.GetPresenters(targets);
        else if (pedestrianManager.IsContainsParentId(targetId)) pedestrianManager.GetPresenters(targets);
        return targets.TryGetValue(targetId, out var target) && target.GetTransform().IsAlive
            ? Vector3.Distance(target.GetTransform().Position, position)
            : float.PositiveInfinity;
    }

    public bool IsOpponent(int id) => bossManager.IsContainsParentId(id) || npcManager.IsContainsParentId(id) && npcManager.IsFightingPlayer(id);

    public bool IsOpponentDown(Vector3 position, float distance)
    {
        npcManager.GetPresenters(targets);
        var isDown = false;
        foreach (var (id, target) in targets)
            isDown |= target.IsRagdoll && npcManager.WillFightPlayerAgain(id) && Vector3.Distance(GetTargetPosition(id), position) <= distance;
        targets.Clear();
        return isDown;
    }

    public bool IsFriend(int id) => questManager.IsQuestActor(id) || npcManager.IsContainsParentId(id) && npcManager.IsPlayersFriend(id);

    public Vector3 GetTargetPosition(int id) =>
        (bossManager.GetTargetTransform(id) ?? pedestrianManager.GetTargetTransform(id) ?? npcManager.GetTargetTransform(id))?.Position ?? default;

    private void AddTargetsInRange(Vector3 position, float distance, List<int> result)
    {
        foreach (var (id, target) in targets)
            if (!target.IsRagdoll && Vector3.Distance(target.GetTransform().Position, position) <= distance) result.Add(id);
        targets.Clear();
    }
}
