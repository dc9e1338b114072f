namespace Ostrel.Zelkor.Mission;

/// <summary>Everything that the manager keeps for one character.</summary>
internal sealed class NPCContainer(NPCManager owner, NPCStatus status, NPCController controller, NPCBehaviourController behaviourController) : INpcContainer
{
    private readonly List<int> battlefieldMembers = [];

    public Queue<HitParams> HitsOrders { get; } = new();
    public Queue<HitParams> HitsMeleeOrders { get; } = new();
    public Queue<ExplodeOrder> ExplodeOrders { get; } = new();

    /// <summary>Whether the character may disappear when the player is far away.</summary>
    public bool RemovableInactiveSector { get; set; } = true;

    public MapIconType IconType { get; set; } = status.NPCInfo.PreferedIconType;

    /// <summary>The character's own behaviour, to which it returns after a fire or a dance.</summary>
    public NPCBehaviourType AssignedBehaviour { get; set; } = status.NPCInfo.PreferedBehaviour;

    /// <summary>The stars over the head of somebody who is unconscious.</summary>
    public ParentedVFXParameters? UnconsciousEffect { get; set; }

    public bool NeedAntiStretch { get; set; }

    /// <summary>The character was given away. For the rest of the frame it is skipped.</summary>
    public bool IsReleased { get; private set; }

    /// <summary>Seconds for which the player must still see the character before it may disappear.</summary>
    public float FreshTime { get; set; }

    public float LastShotHeardTime { get; set; } = float.NegativeInfinity;

    /// <summary>Metres to the player, when they were last measured.</summary>
    public float Distance { get; set; }

    public bool IsInView { get; set; }

    public NPCState CurrentState { get; set; }
    public INPCPresenter Presenter { get; set; } = null!;
    public NPCController Controller => controller;
    public NPCStatus Status => status;
    public NPCBehaviourController BehaviourController => behaviourController;
    public NPCRagdollController? RagdollController { get; set; }
    public AerostatController? AerostatController { get; set; }

    /// <summary>Null unless the character gets into a car.</summary>
    public NPCPutInCarController? PutInCarController { get; set; }

    /// <summary>The character's own set of animations. Fights and guns replace clips in it.</summary>
    public OverrideController? Clips { get; set; }

    public void Hit(HitParams hitParams)
    {
        if (Concerns(hitParams)) HitsOrders.Enqueue(hitParams);
    }

    public void HitMelee(HitParams hitParams)
    {
        if (Concerns(hitParams)) HitsMeleeOrders.Enqueue(hitParams);
    }

    public void Explode(int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode) =>
        ExplodeOrders.Enqueue(new(initiatorID, explosionDirection, damage, damageType, force, applyForceMode));

    public void ForceAntiStretch() => NeedAntiStretch = true;
    public void SetNextState(NPCState state) => owner.ChangeNPCState(this, state);
    public void Behave(NPCBehaviourType behaviour, OverrideController? clips = null) => owner.Behave(this, behaviour, clips);
    public void BehaveAgain() => owner.Behave(this, AssignedBehaviour, null);

    public int GetInstanceID() => status.NPCID;

    /// <summary>The character's true place. A limp body may lie far from its root object.</summary>
    public Vector3 GetInstancePosition() => Presenter.GetSourcePosition();

    public void MeetInBattlefield(int id)
    {
        if (!battlefieldMembers.Contains(id)) battlefieldMembers.Add(id);
    }

    /// <summary>Makes the character forget an attacker.</summary>
    public void Forgive(int id)
    {
        status.Attackers.Remove(id);
        battlefieldMembers.Remove(id);
    }

    public bool IsIDWasInBattlefield(int id) => battlefieldMembers.Contains(id);

    public void Release() => IsReleased = true;

    private bool Concerns(in HitParams hit) => !IsReleased && hit.OwnerId == status.NPCID && hit.OtherId != hit.OwnerId;
}

/// <summary>A blast that has reached a character.</summary>
internal readonly record struct ExplodeOrder(int InitiatorID, Vector3 ExplosionDirection, float Damage,
    DamageType DamageType, float Force, ForceMode ApplyForceMode);

/// <summary>The order that a character falls.</summary>
internal readonly record struct RagdollOrder(int Id, Vector3 Force);
