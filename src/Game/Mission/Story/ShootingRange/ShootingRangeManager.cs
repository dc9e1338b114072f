/*
 * Receives the hits and explosions that the game's shooting code reports, and sums them up for one
 * weapon at a time. StartShootingRange registers substitute services and loads the scene, after
 * which PostResolved publishes the Instance that those services use. SetCurrentWeapon places and
 * equips the weapon, StartShoot pulls the trigger, and OnStep keeps the aim, checks the limits and
 * fires for an NPC. A player's weapon is driven through two captured delegates instead. Call
 * ResetResult before StartShoot for a fresh measurement, because the sums run on otherwise.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Measures weapons for balancing: the game's own code fires at a target at the origin, and the damage is added up.</summary>
[PostResolveDependency]
public sealed partial class ShootingRangeManager : Behaviour, IHitReceiverManager, IExplodableManager,
    IAerostatAttacherManager, IMovingObjectHolder, IPostResolved
{
    public const string SceneName = "ShootingRangeScene", EmptySceneName = "Empty";

    private const int ShooterId = 10, NotSet = -1;

    /// <summary>
    /// Both are filled when the game's code subscribes to the substitute services, and stay null
    /// until then. They are static because the services are registered before this manager's scene
    /// is loaded.
    /// </summary>
    private static Action<float>? playerShootAction;
    private static Action<InventoryEventParametrs>? changeWeaponAction;

    internal Transform defaultMuzzle = null!;
    internal StatTypeDatabase statTypeDatabase = null!;

    private readonly List<Vector3> hitPositions = [];
    private readonly List<LeveledStat> leveledStats = [];

    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private IWeapon? currentWeapon;
    private NPCWeaponConfig? currentNPCWeaponConfig;
    private SceneObject? placedWeaponModel;
    /// <summary>
    /// Can be null although a model is placed, if the model has no helper. Muzzle then falls back
    /// to the default one.
    /// </summary>
    private Transform? placedWeaponMuzzle;
    private OwnerWeaponType weaponOwnerType;
    private float range = 10, resultedDamage, startShootTime = NotSet, stopShootTime = NotSet, targetShootingTime = NotSet;
    private int resultedShootCount, targetShootCount = NotSet;
    private bool npcShootInput;

    public static ShootingRangeManager? Instance { get; private set; }

    /// <summary>Where the hits of this measurement landed.</summary>
    public IReadOnlyList<Vector3> HitPositions => hitPositions;

    private Transform Muzzle => placedWeaponMuzzle ?? defaultMuzzle;

    /// <summary>Clears everything away and loads the range.</summary>
    public static IEnumerator<Wait> StartShootingRange()
    {
        // As this is an iterator, nothing happens until the caller steps through it.
        var scenes = World.Current.Scenes;
        // Must be read before other scenes are loaded, as it decides whether the old range has to
        // be left first.
        var wasThere = scenes.Active.Name == SceneName;
        // The loops run over copies, because destroying roots may change the collections
        // underneath.
        foreach (var scene in scenes.Open.ToArray())
            foreach (var root in scene.Roots.ToArray())
                if (root.IsActive) root.Destroy();
        if (wasThere)
        {
            // A range that is already open is left through the empty scene, and the old
            // substitutes are cleared once that is loaded.
            scenes.Load(EmptySceneName);
            while (scenes.Active is not { Name: EmptySceneName, IsLoaded: true }) yield return Wait.Frame;
            Mocks.ClearMocks();
        }
        // Has to come before the load, since the substitutes apply to the scene that is loaded
        // next.
        RegisterServices();
        scenes.Load(SceneName);
    }

    public static bool IsShootingRangeActive() => false;

    public void PostResolved() => Instance = this;
    public IWeapon? GetCurrentWeapon() => currentWeapon;
    public void SetRange(float newRange) => range = newRange;
    public float GetResultedDamage() => resultedDamage;
    public int GetResulterShootCount() => resultedShootCount;
    /// <summary>
    /// Gives 0 before the start, the running time while shooting, and a fixed time after the stop:
    /// started at 12 and stopped at 15.5, it stays at 3.5.
    /// </summary>
    public float GetShootTime() => startShootTime == NotSet ? 0 : (stopShootTime == NotSet ? Time.Now : stopShootTime) - startShootTime;

    public void SetCurrentWeapon(IWeapon weapon, OwnerWeaponType owner)
    {
        if (placedWeaponModel is not null)
        {
            // StopShoot looks at the owner and weapon to know which trigger to release, so it must
            // run before both are replaced.
            StopShoot();
            poolManager.ReturnToPool(placedWeaponModel);
            (placedWeaponModel, placedWeaponMuzzle) = (null, null);
        }
        (weaponOwnerType, currentWeapon) = (owner, weapon);
        if (weapon.GameplayModelPrefab is { } model)
        {
            placedWeaponModel = poolManager.GetFromPool(model);
            placedWeaponMuzzle = placedWeaponModel.Find<WeaponModelHelper>()?.WeaponMuzzle;
        }
        PlaceWeapon();
        if (owner == OwnerWeaponType.NPC)
        {
            // An NPC takes its ammunition from this config and fires in OnStep, so it needs
            // neither raised stats nor the player's equipment.
            currentNPCWeaponConfig = new() { Weapon = weapon, ExistingAmmo = int.MaxValue, CartridgeAmmo = int.MaxValue };
            return;
        }
        // For a player or a vehicle the weapon must be a WeaponInfo, otherwise the cast throws.
        AddStats((WeaponInfo)weapon);
        Take(CalculateWeapon((WeaponInfo)weapon));
    }

    /// <param name="shootTime">Seconds; −1 for no end.</param>
    /// <param name="shootCartridge">Whether the shooting ends when one clip has hit.</param>
    /// <param name="shootCount">Hits; −1 for no end.</param>
    public void StartShoot(float shootTime, bool shootCartridge, int shootCount)
    {
        var clip = 0;
        if (weaponOwnerType == OwnerWeaponType.NPC)
        {
            if (currentWeapon is { WeaponType: WeaponType.Range or WeaponType.Projectile })
                (clip, npcShootInput) = (((RangeNPCWeaponInfo)currentWeapon).CartridgeClipSize, true);
        }
        else if (IsTriggered)
        {
            // The clip size is taken with its stats applied, so that a raised clip also raises the
            // number of hits to wait for.
            clip = (CalculateWeapon((WeaponInfo)currentWeapon!) as IRangeWeapon)?.CartridgeClipSize ?? 0;
            playerShootAction?.Invoke(1);
        }
        (targetShootingTime, startShootTime, stopShootTime, targetShootCount) = (shootTime, Time.Now, NotSet, shootCartridge ? clip : shootCount);
    }

    public void StopShoot()
    {
        if (weaponOwnerType == OwnerWeaponType.NPC) npcShootInput = false;
        else if (IsTriggered) playerShootAction?.Invoke(0);
        (stopShootTime, targetShootingTime, targetShootCount) = (Time.Now, NotSet, NotSet);
    }

    /// <summary>
    /// Also forgets the start time, so calling it during a measurement makes GetShootTime return 0
    /// and keeps a positive time limit from being reached.
    /// </summary>
    public void ResetResult()
    {
        (resultedDamage, resultedShootCount, startShootTime, stopShootTime) = (0, 0, NotSet, NotSet);
        hitPositions.Clear();
    }

    public void Hit(HitParams hitParams)
    {
        // Counts hits that landed and not shots that were fired, so a miss does not bring a count
        // limit nearer.
        resultedShootCount++;
        resultedDamage += hitParams.Damage;
        hitPositions.Add(hitParams.HitPos);
    }

    /// <summary>
    /// Adds damage alone. The count and the positions come from Hit, so explosions do not bring a
    /// count limit nearer.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode) =>
        resultedDamage += damage;

    /// <summary>Does nothing: balloons do no damage.</summary>
    public void AttachAerostat(int targetID, Vector3 worldAttachPoint) { }
    public Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => default;

    /// <summary>
    /// Any id passes as a living target, so no hit is refused for its id.
    /// </summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;
    public bool IsContainsParentId(int id) => true;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) =>
        throw new NotSupportedException($"{nameof(ShootingRangeManager)} can't collect info about ID-objects on scene");

    protected override void OnCheck() => Require(defaultMuzzle is not null && statTypeDatabase is not null);

    protected override void OnStep()
    {
        // Repeated in every step, so that a new distance from SetRange takes effect without
        // choosing the weapon again.
        PlaceWeapon();
        // The limits come before the firing below, so an NPC that has reached one does not shoot
        // again in the same step.
        if (targetShootingTime != NotSet && GetShootTime() >= targetShootingTime) StopShoot();
        // Compared with all hits since the last ResetResult: with 12 already counted, a limit of
        // 30 ends after 18 more.
        if (targetShootCount != NotSet && resultedShootCount >= targetShootCount) StopShoot();
        if (!npcShootInput || currentNPCWeaponConfig is not { } config || !npcShootManager.IsAvailableToShoot(config)) return;
        // The target is at the origin, so minus the muzzle position leads from muzzle to target:
        // (0, 0, -10) gives (0, 0, 10).
        var from = Muzzle.Position;
        if (config.Weapon!.WeaponType == WeaponType.Projectile) npcShootManager.ShootProjectile(ShooterId, config, Muzzle, from, Vector3.Zero, Vector3.Zero);
        else npcShootManager.NPCShoot(ShooterId, config, Muzzle, from, -from);
    }

    private bool IsTriggered => currentWeapon is { WeaponType: WeaponType.Range or WeaponType.Projectile or WeaponType.Thrower };

    /// <summary>Measures a weapon with its stats in play, not only its record.</summary>
    internal void Take(ResultingWeapon? weapon)
    {
        changeWeaponAction?.Invoke(new(new(weapon), default));
        playerWeaponManager.EquipWeapon(weapon, [Muzzle], ShotSlot.Shoot, isAimed: true);
    }

    /// <summary>Puts the weapon at the chosen distance from the target, and points it there.</summary>
    private void PlaceWeapon()
    {
        if (placedWeaponModel is null || placedWeaponMuzzle is null)
        {
            defaultMuzzle.Position = new(0, 0, -range);
            return;
        }
        // Turned first, because turning moves the muzzle. Then the whole model is shifted by what
        // the muzzle is off: at range 10, a muzzle at (0, 1, -9) needs (0, -1, -1) to reach (0, 0,
        // -10).
        placedWeaponModel.Transform.Rotation = Quaternion.Identity;
        placedWeaponModel.Transform.Position += new Vector3(0, 0, -range) - placedWeaponMuzzle.Position;
    }

    /// <summary>
    /// Registers what the scene lacks: a player who lives, may shoot and never runs out of ammunition, and a camera that looks at the target.
    /// </summary>
    private static void RegisterServices()
    {
        (playerShootAction, changeWeaponAction) = (null, null);
        RangeService.Register<IInputManager>(("SubscribeToInputEvent", static call =>
        {
            if (call[0] is InputType.Shoot) playerShootAction = (Action<float>)call[1]!;
            return null;
        }));
        RangeService.Register<IInventoryManager>(("IsAvailableToShoot", static _ => true),
            ("GetLoadedAmmo", static _ => int.MaxValue), ("GetTotalAmmo", static _ => int.MaxValue),
            ("DecreaseAmmo", static _ => true), ("AddListener", static call =>
            {
                if (call is [Action<InventoryEventParametrs> action, EventContextType.Scene]) changeWeaponAction = action;
                return null;
            }));
        RangeService.Register<IPlayerManager>(("IsAlive", static _ => true), ("GetPlayerID", static _ => ShooterId));
        // Instance is read when the call comes. At registration the new scene's manager does not
        // exist yet.
        RangeService.Register<IUniversalDialer>(("Dial", static _ => Instance));
        RangeService.Register<ICameraManager>(
            ("GetShootRay", static _ => (Instance!.Muzzle.Position, Maths.Normalise(-Instance.Muzzle.Position))),
            ("GetGameCameraForward", static _ => Maths.Normalise(-Instance!.Muzzle.Position)));
        RangeService.Register<ICurrentActorProcessor>(("CurrentActorCanShoot", static _ => true));
        // Both volumes are full, and any other setting gets the default that its caller passed, so
        // the measurement does not depend on saved preferences.
        RangeService.Register<IPreferenceManager>(("LoadValue", static call => call is ["SoundVolume" or "EffectVolume", float] ? 1f : call[1]));
    }
}
