/*
 * Joins a pooled body to a character's model for as long as the character uses that body. Setup
 * takes the model over and gives the body its id; Wear attaches the model and stores its helper,
 * collider and weapon holder; DeInit lets go of all this but leaves the model to the caller.
 * ChangePresenterModel and GetMuzzleProjection rely on what Wear stored, so they need a Setup
 * first. Contacts arrive at OnCollisionEnter, directly or through the model's routers, and go on
 * to the dialer only while the id is not negative.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Carries a character's model, moves its bones, and passes collisions on.</summary>
public abstract class NPCPresenter : Behaviour, INPCPresenter, IContactListener
{
    private const float DefaultMuzzleDistance = 0.2f;

    internal NPCSource? Source;

    /// <summary>Off for bodies that notice the collisions of all their parts themselves.</summary>
    internal bool UseCollisionRouters = true;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private Collider? mainCollider;
    private Transform? muzzlePoint, weaponPlaceholder;
    private IUniversalDialer universalDialer = null!;
    private IPoolManager poolManager = null!;
    private SceneObject? currentWeaponInHand;

    public int ID { get; private set; } = -1;

    protected ModelHelper? ModelHelper { get; private set; }

    private SceneObject? ModelInstance { get; set; }
    private Animator Animator => field ??= Need<Animator>();

    public virtual void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount)
    {
        (universalDialer, poolManager) = (context.GetBean<IUniversalDialer>(), context.GetBean<IPoolManager>());
        (ID, muzzlePoint) = (npcId, null);
        Source?.Init(npcId, Transform);
        Transform.Place(npcModel.Transform.Position, npcModel.Transform.Rotation);
        (Animator.Speed, Animator.RootMotion, Animator.IsEnabled) = (1, false, true);
        Animator.Skeleton = modelAvatar;
        Wear(npcModel);
        foreach (var body in ModelHelper!.Rigidbodies) body.IsContinuous = false;
        // Comes after Wear, because without a ModelHelper only the animation would slow down and
        // the model would get no ice.
        SetFrozen(frozenAmount);
    }

    public virtual void DeInit()
    {
        (ID, muzzlePoint) = (-1, null);
        ReturnWeapon();
        SetFrozen(0);
        // Needs the ModelHelper, so it has to run before the fields are set to null below. It
        // stops the model's routers from reporting to a body that no longer owns it.
        ConnectRouters(null);
        Animator.Figure = Object;
        mainCollider = null;
        // The model is only forgotten here, not changed, because another body may have it by now.
        (ModelInstance, ModelHelper, weaponPlaceholder) = (null, null, null);
    }

    /// <summary>
    /// The id and the animator's skeleton stay as they are. The weapon goes back to its pool and is
    /// not placed again here, so call PlaceWeaponInHand afterwards if the new model should hold
    /// one.
    /// </summary>
    public virtual void ChangePresenterModel(Template newModel, float freezeAmount)
    {
        var (old, oldHelper) = (ModelInstance!, ModelHelper!);
        var model = poolManager.GetFromPool(newModel, Transform.Position, Transform.Rotation);
        var helper = model.Need<ModelHelper>();
        ModelUtils.CopyModelTransforms(oldHelper, helper);
        helper.Replace(oldHelper);
        // ModelHelper is still the old one until Wear runs. After that, this call would reach the
        // new model, and the old one would keep reporting here from the pool.
        ConnectRouters(null);
        ReturnWeapon();
        Wear(model);
        // Thaws the old model, so that its next user does not get it covered with ice.
        oldHelper.SetFreezeAmount(0);
        poolManager.ReturnToPool(old);
        SetFrozen(freezeAmount);
    }

    public void PlaceWeaponInHand(NPCWeaponConfig weaponConfig)
    {
        ReturnWeapon();
        // The former weapon is already gone at this point, so a weapon without a model, or a body
        // without a holder, leaves the hand empty.
        if (weaponConfig.Weapon.GameplayModelPrefab is not { } prefab || weaponPlaceholder is null) return;
        currentWeaponInHand = poolManager.GetFromPool(prefab);
        currentWeaponInHand.SetParent(weaponPlaceholder.Object);
        (currentWeaponInHand.Transform.LocalPosition, currentWeaponInHand.Transform.LocalRotation) = (weaponConfig.PositionOffset, weaponConfig.RotationOffset);
        // Melee weapons leave the muzzle null, which makes GetWeaponMuzzle and GetMuzzleProjection
        // return false.
        if (weaponConfig.Weapon.WeaponType != WeaponType.Melee) muzzlePoint = currentWeaponInHand.Need<WeaponModelHelper>().WeaponMuzzle;
    }

    public bool GetWeaponMuzzle(out Transform? muzzle)
    {
        muzzle = muzzlePoint;
        return muzzle is not null;
    }

    public bool GetMuzzleProjection(out Vector3 point)
    {
        point = default;
        if (!GetWeaponMuzzle(out var muzzle)) return false;
        var model = ModelInstance!.Transform;
        var depth = DefaultMuzzleDistance;
        // Takes the smallest forward distance among the colliders' upper corners, at most 0.2.
        // With corners at 0.15 and 0.3, a muzzle at (0.3, 1.4, 0.7) in model space gives (0.3,
        // 1.4, 0.15): only the depth changes.
        foreach (var collider in ModelHelper!.Colliders) depth = MathF.Min(depth, MathF.Abs(model.ToLocal(collider.Bounds.Max).Z));
        point = model.ToWorld(model.ToLocal(muzzle!.Position) with { Z = depth });
        return true;
    }

    public Animator GetAnimator() => Animator;
    public Transform GetTransform() => Transform;
    public SceneObject GetModel() => ModelInstance!;
    public ModelHelper GetModelHelper() => ModelHelper!;
    public virtual bool IsRagdoll => false;
    public Collider GetMainCollider() => mainCollider!;
    public Vector3 GetSourcePosition() => Source?.GetMainObjectPosition() ?? Transform.Position;
    public Quaternion GetSourceRotation() => Source?.GetMainObjectRotation() ?? Transform.Rotation;
    public SceneObject GetRootGameObject() => Object;

    public void ToggleWeaponVisible(bool value)
    {
        // Switches the holder and not the weapon, so the setting outlasts a change of weapon on
        // the same model.
        if (weaponPlaceholder is not null) weaponPlaceholder.Object.IsActive = value;
    }

    public void SetFrozen(float value)
    {
        ModelHelper?.SetFreezeAmount(value);
        // A value of 0.3 leaves the animation at 0.7 of its speed, and 1 stops it.
        Animator.Speed = 1 - value;
    }

    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    public void OnCollisionEnter(Contact collision)
    {
        if (ID >= 0) collisionEnterFilter.Send(ID, collision.OtherRoot.IdOf(), collision, universalDialer);
    }

    /// <summary>Shows this model from now on.</summary>
    private void Wear(SceneObject model)
    {
        (ModelInstance, ModelHelper) = (model, model.Need<ModelHelper>());
        model.SetParent(Object);
        (mainCollider, weaponPlaceholder) = (model.Get<Collider>(), ModelHelper.WeaponPlaceholder);
        Animator.Figure = model;
        ConnectRouters(UseCollisionRouters ? this : null);
    }

    private void ConnectRouters(ICollisionEnter? receiver)
    {
        foreach (var router in ModelHelper!.CollisionEnterRouters) router.СollisionEnterReciever = receiver;
    }

    private void ReturnWeapon()
    {
        if (currentWeaponInHand is null) return;
        poolManager.ReturnToPool(currentWeaponInHand);
        (currentWeaponInHand, muzzlePoint) = (null, null);
    }
}
