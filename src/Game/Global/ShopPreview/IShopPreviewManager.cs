namespace Ostrel.Zelkor.Global;

/// <summary>The stage on which menus show people and things.</summary>
public interface IShopPreviewManager : IBean
{
    void SetCameraByShopCategory(ShopCategory category, bool instantly);

    /// <summary>Shows a model in place of the one before, and moves the camera.</summary>
    void ViewModel(Template model, ShopCategory category, Element? place, bool instantly);
    void ViewModel(Template model, PreviewCategory category, Element? place, bool instantly);
    void StopShow();

    /// <summary>Whether this model has been shown and is still there.</summary>
    bool CheckModel(Template model);

    /// <summary>The model that is shown.</summary>
    SceneObject? GetTargetModel();
    void SetShopContainerActive(bool isActive);
    void SetModelPosition(Template model, Vector3 position, bool isLocalPosition);
    void SetModelRotation(Template model, Vector3 eulerAngles);
}

public enum PreviewCategory
{
    MainMenu = 0,
    Default = 10,
    Weapons = 10,
    Clothes = 20,
    Accessories = 30,
    Items = 40,
    Skills = 50,
    Vehicles = 60,
    Customization = 70,
}

/// <summary>A pose in which menus show the player's double.</summary>
public sealed class ShopPreviewAnimationInfo : IInfo
{
    [SelectiveString("ShopPreviewAnim")] internal string animationName = "";
    internal ShopPreviewAnimationType animationType;
    internal AnimationClip? animation;

    public ShopPreviewAnimationType AnimationType => animationType;
    public AnimationClip? AnimationClip => animation;

    public string GetName() => animationName;
}

public sealed class ShopPreviewAnimationsDatabase : Database<ShopPreviewAnimationInfo>;

public enum ShopPreviewAnimationType
{
    IdleAfterFinish = 0,
    StayOnAnimation = 1,
}
