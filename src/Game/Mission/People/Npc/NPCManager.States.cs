namespace Ostrel.Zelkor.Mission;

/// <summary>Changes the state of characters, gives them the body that fits the new state, and removes characters.</summary>
public sealed partial class NPCManager
{
    private const float AerostatAccelerationMultiplier = 15, AerostatFollowAccelerationMultiplier = 1, FastestRun = 6, Toppling = 2;

    /// <summary>The mass of a body, in kilograms.</summary>
    private const float
        Weight = 80,
        MachineWeight = 120; // heavy enough to walk through hedges, too light to push people over

    /// <summary>The model of a new character that has no body yet.</summary>
    private SceneObject? arrivingModel;

    /// <summary>Changes a character's state, also during contacts and hits. False if it has that state already.</summary>
    internal bool ChangeNPCState(NPCContainer container, NPCState state)
    {
        var old = container.CurrentState;
        if (state == old || container.IsReleased) return false;
        Leave(container);
        var change = NpcBodyChange.Between(old, state);
        SetNPCNewPresenter(container, change);
        // It had other animations while it got into the car.
        if (old == NPCState.SitsInCar && state == NPCState.Smart) SetSmartAnimator(container);
        container.CurrentState = state;
        Enter(container, state);
        if (change.Falls) KickRagdoll(container);
        return true;
    }

    private void Leave(NPCContainer container)
    {
        RemoveUnconscious(container);
        container.RagdollController = null;
        if (container.PutInCarController is { } boarding)
        {
            container.PutInCarController = null;
            boarding.End();
        }
        if (container.AerostatController is not { } balloon) return;
        container.AerostatController = null;
        aerostatManager.RemoveBallon(balloon.Ballon);
    }

    private void Enter(NPCContainer container, NPCState state)
    {
        var presenter = container.Presenter;
        container.Controller.SetPresenter(presenter as SmartNPCPresenter);
        switch (state)
        {
            case NPCState.Waiting:
                presenter.GetAnimator().Controller = WaitingAnimatorOf(container.Status.NPCInfo.WaitingAnimType);
                break;
            case NPCState.Smart:
                presenter.ToggleWeaponVisible(true);
                break;
            case NPCState.SitsInCar:
                presenter.ToggleWeaponVisible(false);
                break;
            case NPCState.Ragdoll:
                LieDown(container);
                soundManager.Play("Hit/BodyToBody", presenter.GetSourcePosition(), 0);
                break;
            case NPCState.Aerostat:
                container.AerostatController = new AerostatController(AerostatAccelerationMultiplier, AerostatFollowAccelerationMultiplier);
                if (aerostatManager.RegisterAerostat(container.GetInstanceID(), this.GetModule<IAerostatMover>()!) is { } balloon)
                    container.AerostatController.Init(balloon);
                break;
        }
    }

    private void SetNPCNewPresenter(NPCContainer container, NpcBodyChange change)
    {
        if (change.Body == NpcBody.None) return;
        var (info, status, old) = (container.Status.NPCInfo, container.Status, container.Presenter);
        var pace = (old as SmartNPCPresenter)?.GetRigidbody().Velocity ?? Vector3.Zero;
        var model = old?.GetModel() ?? arrivingModel ?? throw new InvalidOperationException("There is no model for this NPC");
        arrivingModel = null;
        if (old is not null)
        {
            // The old body lets go before the new one takes over.
            container.Controller.SetPresenter(null);
            model.SetParent(null);
            old.DeInit();
            poolManager.ReturnToPool(old.GetRootGameObject());
        }
        var presenter = container.Presenter = poolManager.GetFromPool<INPCPresenter>(change.Body switch
        {
            NpcBody.Dummy => dummyPresenterPrefab,
            NpcBody.Smart => smartPresenterPrefab,
            _ => ragdollNPCPresenter,
        });
        presenter.Setup(context, model, info.AnimatorAvatar, status.NPCID, status.FreezeAmount);
        if (change.StandsUp) presenter.ChangePresenterModel(info.ModelPrefab, status.FreezeAmount);
        if (change.Falls)
        {
            presenter.ChangePresenterModel(RequiredRagdoll(status), status.FreezeAmount);
            Throw(presenter.GetModelHelper().Rigidbodies, presenter.GetTransform().Position.Y, pace);
        }
        if (change.Body != NpcBody.Smart) return;
        ((SmartNPCPresenter)presenter).GetRigidbody().Mass = info.HitableType == HitableType.Mechanism ? MachineWeight : Weight;
        SetSmartAnimator(container);
    }

