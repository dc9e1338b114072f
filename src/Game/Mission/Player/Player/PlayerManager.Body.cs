/*
 * Keeps the player's body, clothes and held weapon in step with the current presenter.
 * ChangePresenter is the main path: it shuts down the old presenter, swaps the pooled model if
 * another kind is needed, sets up the new presenter, dresses and arms it, and then raises the
 * event. Archetype changes run through it too, while inventory events call the clothing and weapon
 * helpers directly. The model object, its helper and currentModelType must describe the same body;
 * TakeModel sets only the first two, so its callers see to the type.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The player's body: its presenter and its model, its clothes, and the weapon in its hand.</summary>
public sealed partial class PlayerManager
{
    private const float LastHitLiveTime = 3, RagdollKickForce = 250;

    internal List<PlayerModel> models = [];
    internal Skeleton animatorAvatar = null!;

    /// <summary>
    /// Refilled at each dressing and handed to the presenter without a copy, so its contents hold
    /// only until the next dressing.
    /// </summary>
    private readonly List<ClothesInfo> clothesCache = [];

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private List<IPlayerPresenter> presenters = [];
    private IPlayerPresenter currentPresenter = null!;
    private SceneObject currentPlayerObject = null!;
    /// <summary>
    /// The body choice at the last dressing. OnResume compares it with the saved preference to
    /// notice a change.
    /// </summary>
    private PersType dressedBody;
    private PlayerModelType currentModelType;
    private PlayerModelHelper currentModelHelper = null!;
    private SceneObject? currentWeaponModel;
    /// <summary>
    /// True from the start of a consumable weapon's reload until ShowWeaponAgain, which also runs
    /// when the weapon is changed in between.
    /// </summary>
    private bool isToggledOffWeaponModel;
    /// <summary>
    /// Null means the ordinary body, with models and animatorAvatar as its source.
    /// </summary>
    private ArchetypeInfo? currentArchetype;

    public bool IsArchetype => currentArchetype is not null;
    public ArchetypeInfo? CurrentArchetype => currentArchetype;

    public IPlayerPresenter GetCurrentPlayerPresenter() => currentPresenter;
    public Transform GetPlayerTransform() => currentPresenter.GetTransform();

    public void SpawnPlayerOnTransform(Transform transform)
    {
        // Looked up first, because it throws when there is no such model; the present body is then
        // still in place.
        var model = ModelOf(PlayerModelType.Simple);
        if (currentPlayerObject.IsAlive) poolManager.ReturnToPool(currentPlayerObject);
        TakeModel(poolManager.GetFromPool(model, transform.Position, transform.Rotation));
        currentModelType = PlayerModelType.Simple;
    }

    public T ChangePlayerPresenter<T>() where T : class, IPlayerPresenter
    {
        if (currentPresenter.GetType() == typeof(T)) return (T)currentPresenter;
        // Only presenters already in the list are found. A missing one throws before the current
        // presenter is shut down.
        var found = presenters.Find(presenter => presenter.GetType() == typeof(T))
            ?? throw new InvalidOperationException($"Not found presenter with type {typeof(T).Name}.");
        ChangePresenter(found);
        return (T)found;
    }

    public void DressPlayerModel()
    {
        if (IsArchetype) return;
        dressedBody = ChosenBody;
        clothesCache.Clear();
        slotsManager.GetAllEquippedClothes(clothesCache);
        currentPresenter.SetClothes(clothesCache);
    }

    private PersType ChosenBody => preferenceManager.LoadValue(PersTypeKeyContainer.PersTypeKey, PersType.None);

    /// <summary>The player may have chosen another body in the menu.</summary>
    private void OnResume(PauseEventParametrs _)
    {
        if (dressedBody != ChosenBody) DressPlayerModel();
    }

    public void PresenterRedress() => currentActorProcessor.OnRedressFinished();

    public void SetWeaponModel()
    {
        if (inventoryManager.GetCurrentWeapon() is { } weapon) TakeWeaponModel(weapon);
    }

    private void ChangePresenter(IPlayerPresenter presenter)
    {
        // There is no presenter yet at the first call.
        currentPresenter?.DeInit();
        if (presenter.UsedModelType() != currentModelType)
        {
            // Fetched before currentModelType changes, so a missing model does not leave the type
            // ahead of the body.
            var model = ModelOf(presenter.UsedModelType());
            currentModelType = presenter.UsedModelType();
            ChangeModel(model);
        }
        container.InjectDependenciesTo(presenter);
        // Must follow the model swap, since the presenter is given the new body. An archetype's
        // own avatar goes before the default one.
        presenter.Setup(playerID, currentPlayerObject, currentArchetype?.AnimatorAvatar ?? animatorAvatar);
        currentPresenter = presenter;
        // This call and the next work through currentPresenter, which therefore has to be assigned
        // already.
        DressPlayerModel();
        SetWeaponModel();
        if (currentModelType == PlayerModelType.Ragdoll) KickRagdoll();
        // Raised last, so that receivers find the new presenter dressed and armed.
        Events.RaiseEvent<PlayerPresenterChangeEvent>(new() { PresenterParametrs = new(presenter) });
    }

    /// <summary>Replaces the body model at its present place, in the same pose.</summary>
    private void ChangeModel(Template template)
    {
        // Both are kept because TakeModel overwrites the fields, while the pose still has to be
        // copied from the old body.
        var (old, oldHelper) = (currentPlayerObject, currentModelHelper);
        TakeModel(poolManager.GetFromPool(template, old.Transform.Position, old.Transform.Rotation));
        // Inactive while the bones are copied, so that it does not act in a half-copied pose.
        currentPlayerObject.IsActive = false;
        ModelUtils.CopyModelTransforms(oldHelper, currentModelHelper);
        currentPlayerObject.IsActive = true;
        // A pooled body would otherwise carry its speed into its next use.
        foreach (var body in oldHelper.Rigidbodies) (body.Velocity, body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        poolManager.ReturnToPool(old);
    }

    private void TakeModel(SceneObject model) => (currentPlayerObject, currentModelHelper) = (model, model.Need<PlayerModelHelper>());

    private Template ModelOf(PlayerModelType type)
    {
        // An archetype's list replaces the ordinary one entirely: a kind missing there throws even
        // if models has it. The first match wins.
        foreach (var model in currentArchetype?.Models ?? models)
            if (model.Type == type) return model.Prefab;
        throw new InvalidOperationException($"Can't found player model for type '{type}'.");
    }

    /// <summary>Makes the limp body fall in the direction of the hit.</summary>
    private void KickRagdoll()
    {
        var bodies = currentModelHelper.Rigidbodies;
        // Only a fresh hit throws the body: one 2.9 old counts, one exactly 3 old does not.
        if (!lastHit.IsHit || Time.Now - lastHit.Time >= LastHitLiveTime || bodies.Length == 0) return;
        lastHit.Throw(bodies, RagdollKickForce, asWhole: lastHit is { DamageType: DamageType.Collision, DamagerId: -1 });
    }

    private void TakeWeaponModel(IWeapon weapon)
    {
        if (currentWeaponModel is not null) poolManager.ReturnToPool(currentWeaponModel);
        // A weapon without a prefab gives null, which is still passed on so that the presenter
        // drops the returned model.
        currentWeaponModel = weapon.GameplayModelPrefab is { } model ? poolManager.GetFromPool(model) : null;
        currentPresenter.SetWeaponModel(currentWeaponModel);
    }

    private void SetArchetype(string archetypeName)
    {
        // A save may name an archetype that this release does not have.
        databaseManager.TryGetInfo(archetypeName, out currentArchetype);
        foreach (var model in currentArchetype?.Models ?? []) poolManager.InitPoolingPrefab(model.Prefab, 1);
        // The order of the cases matters, since the second matches every actor. Without a current
        // actor nothing happens.
        switch (currentActorProcessor.GetCurrentActor())
        {
            case IAvailableToDefaultActor actor: actor.SetupDefaultActor(); break;
            case { } actor: actor.PlayerResurrect(); break;
        }
    }

    private void OnArchetypeEquipment(ArchetypeEquipmentEventParameters parametrs)
    {
        SetArchetype(parametrs.ArchetypeName);
        // Needed because ChangePresenter compares only the kind of model and would keep the old
        // body if the kind is the same.
        SpawnPlayerOnTransform(currentPresenter.GetTransform());
        // Passes the current presenter on purpose, to shut it down and set it up again with the
        // new body. ChangePlayerPresenter would return at once for the same class.
        ChangePresenter(currentPresenter);
        PresenterRedress();
    }

    private void OnChangeCloth(InventoryEventParametrs parametrs) => DressPlayerModel();

    private void OnChangeCurrentWeapon(InventoryEventParametrs parametrs)
    {
        var weapon = parametrs.WeaponParametrs.NewCurrentWeapon ?? throw new InvalidOperationException("Not valid weapon");
        TakeWeaponModel(weapon);
        if (isToggledOffWeaponModel) ShowWeaponAgain();
        // A presenter without a muzzle gives an empty array, and the weapon is equipped all the
        // same.
        Transform[] muzzles = currentPresenter.GetMuzzleTransform() is { } muzzle ? [muzzle] : [];
        playerWeaponManager.EquipWeapon(weapon, muzzles, ShotSlot.Shoot, isAimed: true);
    }

    private void OnStartReload(InventoryEventParametrs parametrs)
    {
        if (!IsWeaponConsumable()) return;
        currentPresenter.ShowWeapon(false);
        isToggledOffWeaponModel = true;
    }

    private void OnEndReload(InventoryEventParametrs parametrs)
    {
        if (IsWeaponConsumable()) ShowWeaponAgain();
    }

    /// <summary>Whether the weapon in hand is thrown. Its model is gone until the next one is in the hand.</summary>
    private bool IsWeaponConsumable() => inventoryManager.GetCurrentWeapon() is IRangeWeapon { IsConsumableWeapon: true };

    /// <summary>Shows the weapon again. If the player swims or climbs by now, it appears when his hands are free.</summary>
    private void ShowWeaponAgain()
    {
        // Cleared even if the actor cannot shoot now, so this method is not what shows the weapon
        // later.
        isToggledOffWeaponModel = false;
        if (currentActorProcessor.CurrentActorCanShoot()) currentPresenter.ShowWeapon(true);
    }
}
