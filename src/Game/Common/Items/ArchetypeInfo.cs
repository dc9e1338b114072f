namespace Ostrel.Zelkor.Common;

/// <summary>A whole other character, with a body, weapons and abilities of its own.</summary>
public sealed class ArchetypeInfo : ShopItemInfo
{
    [SelectiveString("Archetype")] internal string archetypeName = "DefaultArchetype";
    internal PlayerModel[] models = [];
    internal Skeleton? animatorAvatar;
    [SelectiveString("Weapon")] internal string[] weapons = [];
    [SelectiveString("AbilityName")] internal string[] abilities = [];

    public IReadOnlyList<PlayerModel> Models => models;
    public Skeleton? AnimatorAvatar => animatorAvatar;
    public IReadOnlyList<string> Weapons => weapons;

    /// <summary>The index of an ability in the list is also the number of its slot.</summary>
    public IReadOnlyList<string> Abilities => abilities;

    public override string GetName() => archetypeName;
    public override ShopItemType GetShopItemType() => ShopItemType.Archetype;
}

public sealed class ArchetypeDatabase : Database<ArchetypeInfo>;
