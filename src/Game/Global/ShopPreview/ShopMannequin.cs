namespace Ostrel.Zelkor.Global;

/// <summary>
/// The player's double in the menus: it wears, holds and shows off what is chosen. <see cref="Init"/> it when it comes onto
/// the stage and <see cref="DeInit"/> it before it leaves.
/// </summary>
public sealed class ShopMannequin : Behaviour
{
    private const float PassesPerSecond = 60;

    public static readonly TriggerParameter Preview1 = new("Preview1"), Preview2 = new("Preview2");

    /// <summary>A <see cref="ShopPreviewAnimationType"/>.</summary>
    public static readonly IntParameter AnimationType = new("AnimationType");
    public const string IdleStateName = "Idle", PreviewAnimationStateName1 = "PreviewAnimation", PreviewAnimationStateName2 = "PreviewAnimation2";

    internal Transform WeaponPlaceholder = null!;
    internal List<ClothesInfo> defaultClothes = [];

    internal float
        lagTimeBeforeIkStart = 1, // seconds until the left hand begins to reach for a new weapon
        forceOfIKIncreaseStep = 0.02f; // how much nearer the hand comes in each sixtieth of a second, as a share of the distance

    private IPoolManager poolManager = null!;
    private IPreferenceManager preferenceManager = null!;
    private Animator animator = null!;
    private AnimatorController? originalAnimatorController;
    private OverrideController? overrideController;
    private AnimationClip? curClip;
    private SceneObject? currentWeaponModel, currentItem;
    private Transform? leftHandTarget;
    private bool isSecondPreviewNext;
    private float forceOfIK, iKStartTime;

    private PlayerModelHelper Figure => field ??= Need<PlayerModelHelper>();
    private PersType SavedVariant => preferenceManager.LoadValue(PersTypeKeyContainer.PersTypeKey, PersType.None);

    public void Init(IPoolManager poolManager, IDatabaseManager databaseManager, IPreferenceManager preferenceManager)
    {
        (this.poolManager, this.preferenceManager) = (poolManager, preferenceManager);
        if (defaultClothes.Count == 0) defaultClothes = databaseManager.GetAllInfoByShopCategory<ClothesInfo>(ShopCategory.DefaultCloth);
        animator = Need<Animator>();
        animator.RootMotion = false;
        PrepareAnimator();
    }

    public void DeInit()
    {
        TurnIkOff();
        RedressToDefault(PersType.None);
        curClip = null;
        // Two screens may both have used this double, and both release it.
        if (overrideController is null) return;
        animator.Controller = originalAnimatorController;
        (originalAnimatorController, overrideController) = (null, null);
    }

    public void RedressToDefault(PersType variant)
    {
        SetWeaponModel(null);
        GiveBack(ref currentItem);
        Figure.UndressRenderers();
        PutOnDefault(variant is PersType.None ? SavedVariant : variant);
        foreach (var placeholder in Figure.GetAllPlaceHolders()) placeholder.DestroyChildrens();
    }

    public void SetClothes(List<ClothesInfo> clothes) => SetClothes(clothes, SavedVariant);

    /// <summary>Dresses the double, which may have another body than the player.</summary>
    public void SetClothes(List<ClothesInfo> clothes, PersType variant)
    {
        PutOnDefault(variant);
        foreach (var item in clothes)
        {
            switch (item.ClothesType)
            {
                case ClothesType.Clothes: Figure.PutOn(item, variant, clearPlaceholder: true); break;
                case ClothesType.Accessory: PutAccessory(item); break;
                default: throw new ArgumentOutOfRangeException(nameof(clothes), item.ClothesType, "There are no such clothes.");
            }
        }
    }

    public void SetAccessories(List<ClothesInfo> accessories)
    {
        foreach (var placeholder in Figure.GetAllPlaceHolders()) placeholder.DestroyChildrens();
        foreach (var accessory in accessories) Show(Figure.HangOn(accessory));
    }

    public void PutCloth(ClothesInfo cloth) => Figure.PutOn(cloth, SavedVariant, clearPlaceholder: true);

    public void PutAccessory(ClothesInfo accessory)
    {
        GetPlaceholder(accessory.OccupiedSlots is [var slot, ..] ? slot : ClothesSlot.Head)?.DestroyChildrens();
        Show(Figure.HangOn(accessory));
    }

