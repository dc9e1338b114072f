/*
 * Binds a body model to this object for as long as a player uses it, and is the one place through
 * which others reach its animator, colliders, bones and weapon. Setup takes the model over and
 * must come before the calls that read it; DeInit undoes this, so that the presenter can be set up
 * again with another model. Contacts flow the other way: collisions pass through the filter to the
 * dialer, and sensor triggers go to the player manager. The derived presenters add their own
 * physics and navigation.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Carries the player's body model as a child object, moves its bones, and tells the managers what touches it.</summary>
public abstract partial class BasePlayerPresenter : Behaviour, IPlayerPresenter, ICombinableMeshContainer, IContactListener
{
    private protected PlayerModelHelper? ModelHelper;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    /// <summary>
    /// Stays -1 while no player is set up.
    /// </summary>
    private int playerID = -1;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ISkinnedMeshCombiner skinnedMeshCombiner = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private Collider mainCollider = null!;
    private Collider[] allColliders = [];
    private SceneObject? currentPlayerObject;
    private Transform? currentWeaponPlaceholder, currentWeaponMuzzle, currentSleevesThrowPoint;
    private bool weaponVisible = true;
    private SceneObject? weaponModel;
    private Animator? weaponAnimator;

    public int ID => playerID;

    /// <summary>
    /// Looked up on first use and then kept, as the animator sits on the presenter and outlasts the
    /// models.
    /// </summary>
    private Animator Animator => field ??= Need<Animator>();

    public virtual void Setup(int id, SceneObject playerObject, Skeleton avatar)
    {
        playerID = id;
        Object.IsActive = true;
        // Loaded on the first Setup only; later calls reuse the list.
        defaultClothes ??= databaseManager.GetAllInfoByShopCategory<ClothesInfo>(ShopCategory.DefaultCloth);
        currentPlayerObject = playerObject;
        ModelHelper = playerObject.Need<PlayerModelHelper>();
        currentWeaponPlaceholder = ModelHelper.WeaponPlaceholder;
        allColliders = ModelHelper.Colliders;
        // The first collider in the model's array counts as the main one, so the model must have
        // at least one and their order matters.
        mainCollider = allColliders[0];
        Object.SetParent(null);
        // The presenter goes to where the model stands before the model becomes its child. The
        // other way round, this move would carry the model along.
        Transform.Place(playerObject.Transform.Position, playerObject.Transform.Rotation);
        playerObject.SetParent(Object);
        Animator.Skeleton = avatar;
        Animator.Figure = playerObject;
        Animator.Pace = AnimatorPace.Frame;
        foreach (var router in ModelHelper.CollisionEnterRouters) router.СollisionEnterReciever = this;
    }

    /// <summary>
    /// Releases the model in the reverse sense of Setup. A second call stops at the null check,
    /// because the first has cleared ModelHelper. The routers must be cleared before that field is,
    /// since they are reached through it.
    /// </summary>
    public virtual void DeInit()
    {
        playerID = -1;
        if (ModelHelper is null) return;
        // The animator gets its own object back as its figure, so that it no longer drives a model
        // that is about to leave.
        Animator.Figure = Object;
        // The model may already be back in its pool.
        if (currentPlayerObject!.Parent == Object) currentPlayerObject.SetParent(null);
        Object.SetParent(null);
        Object.IsActive = false;
        currentPlayerObject = null;
        foreach (var router in ModelHelper.CollisionEnterRouters) router.СollisionEnterReciever = null;
        ModelHelper = null;
    }

    public abstract PlayerModelType UsedModelType();

    public void SetAnimatorController(AnimatorController controller)
    {
        // If the given controller already has overrides, they are copied onto the new one, so its
        // replaced clips are kept while later changes here stay with this body.
        var own = new OverrideController(controller);
        if (controller is OverrideController other) own.Apply(other);
        Animator.Controller = own;
    }

    public Animator GetAnimator() => Animator;
    public Transform GetTransform() => Transform;
    public virtual Transform GetTransformForEffects() => Transform;
    public virtual Transform GetCameraTarget() => Transform;
    public abstract NavAgent? GetNavMeshAgent();
    public abstract Body? GetRigidbody();
    public Collider GetMainCollider() => mainCollider;
    public PlayerModelHelper? GetModelHelper() => ModelHelper;

    /// <summary>
    /// Appends to the list without clearing it. The special colliders are part of allColliders, so
    /// they are added first and then taken out one by one; those the model lacks are skipped.
    /// </summary>
    public void GetPlayerColliders(List<Collider> colliders, bool exceptSpecificColliders)
    {
        colliders.AddRange(allColliders);
        if (!exceptSpecificColliders || ModelHelper is null) return;
        if (ModelHelper.GetHipsOrientedCollider() is { } oriented) colliders.Remove(oriented);
        if (ModelHelper.GetSwimmingCollider() is { } swimming) colliders.Remove(swimming);
        if (ModelHelper.GetAfloatCollider() is { } afloat) colliders.Remove(afloat);
    }

    public void SetIKReactable(IIKReactable reactable) => Need<IKReceiver>().SetIKReactable(reactable);

    public Transform? GetSubShootVFXPoint() => currentSleevesThrowPoint;
    public Transform? GetMuzzleTransform() => currentWeaponMuzzle;

    public Vector3 GetProjectionMuzzlePoint()
    {
        // Works in the model's local space, where Z is forward. A muzzle at local (0.2, 1.4, 0.7)
        // becomes (0.2, 1.4, 0) and is then turned back into a world point. It needs both a model
        // and a weapon.
        var model = currentPlayerObject!.Transform;
        return model.ToWorld(model.ToLocal(currentWeaponMuzzle!.Position) with { Z = 0 });
    }

    public Animator? GetWeaponAnimator() => weaponAnimator;

    public void GetBodyPartPosRot(HumanBone bone, out Vector3 position, out Quaternion rotation)
    {
        var part = ModelHelper!.GetBoneTransform(bone)!;
        (position, rotation) = (part.Position, part.Rotation);
    }

    public void SetWeaponModel(SceneObject? weapon)
    {
        weaponModel = weapon;
        (weaponAnimator, currentWeaponMuzzle, currentSleevesThrowPoint) = (null, null, null);
        // The three weapon fields are already null here, so an emptied hand does not keep pointing
        // at parts of the former weapon.
        if (weapon is null) return;
        weaponAnimator = weapon.Find<Animator>(inactive: true);
        var helper = weapon.Get<WeaponModelHelper>() ?? throw new InvalidOperationException($"Add weaponModelHelper on {weapon.Name}");
        (currentWeaponMuzzle, currentSleevesThrowPoint) = (helper.WeaponMuzzle, helper.SleevesThrowPoint);
        weapon.SetParent(currentWeaponPlaceholder?.Object);
        (weapon.Transform.LocalPosition, weapon.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        // Applies the remembered visibility, so a weapon that arrives while weapons are hidden is
        // hidden too.
        ShowWeapon(weaponVisible);
    }

    public void ShowWeapon(bool visible)
    {
        // Kept even without a weapon, because the next one may come while the hands are busy.
        weaponVisible = visible;
        if (weaponModel.IsAlive) weaponModel.IsActive = visible;
    }

    public void ToggleActiveModel(bool status) => ModelHelper?.ToggleActiveModel(status);

    /// <summary>Called by the sensors around the body.</summary>
    public void OnTriggerEnterChildren(Collider col, CollisionSensorType sensorType) => playerManager.PresenterEnterInTrigger(col, sensorType);

    public void OnTriggerExitChildren(Collider col, CollisionSensorType sensorType) => playerManager.PresenterExitFromTrigger(col, sensorType);

    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    public void OnCollisionEnter(Contact collision)
    {
        // The other side is identified by the ID on its root object; things without one, such as
        // plain scenery, are sent as -1.
        if (universalDialer is not null)
            collisionEnterFilter.Send(playerID, collision.OtherRoot.Get<IWithID>()?.ID ?? -1, collision, universalDialer);
    }
}
