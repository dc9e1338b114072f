namespace Ostrel.Zelkor.Mission;

/// <summary>A kind of item that the player uses up. If the player's options allow it, the game also uses the item by itself when he needs it badly.</summary>
public abstract class BaseUsableItem : IPostInject
{
    internal string itemType = "", useSound = "", visualEffect = "";

    /// <summary>The share of the full value at which it is used by itself.</summary>
    internal float ValueProcentForAuto;

    private readonly ParentedVFXParameters VFXParams = new();
    private float usedAt = float.NegativeInfinity;

    [Inject] private protected IPlayerManager playerManager = null!;
    [Inject] private protected IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ILocalizationManager texts = null!;

    public string ItemType => itemType;
    public int ItemCount => storageManager.GetItemCount(itemType);

    /// <summary>Whether the player's options allow it to be used by itself.</summary>
    private bool CanAutoUse { get; set; }

    public void PostInject()
    {
        ReadOption(default);
        canvasManager.AddListener<PauseDeactivateEvent>(ReadOption, EventContextType.Scene);
    }

    /// <summary>Uses one. False if there is none or it would not help.</summary>
    public bool UseItem()
    {
        if (!CanUse) return false;
        // It is removed before it works, because listeners may then ask for the next one.
        TakeOut();
        soundManager.Play(useSound, 0);
        VFXParams.Set(visualEffect, playerManager.GetCurrentPlayerPresenter().GetTransformForEffects());
        vfxManager.PlayEffect(VFXParams);
        Work();
        if (Statistic is { } statistic) gameStatisticsManager.SendSimpleEvent(statistic, 1);
        return true;
    }

    /// <summary>Takes one out of the player's bag.</summary>
    public void TakeOut()
    {
        if (!IsEndless) storageManager.ChangeItemCount(itemType, -1, false);
        usedAt = Time.Now;
    }

    /// <summary>Uses one by itself, if the player's options allow that, and tells him.</summary>
    public bool UseItself()
    {
        if (!CanAutoUse || !UseItem()) return false;
        var news = texts.Label(texts.Translate("Automatic first aid"), texts.Translate(itemType));
        commonGameUIController.CreateInGameMessage(news, MessageType.Item, null, 0);
        return true;
    }

    /// <summary>Call it every frame.</summary>
    public void ProcessUpdate()
    {
        if (IsNeeded) UseItself();
    }

    /// <summary>
    /// Only if the shop sells it at the player's level. And not just after the last one: the game may have used it a moment before he pressed the key.
    /// </summary>
    public virtual bool GoToShopIfCountZero => Time.Now - usedAt > 2 && databaseManager.GetInfo<ItemInfo>(itemType).LvlRequier <= storageManager.Lvl;

    private protected virtual bool CanUse => ItemCount >= 1 && playerManager.IsAlive();
    private protected virtual bool IsEndless => false;
    private protected virtual bool IsNeeded => false;
    private protected virtual GameStatisticsType? Statistic => null;
    private protected abstract void Work();

    private void ReadOption(PauseEventParametrs change) => CanAutoUse = preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true);
}
