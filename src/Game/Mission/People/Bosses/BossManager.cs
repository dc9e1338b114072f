/*
 * Keeps the spawned bosses in a list, each in a container that joins its controller, status,
 * behaviour and presenter under one runtime id. SpawnBoss fills a container from the boss's
 * database entry and pooled objects; OnFrame and OnStep then drive the living ones. Hits, kicks,
 * blasts and void zones end in DamageBoss, which lowers the health, updates the slider and, once
 * no health is left, marks the boss dead and reports it. A dead boss stays in the list until
 * OnFrame removes it a little later, so a lookup by id can still return a dead one.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the bosses: creates them, lets them act, and takes the damage that others deal them.</summary>
[PostResolveDependency]
public sealed class BossManager : Behaviour, IBossManager, IPostResolved
{
    /// <summary>
    /// Seconds for which a dead boss stays in the scene. One that dies at 20 is removed in the
    /// first frame at 25 or later.
    /// </summary>
    private const float AfterDeathLifeTime = 5;

    [Inject] private WireboxContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IFactManager factManager = null!;

    private readonly List<BossContainer> containers = [];
    /// <summary>
    /// Made for the first boss that is spawned, then shared by the behaviour controllers of the
    /// later ones. It is kept when the list runs empty.
    /// </summary>
    private BossWorld? world;

    internal Template bossPresenterPrefab = null!;

    public void PostResolved() => commonGameUIController.SetBossHealthSlider(false, 0, 0);

    public int SpawnBoss(string bossName, Vector3 position, Quaternion rotation)
    {
        var info = databaseManager.GetInfo<BossInfo>(bossName);
        var model = poolManager.GetFromPool(info.ModelPrefab, position, rotation);
        var status = new BossStatus { BossID = runtimeGeneratorID.GetUniqueID(), BossInfo = info, CurrentHP = info.MaxHealth };
        TakeControllAboveBoss(model, status);
        return status.BossID;
    }

    /// <summary>
    /// Unlike a death, this tells neither the quests nor the fact manager, and an unknown id does
    /// nothing. The loop runs backwards because the overload that it calls takes the entry out of
    /// the list.
    /// </summary>
    public void RemoveBoss(int id)
    {
        for (var i = containers.Count - 1; i >= 0; i--)
            if (containers[i].GetInstanceID() == id) RemoveBoss(containers[i]);
    }

    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var container in containers)
            if (!container.BossStatus.IsDead) presenters.Add(container.GetInstanceID(), container.Presenter);
    }

    public Transform? GetTargetTransform(int id) => Find(id)?.Presenter.GetTransform();

    public bool IsContainsParentId(int id) => Find(id) is not null;
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) =>
        RuntimeIDUtils.GetIDsInSphereNonAlloc(containers, center, radius, withIDs);
    public EntityType GetTargetType() => EntityType.Boss;
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { BossStatus.IsDead: false };

    /// <summary>
    /// In these parameters OwnerId is the boss that is struck and OtherId the one who strikes. The
    /// methods below fill them in the same way.
    /// </summary>
    public void Hit(HitParams hitParams) => DamageBoss(hitParams);
    public void HitMelee(HitParams hitParams) => Hit(hitParams);
    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir) =>
        DamageBoss(new() { OwnerId = id, OtherId = playerManager.GetPlayerID(), Damage = parameters.Damage, DamageType = DamageType.Blunt });
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) =>
        DamageBoss(new() { OwnerId = targetID, OtherId = zoneOwnerID, Damage = damage, DamageType = damageType });

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        // It strikes the ground at its own feet.
        if (initiatorID != id) DamageBoss(new() { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType });
    }

    // Bosses cannot be pushed, pulled or set on fire.
    public void CollisionEnter(int ownerID, int otherID, Contact collision) { }
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) { }
    public void UpdateStatusEffect(StatusEffectStuff stuff) { }
    public void RemoveStatusEffect(StatusEffectStuff stuff) { }
    public bool IsIgnoreStatusEffect(int id, string effectType) => true;

    protected override void OnCheck() => Require(bossPresenterPrefab is not null);

    protected override void OnFrame()
    {
        // Backwards, because RemoveBoss takes the current entry out of the list; going forwards,
        // the next boss would slip into its place and be skipped.
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            var container = containers[i];
            if (container.BossStatus.IsDead)
            {
                if (Time.Now - container.BossStatus.DieTime >= AfterDeathLifeTime) RemoveBoss(container);
                continue;
            }
            container.Controller.ProcessUpdate();
            container.BehaviourController.ProcessUpdate();
        }
    }

    protected override void OnStep()
    {
        for (var i = containers.Count - 1; i >= 0; i--)
            if (!containers[i].BossStatus.IsDead) containers[i].Controller.ProcessFixedUpdate();
    }

    internal BossContainer? Find(int id)
    {
        foreach (var container in containers)
            if (container.GetInstanceID() == id) return container;
        return null;
    }

    private void TakeControllAboveBoss(SceneObject model, BossStatus status)
    {
        var info = status.BossInfo;
        var controller = (BaseBossController)Activator.CreateInstance(info.ControllerType)!;
        // The weapons keep the order of UsedWeapons, so the indices that the behaviour uses stay
        // valid.
        controller.Init(context, status, [.. info.UsedWeapons.Select(PrepareWeapon)]);
        var presenter = poolManager.GetFromPool<IBossPresenter>(bossPresenterPrefab);
        presenter.Setup(context, model, info.AnimatorController, info.AnimatorAvatar, status.BossID);
        controller.SetPresenter(presenter);
        containers.Add(new(controller, status, new(world ??= context.InjectDependenciesTo<BossWorld>(), controller, info.BehaviourGraph), presenter));
        // Only a boss that is alone in the list takes the slider when it spawns. With several
        // bosses, the slider changes to whichever was hit last.
        if (containers.Count == 1) commonGameUIController.SetBossHealthSlider(true, status.CurrentHP, info.MaxHealth);
    }

    private BossWeaponConfig PrepareWeapon(BossInfo.BossWeaponSettings settings)
    {
        var weapon = databaseManager.GetInfo<NPCWeaponInfo>(settings.WeaponName);
        // Null for a weapon that is not an IRangeWeapon; it then gets speeds of 1 and no
        // ammunition.
        var gun = weapon as IRangeWeapon;
        return new()
        {
            Weapon = weapon, BossWeaponSettings = settings, ShootSpeed = gun?.FireRate ?? 1, ReloadSpeed = gun?.ReloadSpeed ?? 1,
            CartridgeAmmo = gun?.CartridgeClipSize ?? 0, ExistingAmmo = (gun?.CartridgeClipSize ?? 0) * NpcWeaponManager.Clips,
        };
    }

    /// <summary>
    /// The first resistance that matches the damage type counts, and a type without an entry does
    /// its full damage. With 100 health, 40 damage and a resistance of 0.25, the loss is 40 − 0.25
    /// × 40 = 30, which leaves 70. A hit on an id that no boss has is ignored.
    /// </summary>
    private void DamageBoss(in HitParams hit)
    {
        if (Find(hit.OwnerId) is not { BossStatus: var status } container) return;
        var resist = 0f;
        foreach (var known in status.BossInfo.DamageResists)
            if (known.DamageType == hit.DamageType)
            {
                resist = known.Resist;
                break;
            }
        status.CurrentHP -= hit.Damage - resist * hit.Damage;
        commonGameUIController.SetBossHealthSlider(true, status.CurrentHP, status.BossInfo.MaxHealth);
        // Only the killing blow gets past this line. Later hits on the body still lower its health
        // but stop here, so a death is reported once. IsDead is set before the calls below, so a
        // hit that they cause cannot kill the boss again.
        if (status is not { CurrentHP: <= 0, IsDead: false }) return;
        (status.IsDead, status.DieTime) = (true, Time.Now);
        container.Controller.BossDie();
        // The fact manager hears only of kills by the player, the quests of a kill by anyone.
        if (playerManager.IsPlayer(hit.OtherId)) ReportWin(container, hit);
        questManager.GetActionReceiver().BossKilledAction(hit.OwnerId);
    }

    private void ReportWin(BossContainer container, in HitParams hit)
    {
        var (weapon, name) = inventoryManager.WeaponOf(hit);
        factManager.SendEvent(new HitNPCContainer(hit.OwnerId, hit.OtherId, 0, container.BossStatus.BossInfo.MaxHealth, FractionType.Transformer,
            container.GetInstancePosition(), isPlayerKill: true) { NPCWasDie = true, WeaponType = weapon, WeaponName = name, DamageType = hit.DamageType });
    }

    private void RemoveBoss(BossContainer container)
    {
        var presenter = container.Presenter;
        // Fetched before DeInit, which clears the presenter's reference to the model.
        var model = presenter.GetModel();
        presenter.DeInit();
        poolManager.ReturnToPool(model);
        poolManager.ReturnToPool(presenter.GetTransform().Object);
        container.Controller.DeInit();
        container.BehaviourController.DeInit();
        containers.Remove(container);
        if (containers.Count == 0) commonGameUIController.SetBossHealthSlider(false, 0, 0);
    }

    /// <summary>
    /// The position is read from the presenter at each call, so it follows the body as the boss
    /// moves.
    /// </summary>
    internal sealed record BossContainer(BaseBossController Controller, BossStatus BossStatus,
        BossBehaviourController BehaviourController, IBossPresenter Presenter) : IInstancedID
    {
        public int GetInstanceID() => BossStatus.BossID;
        public Vector3 GetInstancePosition() => Presenter.GetTransform().Position;
    }
}
