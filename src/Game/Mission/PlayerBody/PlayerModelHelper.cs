namespace Ostrel.Zelkor.Mission;

/// <summary>The player's body model: besides the body, where accessories hang.</summary>
public sealed class PlayerModelHelper : ModelHelper
{
    internal List<ClotheObjectsInfo> clotheObjectsInfo = [];
    internal Collider? hipsOrientedCollider, swimmingCollider;

    private Dictionary<ClothesSlot, Transform>? placeholdersDictionary;

    /// <summary>Where accessories of this slot hang, if the model has such a place. Ask again after the body was redressed for what hangs there.</summary>
    public Transform? GetPlaceholder(ClothesSlot slot)
    {
        placeholdersDictionary ??= clotheObjectsInfo.Where(info => info.placeHolder is not null).DistinctBy(info => info.slot)
            .ToDictionary(info => info.slot, info => info.placeHolder!);
        return placeholdersDictionary.GetValueOrDefault(slot);
    }

    /// <summary>Lies along the body; for flying and falling.</summary>
    public Collider? GetHipsOrientedCollider() => hipsOrientedCollider;

    public Collider? GetSwimmingCollider() => swimmingCollider;

    public sealed class ClotheObjectsInfo
    {
        internal ClothesSlot slot;
        internal Transform? placeHolder;
    }
}
