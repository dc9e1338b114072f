namespace Ostrel.Zelkor.Mission;

/// <summary>How characters fall, fly, lie dazed and get up.</summary>
public sealed partial class NPCManager
{
    private const float RagdollKickForce = 250, LastHitLiveTime = 1, CrownOfHead = 0.3f, LiftOfBlasts = 0.45f, FlailingInBlasts = 0.2f;

    private readonly Queue<RagdollOrder> ragdollDropsOrders = new();

    public void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 kickForce)
    {
        var order = new RagdollOrder(id, kickForce);
        if (execute == OrderExecute.Now) ApplyRagdollOrder(order);
        else ragdollDropsOrders.Enqueue(order);
    }

    public bool IsRagdollControllerCanStandUp(NPCRagdollController ragdollController)
    {
        var status = GetNPCContainerByRagdollController(ragdollController).Status;
        return !status.IsDead && status.CurrentEqulibriumPoints >= status.NPCInfo.MaxEquilibrium;
    }

    public void RagdollControllerStandUp(NPCRagdollController ragdollController) =>
        ChangeNPCState(GetNPCContainerByRagdollController(ragdollController), NPCState.Smart);

    /// <summary>A character that is buried under something dies. The one who knocked it down has killed it.</summary>
    public void RagdollControllerFailedWakeupAttempt(NPCRagdollController ragdollController)
    {
        var container = GetNPCContainerByRagdollController(ragdollController);
        var status = container.Status;
        container.Hit(new() { OwnerId = status.NPCID, OtherId = status.LastHit.DamagerId, Damage = status.CurrentHP, DamageType = DamageType.Fall });
    }

    /// <summary>Only one character falls in each frame, so that crowds do not make a frame long.</summary>
    private void CheckRagdollOrder()
    {
        while (ragdollDropsOrders.TryDequeue(out var order) && !ApplyRagdollOrder(order)) { }
    }

    /// <summary>True when a standing character has fallen. One that hangs from a balloon stays there.</summary>
    private bool ApplyRagdollOrder(in RagdollOrder order)
    {
        if (Find(order.Id) is not { CurrentState: not NPCState.Aerostat } container) return false;
        var fell = false;
        if (container.CurrentState == NPCState.Ragdoll) container.RagdollController!.SetStandUpState(false);
        else if (Shatter(container)) return false;
        else fell = ChangeNPCState(container, NPCState.Ragdoll);
        if (order.Force != Vector3.Zero)
            foreach (var limb in container.Presenter.GetModelHelper().Rigidbodies) limb.AddForce(order.Force, ForceMode.Impulse);
        return fell;
    }

    private void CheckExplodeOrders()
    {
        foreach (var container in containers)
            while (!container.IsReleased && container.ExplodeOrders.TryDequeue(out var order))
                if (ApplyExplodeOrder(container, order)) return;
    }

    private bool ApplyExplodeOrder(NPCContainer container, in ExplodeOrder order)
    {
        container.Presenter.GetModelHelper().SaveBonesCache();
        if (Shatter(container)) return false;
        var fell = ChangeNPCState(container, NPCState.Ragdoll);
        container.Hit(new()
        {
            OwnerId = container.GetInstanceID(), OtherId = order.InitiatorID, Damage = order.Damage, DamageType = order.DamageType,
            HitPos = container.Presenter.GetTransform().Position, HitDir = order.ExplosionDirection,
        });
        container.RagdollController!.SetStandUpState(false);
        Blow(container.Presenter.GetModelHelper().Rigidbodies, order);
        return fell;
    }

    /// <summary>Throws a limp body. A force is shared by the limbs. A change of speed is the same for all of them, and lifts the body into the air.</summary>
    private void Blow(Body[] limbs, in ExplodeOrder order)
    {
        if (order.ApplyForceMode is ForceMode.Force or ForceMode.Impulse)
        {
            foreach (var limb in limbs) limb.AddForce(order.ExplosionDirection * (order.Force / limbs.Length), order.ApplyForceMode);
            return;
        }
        var push = order.ExplosionDirection * order.Force;
        push.Y = MathF.Max(push.Y, LiftOfBlasts * order.Force);
        // Lower limbs are thrown harder, so that the body turns over in the air, and all of them get a random push.
        foreach (var limb in limbs)
            limb.AddForce(push * (0.9f - 0.55f * (limb.Transform.Position.Y - limbs[0].Transform.Position.Y))
                + World.Random.OnSphere() * (FlailingInBlasts * order.Force), order.ApplyForceMode);
    }

    /// <summary>Breaks a frozen character, which does not fall. The player is to blame for it.</summary>
    private bool Shatter(NPCContainer container)
    {
        if (!container.Status.IsFrozenThrough) return false;
        container.Shatter(playerManager.GetPlayerID());
        return true;
    }

    private void LieDown(NPCContainer container)
    {
        var (status, presenter) = (container.Status, container.Presenter);
        if (!status.IsDead)
        {
            status.CurrentEqulibriumPoints = 0;
            AddUnconscious(container);
        }
        container.RagdollController = new NPCRagdollController(this, presenter.GetAnimator(), presenter.GetTransform(),
            presenter.GetModelHelper(), ragdollWakeUpGroundLayerMask);
    }

    /// <summary>Replaces a limp body by another one in the same pose.</summary>
    private void ChangeLimpBody(NPCContainer container, Template body)
    {
        var presenter = container.Presenter;
        presenter.GetModelHelper().SaveBonesCache();
        presenter.ChangePresenterModel(body, container.Status.FreezeAmount);
        container.RagdollController = new NPCRagdollController(this, presenter.GetAnimator(), presenter.GetTransform(),
            presenter.GetModelHelper(), ragdollWakeUpGroundLayerMask);
    }

    /// <summary>Throws the limb that the last blow has hit, and the body with it.</summary>
    private static void KickRagdoll(NPCContainer container)
    {
        var (hit, limbs) = (container.Status.LastHit, container.Presenter.GetModelHelper().Rigidbodies);
        if (Time.Now - hit.Time >= LastHitLiveTime || hit.HitDirection == Vector3.Zero || limbs.Length == 0) return;
        if (container.Status.IsDead) container.Status.NPCDieTime = Time.Now;
        hit.Throw(limbs, RagdollKickForce);
    }

    private void AddUnconscious(NPCContainer container)
    {
        if (container.UnconsciousEffect is not null || container.Presenter.GetModelHelper().GetBoneTransform(HumanBone.Head) is not { } head) return;
        vfxManager.PlayEffect(container.UnconsciousEffect = new ParentedVFXParameters("NPCRagdolled/Unconscious", head, new(0, CrownOfHead, 0)));
    }

    private void RemoveUnconscious(NPCContainer container)
    {
        if (container.UnconsciousEffect is not { } effect) return;
        vfxManager.StopEffect(effect);
        container.UnconsciousEffect = null;
    }

    private void ProcessEquilibrium()
    {
        foreach (var container in containers)
        {
            var status = container.Status;
            status.CurrentEqulibriumPoints = Maths.Clamp(status.CurrentEqulibriumPoints + status.NPCInfo.EquilibriumRegeneration,
                0, status.NPCInfo.MaxEquilibrium);
        }
    }

    private void CheckStretchRagdolls()
    {
        foreach (var container in containers)
        {
            if (!container.NeedAntiStretch || container.IsReleased) continue;
            antiStretchRagdollController.Add(container.GetInstanceID(), container.Presenter.GetModelHelper());
            container.NeedAntiStretch = false;
        }
        antiStretchRagdollController.Processing();
    }

    private NPCContainer GetNPCContainerByRagdollController(NPCRagdollController ragdollController)
    {
        foreach (var container in containers)
            if (container.RagdollController == ragdollController) return container;
        throw new InvalidOperationException("Not found NPC container associated with ragdoll controller.");
    }
}

/// <summary>Common steps of the manager and its modules.</summary>
internal static class NpcContainerExtensions
{
    /// <summary>Breaks a frozen character to pieces.</summary>
    public static void Shatter(this INpcContainer container, int attackerId) => container.Hit(new()
    {
        OwnerId = container.GetInstanceID(), OtherId = attackerId, Damage = MathF.Max(container.Status.NPCInfo.MaxHealth, container.Status.CurrentHP),
        DamageType = DamageType.Ice, HitPos = container.Presenter.GetRootGameObject().Transform.Position, HitDir = Vector3.UnitY,
    });
}
