namespace Ostrel.Zelkor.Content;

/// <summary>The characters that the player can become for a while. Each has its own body, weapons and abilities.</summary>
internal static class ArchetypeRecords
{
    public static ArchetypeDatabase All => new()
    {
        entities =
        [
            new ArchetypeInfo
            {
                archetypeName = "Archetype/Superhero", icon = Icons.Find("style"), shopModel = Mannequin.Other(PlayerBody.Superhero),
                models = PlayerBody.Superhero.Models, animatorAvatar = PlayerBody.Superhero.Bones,
                weapons = ["Weapon/LaserVision/EyeLaser"],
                // The player starts the first three with keys. The others work by themselves.
                abilities = [AbilityNames.FlyAbility, AbilityNames.Telekinesis, AbilityNames.KickAbility,
                    AbilityNames.ImpactLanding, AbilityNames.WallClimbAbility],
            }.Sold("200g", 18, ShopCategory.Archetypes),
        ],
    };
}
