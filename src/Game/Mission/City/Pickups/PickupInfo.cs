/*
 * Describes the kinds of pickup as data: a name, a model, a sound and what the kind stands for.
 * PickupManager looks a kind up by name and chooses the reward by its subclass. A new subclass
 * therefore needs a case in PickUp, or collecting it brings only the sound and the event.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>One kind of pickup.</summary>
public abstract class PickupInfo : IInfo
{
    /// <summary>
    /// Also decides which pickups are equal when amounts are joined.
    /// </summary>
    [SelectiveString("PickupName")] internal string pickupName = "";

    /// <summary>What is seen in the world; it has a <see cref="PickupObject"/>.</summary>
    internal Template? modelPrefab;

    [SelectiveString("SoundTypes")] internal string soundType = "";

    public Template? ModelPrefab => modelPrefab;
    public string SoundType => soundType;

    public string GetName() => pickupName;
}

public sealed class PickupDatabase : Database<PickupInfo>;

public sealed class AmmoPickup : PickupInfo
{
    [SelectiveString("Ammo")] internal string ammoName = "";

    public string AmmoName => ammoName;
}

public sealed class CurrencyPickup : PickupInfo
{
    [SelectiveString("Currency")] internal string currencyName = "";

    public string CurrencyName => currencyName;
}

/// <summary>
/// Collecting it gives one weapon, whatever the amount of the pickup.
/// </summary>
public sealed class WeaponPickup : PickupInfo
{
    [SelectiveString("Weapon")] internal string weaponName = "";

    public string WeaponName => weaponName;
}

/// <summary>A thing that a quest asks for.</summary>
public sealed class QuestPickup : PickupInfo
{
    internal Icon? icon;
    internal string titleKey = "";

    public Icon? Icon => icon;
    public string TitleKey => titleKey;
}

/// <summary>A piece of a collection.</summary>
public sealed class CollectionPickup : PickupInfo
{
    [SelectiveString("Collection")] internal string collectionName = "";

    public string CollectionName => collectionName;
}
