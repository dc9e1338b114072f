namespace Ostrel.Zelkor.Content;

/// <summary>What the player can do beyond what people can.</summary>
internal static class AbilityRecords
{
    private static readonly ClassTypeReference[] whereOneTakesOff =
        [typeof(DefaultPlayerActor), typeof(FreeFallPlayerActor), typeof(SwimmingPlayerActor), typeof(FlyPlayerActor)];

    public static AbilityDatabase All => new() { entities = [.. Sheet.Read("Abilities").Select(Ability)] };

    private static AbilityInfo Ability(SheetRow row) => new AbilityInfo
    {
        abilityName = row["id"],
        icon = Icons.Find(row["icon"]),
        abilityButtonSprite = Icons.Find(row["icon"]),
        isActiveAbility = true,
        controllerType = row["id"] == AbilityNames.JetpackAbility ? typeof(JetpackAbilityController) : typeof(FlyAbilityController),
        affectedActors = whereOneTakesOff,
    }.Sold(row, ShopCategory.Abilities);
}
