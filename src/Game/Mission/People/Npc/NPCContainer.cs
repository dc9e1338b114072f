namespace Ostrel.Zelkor.Mission;

/// <summary>All that the manager keeps of one character.</summary>
internal sealed class NPCContainer(NPCManager owner, NPCStatus status, NPCController controller, NPCBehaviourController behaviourController) : INpcContainer
{
    private readonly List<int> battlefieldMembers = [];

    public Queue<HitParams> HitsOrders { get; } = new();
    public Queue<HitParams> HitsMeleeOrders { get; } = new();
    public Queue<ExplodeOrder> ExplodeOrders { get; } = new();

    /// <summary>It may vanish when nobody is near to see it.</summary>
    public bool RemovableInactiveSector { get; set; } = true;

    public MapIconType IconType { get; set; } = status.NPCInfo.PreferedIconType;

    /// <summary>What it was told to do; it comes back to that when a fire is out or a dance is over.</summary>
    public NPCBehaviourType AssignedBehaviour { get; set; } = status.NPCInfo.PreferedBehaviour;

    /// <summary>Stars over the head of whoever lies there and lives.</summary>
    public ParentedVFXParameters? UnconsciousEffect { get; set; }

    public bool NeedAntiStretch { get; set; }

    /// <summary>Somebody else has it now; the rest of the frame passes it by.</summary>
    public bool IsReleased { get; private set; }

    /// <summary>The seconds that it must still be seen before it may vanish.</summary>
    public float FreshTime { get; set; }

    public float LastShotHeardTime { get; set; } = float.NegativeInfinity;

    /// <summary>Until then it watches what is on Marisol TV.</summary>
    public float WatchesUntil { get; set; }

    /// <summary>From the player, as far as it was last measured.</summary>
    public float Distance { get; set; }

    public bool IsInView { get; set; }

    public NPCState CurrentState { get; set; }
    public INPCPresenter Presenter { get; set; } = null!;
    public NPCController Controller => controller;
    public NPCStatus Status => status;
    public NPCBehaviourController BehaviourController => behaviourController;
    public NPCRagdollController? RagdollController { get; set; }
    public AerostatController? AerostatController { get; set; }

    /// <summary>Only while it gets into a car.</summary>
    public NPCPutInCarController? PutInCarController { get; set; }

    /// <summary>The animations of this one: fights and guns exchange clips in them.</summary>
    public OverrideController? Clips { get; set; }

    public void Hit(HitParams hitParams)
    {
        if (Concerns(hitParams)) HitsOrders.Enqueue(hitParams);
    }

    public void HitMelee(HitParams hitParams)
    {
        if (Concerns(hitParams)) HitsMeleeOrders.Enqueue(hitParams);
    }

    public void Explode(int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force, ForceMode applyForceMode) =>
        ExplodeOrders.Enqueue(new(initiatorID, explosionDirection, damage, damageType, force, applyForceMode));

    public void ForceAntiStretch() => NeedAntiStretch = true;
    public void SetNextState(NPCState state) => owner.ChangeNPCState(this, state);
    public void Behave(NPCBehaviourType behaviour, OverrideController? clips = null) => owner.Behave(this, behaviour, clips);
    public void BehaveAgain() => owner.Behave(this, AssignedBehaviour, null);

    public int GetInstanceID() => status.NPCID;

    /// <summary>Where it really is, which for a limp body is where it was thrown.</summary>
    public Vector3 GetInstancePosition() => Presenter.GetSourcePosition();

    public void MeetInBattlefield(int id)
    {
        if (!battlefieldMembers.Contains(id)) battlefieldMembers.Add(id);
    }

    /// <summary>From now on it is as if they had never met.</summary>
    public void Forgive(int id)
    {
        status.Attackers.Remove(id);
        battlefieldMembers.Remove(id);
    }

    public bool IsIDWasInBattlefield(int id) => battlefieldMembers.Contains(id);

    public void Release() => IsReleased = true;

    private bool Concerns(in HitParams hit) => !IsReleased && hit.OwnerId == status.NPCID && hit.OtherId != hit.OwnerId;
}

/// <summary>A blast that has reached somebody.</summary>
internal readonly record struct ExplodeOrder(int InitiatorID, Vector3 ExplosionDirection, float Damage, DamageType DamageType, float Force, ForceMode ApplyForceMode);

/// <summary>Somebody is to fall.</summary>
internal readonly record struct RagdollOrder(int Id, Vector3 Force);
