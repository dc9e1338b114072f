namespace Ostrel.Zelkor.Mission;

/// <summary>A kind of item that the player uses up. It also uses itself when it is needed badly, if the player's options allow that.</summary>
public abstract class BaseUsableItem : IPostInject
{
    internal string itemType = "", useSound = "", visualEffect = "";

    /// <summary>At this share of the full value, or below, it uses itself.</summary>
    internal float ValueProcentForAuto;

    private readonly ParentedVFXParameters VFXParams = new();

    [Inject] private protected IPlayerManager playerManager = null!;
    [Inject] private protected IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    public string ItemType => itemType;
    public int ItemCount => storageManager.GetItemCount(itemType);

    /// <summary>The player's option.</summary>
    private bool CanAutoUse { get; set; }

    public void PostInject()
    {
        ReadOption(default);
        canvasManager.AddListener<PauseDeactivateEvent>(ReadOption, EventContextType.Scene);
    }

    /// <summary>False, and nothing happens, when there is none or it would not help.</summary>
    public bool UseItem()
    {
        if (!CanUse) return false;
        // It is gone before it works, as those who hear of its work may ask for the next one.
        if (!IsEndless) storageManager.ChangeItemCount(itemType, -1, false);
        soundManager.Play(useSound, 0);
        VFXParams.Set(visualEffect, playerManager.GetCurrentPlayerPresenter().GetTransformForEffects());
        vfxManager.PlayEffect(VFXParams);
        Work();
        if (Statistic is { } statistic) gameStatisticsManager.SendSimpleEvent(statistic, 1);
        return true;
    }

    /// <summary>If the player's option allows it, and he is told.</summary>
    public bool UseItself()
    {
        if (!CanAutoUse || !UseItem()) return false;
        commonGameUIController.CreateInGameLocalisationMessage($"~Automatic first aid~: ~{itemType}~", MessageType.Item, null, 0);
        return true;
    }

    /// <summary>Every frame.</summary>
    public void ProcessUpdate()
    {
        if (IsNeeded) UseItself();
    }

    public virtual bool GoToShopIfCountZero => true;

    private protected virtual bool CanUse => ItemCount >= 1 && playerManager.IsAlive();
    private protected virtual bool IsEndless => false;
    private protected virtual bool IsNeeded => false;
    private protected virtual GameStatisticsType? Statistic => null;
    private protected abstract void Work();

    private void ReadOption(PauseEventParametrs change) => CanAutoUse = preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true);
}