    /// <summary>
    /// Gives a limp body the speed that the character had, and tips it to one side, so that it does not end on its knees. If the speed is
    /// higher than any runner's, a vehicle has hit the character. Then the legs are pushed along, and the rest falls over the vehicle.
    /// </summary>
    private void Throw(Body[] limbs, float ground, Vector3 pace)
    {
        var along = pace with { Y = 0 };
        var struck = Maths.Clamp01(along.Length() / FastestRun - 1);
        var (sin, cos) = MathF.SinCos(World.Random.Range(0, MathF.Tau));
        var tip = new Vector3(sin, 0, cos) * (Toppling * (1 - struck));
        foreach (var limb in limbs)
        {
            var height = Maths.Clamp01((limb.Transform.Position.Y - ground) / 1.6f);
            limb.Velocity = pace + tip * height - along * (0.75f * struck * height) + new Vector3(0, 0.16f * struck * along.Length(), 0);
        }
    }

    /// <summary>Gives a character its own copy of the animations, because fights and guns replace clips in it.</summary>
    private void SetSmartAnimator(NPCContainer container)
    {
        var (own, animator) = (container.Status.NPCInfo.SmartOverrideAnimator, container.Presenter.GetAnimator());
        if (container.Clips is null)
        {
            container.Clips = new OverrideController(defaultSmartAnimatorController);
            if (own is not null) container.Clips.Apply(own);
        }
        if (animator.Controller == container.Clips) return;
        animator.Controller = container.Clips;
        container.Controller.TakeUpWeapon();
    }

    private AnimatorController WaitingAnimatorOf(NPCWaitingType type)
    {
        foreach (var entry in waitingAnimators)
            if (entry.Type == type) return entry.Animator;
        throw new InvalidOperationException($"Not found NPC waiting animation with type: '{type}'.");
    }

    private static Template RequiredRagdoll(NPCStatus status) =>
        status.NPCInfo.GetSpecialRagdoll(status.LastHit.DamageType, status.IsDead)
        ?? throw new InvalidOperationException($"{status.NPCInfo.GetName()} cannot fall: it has no limp body.");

    /// <summary>Gives a character up for good. Its fires are put out first, while everybody still knows whose they are.</summary>
    private SceneObject Release(NPCContainer container)
    {
        var id = container.GetInstanceID();
        statusEffectManager.RemoveAllTargetStatusEffects(id);
        Leave(container);
        container.Release();
        Events.RaiseEvent<EntityControlRemovedEvent>(new(container));
        pathController.RemoveRequest(container.Controller);
        antiStretchRagdollController.Remove(id);
        lastFoundTargets.Remove(id);

        var presenter = container.Presenter;
        // A living character stands on its feet when another manager takes it over.
        if (presenter.IsRagdoll && !container.Status.IsDead) presenter.ChangePresenterModel(container.Status.NPCInfo.ModelPrefab, 0);
        var model = presenter.GetModel();
        container.Controller.SetPresenter(null);
        model.SetParent(null);
        presenter.DeInit();
        poolManager.ReturnToPool(presenter.GetRootGameObject());
        return model;
    }

    private void RemoveNPC(NPCContainer container) => poolManager.ReturnToPool(Release(container));
}