    /// <summary>Puts an item's model at the double's feet.</summary>
    public void PutItem(ShopItemInfo item)
    {
        GiveBack(ref currentItem);
        if (item.ShopModel is { } model) currentItem = Borrow(model);
        currentItem?.Transform.Place(Transform.Position, Transform.Rotation);
    }

    /// <summary>Puts the weapon into the double's hand, or empties the hand.</summary>
    public void SetWeaponModel(Template? weapon)
    {
        GiveBack(ref currentWeaponModel);
        TurnIkOff();
        if (weapon is null) return;
        currentWeaponModel = Borrow(weapon);
        currentWeaponModel.SetParent(WeaponPlaceholder.Object);
        (currentWeaponModel.Transform.LocalPosition, currentWeaponModel.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        var helper = currentWeaponModel.Get<WeaponModelHelper>() ?? throw new InvalidOperationException("Add WeaponModelHelper on weapon " + weapon.Name);
        (leftHandTarget, iKStartTime) = (helper.IKLeftHandTarget, Time.UnscaledNow + lagTimeBeforeIkStart);
    }

    public void TurnIkOff() => leftHandTarget = null;

    /// <summary>Plays a clip between two times of standing about. One that is playing already goes on.</summary>
    public void Animate(AnimationClip? clip, ShopPreviewAnimationType animationType)
    {
        if (overrideController is null) PrepareAnimator();
        if (clip == curClip && !animator.State().Is(IdleStateName)) return;
        animator.Unfire(Preview1);
        animator.Unfire(Preview2);
        animator.Set(AnimationType, clip is null ? 0 : (int)animationType);
        curClip = clip;
        if (clip is null) return;
        overrideController![isSecondPreviewNext ? PreviewAnimationStateName2 : PreviewAnimationStateName1] = clip;
        animator.Fire(isSecondPreviewNext ? Preview2 : Preview1);
        isSecondPreviewNext = !isSecondPreviewNext;
    }

    public Transform? GetPlaceholder(ClothesSlot slot) => Figure.GetPlaceholder(slot);
    public SkinPart? GetRenderer(ClothesSlot slot) => Figure.GetRenderer(slot);
    public Transform[] GetAllPlaceHolders() => Figure.GetAllPlaceHolders();

    protected override void OnCheck() => Require(WeaponPlaceholder is not null);
    protected override void OnEnable() => Need<Animator>().Solving += Reach;
    protected override void OnDisable() => Need<Animator>().Solving -= Reach;

    private void PutOnDefault(PersType variant)
    {
        foreach (var clothes in defaultClothes) Figure.PutOn(clothes, variant, clearPlaceholder: false);
    }

    private void PrepareAnimator()
    {
        if (overrideController is not null) return;
        originalAnimatorController = animator.Controller!;
        animator.Controller = overrideController = new OverrideController(originalAnimatorController);
    }

    /// <summary>The left hand comes to the weapon's grip little by little.</summary>
    private void Reach(int layer)
    {
        if (layer != 0) return;
        if (!leftHandTarget.IsAlive)
        {
            forceOfIK = 0;
            return;
        }
        // At rest one arm hangs with the weapon, and the other would have to reach through the body.
        var step = animator.State().Is(IdleStateName) ? -forceOfIKIncreaseStep : forceOfIKIncreaseStep;
        if (Time.UnscaledNow > iKStartTime) forceOfIK = Maths.Clamp01(forceOfIK + step * PassesPerSecond * Time.UnscaledDelta);
        animator.Reach(Limb.LeftHand, leftHandTarget!.Position, forceOfIK);
    }

    private void Show(SceneObject? worn) => worn?.SetLayerOfAll(Object.Layer);

    private SceneObject Borrow(Template model)
    {
        var lent = poolManager.GetFromPool(model);
        Show(lent);
        return lent;
    }

    /// <summary>Returns the model to its pool, which the game uses as well.</summary>
    private void GiveBack(ref SceneObject? lent)
    {
        if (lent.IsAlive)
        {
            lent!.SetLayerOfAll(poolManager.PrefabOf(lent)?.Sample.Layer ?? Layer.Default);
            poolManager.ReturnToPool(lent);
        }
        lent = null;
    }
}
