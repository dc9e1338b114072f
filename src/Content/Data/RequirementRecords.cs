namespace Ostrel.Zelkor.Content;

/// <summary>What the player needs besides money to buy some things.</summary>
internal static class RequirementRecords
{
    private const string Group = "SpecialRequirements/";

    public static SpecialRequirementsDatabase All => new()
    {
        entities =
        [
            Told(new PlayerLevelRequirement { requiredLevel = 10 }, "PlayerLevel_Grade1"),
            Told(new ArenaWavesRequirement { requiredWavesCount = 3 }, "ArenaWaves_Grade1"),
            .. from kind in (string[])["Solder", "Chemical"]
               from (string Piece, string Key) part in new[] { ("Skin", "Armor"), ("Helmet", "Helmet"), ("Bracelet", "Bracelet") }
               let name = $"BuyKey/Arena/{kind}_{part.Piece}"
               // Keys of the kind "Solder" can only be in old saves, so they share one text.
               select Told(new UnlockByKey { neededKey = $"Arena/{part.Key}/{kind}" }, name, kind == "Solder" ? "BuyKey" : name),
        ],
    };

    private static BaseRequirement Told(BaseRequirement requirement, string name, string? texts = null)
    {
        requirement.name = Group + name;
        requirement.ShortDescriptionKey = Group + (texts ?? name);
        requirement.FullDescriptionKey = requirement.ShortDescriptionKey + "/About";
        return requirement;
    }
}
