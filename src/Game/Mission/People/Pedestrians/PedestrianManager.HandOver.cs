namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What happens to people in the streets, such as hits and blasts. Nearly all of it turns a person into a character who acts on his own. The hit or
/// blast is then passed on to the manager of these characters.
/// </summary>
public sealed partial class PedestrianManager
{
    private const float EquilibriumDamageMultiplyer = 3;
    private const int WokenPerFrame = 3;

    private static readonly ForceCheckParametrs forceCheckParametrs = new(BigMassForceMultipler: 4, MinVelocityMagForBigMassMultipler: 0.2f);

    private readonly List<BattlefieldMemberInfo> battlefieldMembers = [];

    /// <summary>People who are about to react to violence. Only some do in each frame, because a whole square at once would take too long.</summary>
    private readonly Queue<int> alarmed = new();

    public bool IsContainsParentId(int id) => Find(id) is not null;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) =>
        RuntimeIDUtils.GetIDsInSphereNonAlloc(managedPedestrians, center, radius, withIDs);
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { Status.IsDead: false };
    public EntityType GetTargetType() => EntityType.NPC;

    public void Hit(HitParams hitParams)
    {
        if (HandOver(hitParams.OwnerId)) Module<IHitReceiverManager>().Hit(hitParams);
    }

    public void HitMelee(HitParams hitParams)
    {
        // People in the streets lose their balance more easily, because they expect no blow.
        if (HandOver(hitParams.OwnerId))
            Module<IMeleeHitReceiverManager>().HitMelee(hitParams with { EquilibriumDamage = hitParams.EquilibriumDamage * EquilibriumDamageMultiplyer });
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) =>
        Hit(new() { OwnerId = targetID, OtherId = zoneOwnerID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = Vector3.UnitY });

    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (HandOver(id)) Module<IKickableManager>().Kick(id, parameters, kickPos, kickDir);
    }

    public void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (HandOver(id)) Module<IRopeDraggableManager>().Drag(id, atPosition, velocity);
    }

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (HandOver(targetID)) Module<IAerostatAttacherManager>().AttachAerostat(targetID, worldAttachPoint);
    }

    public void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (Find(ownerID) is not { } pedestrian) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, pedestrian.Presenter.GetTransform().Forward, forceCheckParametrs))
        {
            if (playerManager.IsCarIDPlayer(otherID)) JumpAside(ownerID);
            return;
        }
        HandOver(ownerID);
        Module<ICollisionEnterManager>().CollisionEnter(ownerID, otherID, collision);
        // The person had no body when he was hit, so the other body gets back the speed that it lost.
        if (collision.OtherBody is { } body) body.Velocity = body.VelocityBefore;
    }

    public void JumpAside(int id)
    {
        if (Find(id) is { Info.PreferedBehaviour: not NPCBehaviourType.QuestActor1 } && HandOver(id)) npcManager.JumpAside(id);
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (HandOver(id, keepPose: false))
            Module<IExplodableManager>().Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode);
    }

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (HandOver(id, keepPose: false)) Module<IJumperReactableManager>().ApplyJumperForce(id, force);
    }

    public void Push(int id, Vector3 velocity)
    {
        if (HandOver(id, keepPose: false)) Module<ITelekinesisReactable>().Push(id, velocity);
    }

    public bool Grab(int id, Vector3 velocity)
    {
        if (!HandOver(id, keepPose: false)) return false;
        Module<ITelekinesisReactable>().Grab(id, velocity);
        return true;
    }

    public void GrabEnd(int id) { }
    public Transform? GetTransformForGrab(int id) => GetTargetTransform(id);

    /// <summary>Everybody reacts to violence, but only the owners of a ground react to trespassing.</summary>
    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (Find(objID) is not { } pedestrian || LooksAway(pedestrian)) return;
        battlefieldMembers.Clear();
        battlefieldManager.GetBattlefieldMembers(bfID, battlefieldMembers);
        if (battlefieldMembers is [{ SourceType: BfSourceType.PlayerInDangerArea }])
        {
            var side = dangerAreaManager.GetActiveDangerAreaFraction();
            if (side == FractionType.Player || side != pedestrian.Info.Fraction) return;
        }
        if (!alarmed.Contains(objID)) alarmed.Enqueue(objID);
    }

    private void WakeAlarmed()
    {
        var left = WokenPerFrame;
        while (left > 0 && alarmed.TryDequeue(out var id))
            if (HandOver(id, keepPose: false)) left--;
    }

    /// <summary>Only real guards stay. Whoever just passes the time there makes room.</summary>
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (Find(idObject) is { IsGuard: false } or { IsPassingTime: true }) Discard(idObject);
    }

    public bool TryGetEntityFraction(int id, out FractionType fractionType)
    {
        var pedestrian = Find(id);
        fractionType = pedestrian?.Info.Fraction ?? FractionType.Player;
        return pedestrian is not null;
    }

    public bool IsIDPoliceman(int ID) => Find(ID) is { Info.Fraction: FractionType.Police };
    public bool MakePolicemanActive(int ID) => IsIDPoliceman(ID) && HandOver(ID, keepPose: false);

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var pedestrian in managedPedestrians)
            if (pedestrian is { Info.Fraction: FractionType.Police, Status.IsDead: false })
                positions.Add(new(new(pedestrian.Status.NPCID, pedestrian.GetInstancePosition(), pedestrian.Presenter.GetTransform().Rotation),
                    PolicemanType.Npc));
    }

    /// <summary>Makes him a character who acts on his own, with the same id. False for an id that is not held.</summary>
    /// <param name="keepPose">Stores his pose, because he may be knocked down next and has to fall from it.</param>
    private bool HandOver(int id, bool keepPose = true)
    {
        if (Find(id) is not { } pedestrian) return false;
        if (keepPose) pedestrian.Presenter.GetModelHelper().SaveBonesCache();
        Drop(pedestrian);
        if (RemovePedestrianControl(id, out var model) is not { } status || model is null) return false;
        npcManager.TakeControllAboveNPC(model, status);
        if (arePeaceful && status.NPCInfo.Fraction == FractionType.Civilian) npcManager.SetNPCBehaviour(id, NPCBehaviourType.Running);
        return true;
    }

    private T Module<T>() where T : class => npcManager.GetModule<T>()!;
}
