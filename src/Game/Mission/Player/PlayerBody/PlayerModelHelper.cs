namespace Ostrel.Zelkor.Mission;

/// <summary>The player's body model, with the places of the clothes on it.</summary>
public sealed class PlayerModelHelper : ModelHelper
{
    private static readonly ClothesSlot[] slots = Enum.GetValues<ClothesSlot>();

    internal List<ClotheObjectsInfo> clotheObjectsInfo = [];
    internal Collider? hipsOrientedCollider, swimmingCollider, afloatCollider;

    private readonly Dictionary<ClothesSlot, Transform> placeholdersDictionary = [];
    private readonly Dictionary<ClothesSlot, SkinPart> renderersDictionary = [];
    private Transform[]? placeholders;

    /// <summary>The place for accessories of this slot. What hangs there changes whenever the body is dressed again.</summary>
    public Transform? GetPlaceholder(ClothesSlot slot)
    {
        Prepare();
        return placeholdersDictionary.GetValueOrDefault(slot);
    }

    /// <summary>The part that shows the clothes of this slot.</summary>
    public SkinPart? GetRenderer(ClothesSlot slot)
    {
        Prepare();
        return renderersDictionary.GetValueOrDefault(slot);
    }

    public Transform[] GetAllPlaceHolders()
    {
        Prepare();
        return placeholders!;
    }

    public void UndressRenderers()
    {
        Prepare();
        foreach (var renderer in renderersDictionary.Values) renderer.Object.IsActive = false;
    }

    public void ToggleHatAccessory(bool status) => TogglePlaceholder(ClothesSlot.Hat, status);
    public void ToggleBackpackAcessory(bool status) => TogglePlaceholder(ClothesSlot.BackPack, status);
    public void ToggleSkateboardAcessory(bool status) => TogglePlaceholder(ClothesSlot.SkateBoardChest, status);
    public void ToggleCloak(bool status) => TogglePlaceholder(ClothesSlot.Cloak, status);

    public void ToggleActiveModel(bool status)
    {
        if (Object.IsActive != status) Object.IsActive = status;
    }

    /// <summary>A collider that lies along the body, for flying and falling.</summary>
    public Collider? GetHipsOrientedCollider() => hipsOrientedCollider;

    public Collider? GetSwimmingCollider() => swimmingCollider;

    /// <summary>A collider for shots at a swimmer on the surface. Nothing else touches it.</summary>
    public Collider? GetAfloatCollider() => afloatCollider;

    private void TogglePlaceholder(ClothesSlot slot, bool status)
    {
        if (GetPlaceholder(slot) is { } placeholder) placeholder.Object.IsActive = status;
    }

    private void Prepare()
    {
        if (placeholders is not null) return;
        foreach (var slot in slots)
        {
            if (clotheObjectsInfo.Find(info => info.slot == slot) is not { } found) continue;
            if (found.placeHolder is not null) placeholdersDictionary[slot] = found.placeHolder;
            if (found.renderer is not null) renderersDictionary[slot] = found.renderer;
        }
        placeholders = [.. placeholdersDictionary.Values];
    }

    /// <summary>A slot that the model has: what shows clothes there, and where accessories hang.</summary>
    public sealed class ClotheObjectsInfo
    {
        internal ClothesSlot slot;
        internal Transform? placeHolder;
        internal SkinPart? renderer;
    }
}
