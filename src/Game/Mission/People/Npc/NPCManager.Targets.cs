/*
 * Finds a character somebody to fight by scoring a shared list of candidates.
 * RefreshNPCTargetsList fills the list with the player, living characters and what the pedestrian
 * manager adds, so it has to run before a search can find anybody. GetBestTargetForNPC compares
 * the scores from GetTargetPriority and keeps the winner in lastFoundTargets for a second. Places
 * and states date from the last refresh, which is why IsThere checks a target again before it is
 * used.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Chooses the targets of the characters.</summary>
public sealed partial class NPCManager
{
    private const float FoundTargetLifeTime = 1, SelectTargetRange = 60;
    private const float PriorityForHostileTarget = 1.1f, PriorityForAttackerTarget = 1.5f, PriorityForNonAttackers = -0.5f, PriorityForBattlefieldMember = 0.5f;
    private const float PriorityForPassiveTarget = -0.5f, PriorityForActiveTarget = 0.5f, PriorityForTargetInVehicle = 0.5f;
    private const float PriorityForCriminalStar = 5, PriorityForPlayerTarget = 0.1f;
    private const float PriorityForTargetInFrontVision = 0.5f, PriorityForTargetOutFrontVision = -0.5f;

    private readonly List<NPCTarget> npcTargets = new(20);
    /// <summary>
    /// The key is the id of the one who searches, not of the target. Release removes the entry.
    /// </summary>
    private readonly Dictionary<int, NPCTarget> lastFoundTargets = [];
    /// <summary>
    /// The id as of the last refresh. It is null without a team-mate, and then no id equals it.
    /// </summary>
    private int? teammate;

    [Inject] private IFractionManager fractionManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>
    /// Returns the default target, whose Transform is null, when nobody scores above 0. An unknown
    /// id throws, unless a fresh target is still stored for it.
    /// </summary>
    public NPCTarget GetBestTargetForNPC(int idNPC)
    {
        if (lastFoundTargets.TryGetValue(idNPC, out var last))
        {
            if (Time.Now - last.FoundTime <= FoundTargetLifeTime && IsThere(last)) return last;
            lastFoundTargets.Remove(idNPC);
        }
        var container = Find(idNPC) ?? throw new InvalidOperationException($"Not found NPC container with id '{idNPC}'.");
        var (best, most) = (default(NPCTarget), 0f);
        // IsThere comes first, because GetTargetPriority relies on a Transform. In a tie the
        // earlier entry stays, and the player is first in the list.
        foreach (var target in npcTargets)
            if (target.ID != idNPC && IsThere(target) && GetTargetPriority(container, target) is var priority && priority > most)
                (best, most) = (target, priority);
        // Only a success is stored, so a character without a target searches again at every call.
        if (most > 0) lastFoundTargets[idNPC] = best = best with { FoundTime = Time.Now };
        return best;
    }

    public Transform? GetBestTargetTransformForNPC(int idNPC) => GetBestTargetForNPC(idNPC).Transform;

    public Transform? GetBestTargetTransformForNPC(int idNPC, out Vector3 shootOffset)
    {
        var target = GetBestTargetForNPC(idNPC);
        shootOffset = target.ShootOffset;
        return target.Transform;
    }

    /// <summary>
    /// Null for an unknown id. For a limp character it is the spine, not the transform of the
    /// presenter.
    /// </summary>
    public Transform? GetTargetTransform(int id) => Find(id) is not { } container ? null
        : container.CurrentState == NPCState.Ragdoll ? container.Presenter.GetModelHelper().GetBoneTransform(HumanBone.Spine)
        : container.Presenter.GetTransform();

    /// <summary>Whether the target is still there. Its body may belong to somebody else by now, because bodies are pooled.</summary>
    private bool IsThere(in NPCTarget target) => target.Transform is { } place && place.Object.IsActiveInHierarchy
        && (target.Fraction == FractionType.Player || place.Object.Get<IWithID>()?.ID == target.ID);

    private void RefreshNPCTargetsList()
    {
        npcTargets.Clear();
        teammate = containers.Find(IsTeammate)?.GetInstanceID();
        npcTargets.Add(new(playerManager.GetPlayerID(), playerManager.GetCurrentPlayerPresenter().GetTransform(), currentActorProcessor.GetNPCTargetOffset(),
            FractionType.Player, currentActorProcessor.IsCurrentActorHasVehicle() ? NPCTargetState.InVehicle : NPCTargetState.Active));
        // Characters that lie, wait or sit in a car are Passive, which scores a whole point less
        // than Active.
        foreach (var container in containers)
            if (container is { IsReleased: false, Status.IsDead: false })
                npcTargets.Add(new(container.GetInstanceID(), container.Presenter.GetTransform(),
                    container.Status.NPCInfo.NpcShootOffset, container.Status.NPCInfo.Fraction,
                    container.CurrentState == NPCState.Smart ? NPCTargetState.Active : NPCTargetState.Passive));
        pedestrianManager.FillNPCTargetsList(npcTargets);
    }

    /// <summary>How much a character wants to fight a target. With 0 or less it does not.</summary>
    private float GetTargetPriority(NPCContainer container, in NPCTarget target)
    {
        var (status, own, place) = (container.Status, container.Presenter.GetTransform(), target.Transform!.Position);
        var relation = fractionManager.GetRelation(status.NPCInfo.Fraction, target.Fraction);
        // Height is left out, so somebody on a roof straight above is at distance 0.
        var distance = ((place - own.Position) with { Y = 0 }).Length();
        var isPlayer = target.ID == playerManager.GetPlayerID();
        var isMate = container.GetInstanceID() == teammate;
        if (relation == Relation.Friendly || distance > SelectTargetRange
            || isPlayer && isMate || status.NPCInfo.Fraction == FractionType.Police && policeManager.LooksAway) return -1;

        // A neutral, active target that never attacked gets 0 - 0.5 + 0.5 = 0 and is left alone. A
        // hostile one gets 1.1, and at 30 m in front it ends at 1.1 + 0.5 + 0.5 = 2.1.
        var sum = relation == Relation.Hostile ? PriorityForHostileTarget : 0;
        sum += status.IsWasAttackedByID(target.ID) ? PriorityForAttackerTarget : PriorityForNonAttackers;
        if (container.IsIDWasInBattlefield(target.ID)) sum += PriorityForBattlefieldMember;
        sum += target.TargetState switch
        {
            NPCTargetState.Active => PriorityForActiveTarget,
            NPCTargetState.InVehicle => PriorityForTargetInVehicle,
            _ => PriorityForPassiveTarget,
        };
        // The police and the player's team-mate fight each other only while the player is wanted. A stray shot does not start that.
        if ((isPlayer || target.ID == teammate) && status.NPCInfo.Fraction == FractionType.Police || isMate && target.Fraction == FractionType.Police)
            sum += policeManager.CurrentCriminalStars() is > 0 and var stars ? stars * PriorityForCriminalStar : -PriorityForCriminalStar;
        // Returns before distance and view are added, so nearness alone starts no fight. Without
        // stars the police rule takes 5, more than the 3.6 that the other terms can reach.
        if (sum <= 0) return sum;

        sum += 1 - distance / SelectTargetRange;
        // This can still rule a target out: a hostile, passive one that never attacked has 0.1,
        // and at 54 m behind it ends at 0.1 + 0.1 - 0.5 = -0.3.
        sum += own.ToLocal(place).Z >= 0 ? PriorityForTargetInFrontVision : PriorityForTargetOutFrontVision;
        return isPlayer && sum > 0 ? sum + PriorityForPlayerTarget : sum;
    }
}
