/*
 * Turns the rows of the "Npcs" sheet into the database of people and answers two questions about
 * single types, their behaviour and their lookalikes. Type does the main work: it looks up the
 * body through NpcLooks and lets VoiceOf, Weapon and LootOf translate short words from the sheet
 * into full names. A word that VoiceOf or LootOf does not know throws, so a slip in the sheet
 * shows as soon as the database is built. Nothing is kept between calls; each one reads the sheet
 * again.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>All types of people, from their sheet.</summary>
internal static class NpcRecords
{
    public static NPCDatabase All => new() { NPCLayer = GameLayers.People.Index, entities = [.. Sheet.Read("Npcs").Select(Type)] };

    /// <summary>The usual behaviour of this type.</summary>
    public static NPCBehaviourType BehaviourOf(string npcName) => Sheet.Read("Npcs").First(row => row["id"] == npcName).Choice<NPCBehaviourType>("does");

    /// <summary>All other types of people with the same look.</summary>
    public static string[] LookalikesOf(string npcName)
    {
        // First throws if no row has this name. The type itself is left out of the result, so a
        // look that nobody shares gives an empty array.
        var look = Sheet.Read("Npcs").First(row => row["id"] == npcName)["look"];
        return [.. Sheet.Read("Npcs").Where(row => row["look"] == look && row["id"] != npcName).Select(static row => row["id"])];
    }

    private static NPCInfo Type(SheetRow row)
    {
        // Both are fetched once here because several fields below draw on the same look and the
        // same pair of sounds.
        var (look, voice) = (NpcLooks.Of(row["look"]), VoiceOf(row["says"]));
        // Several fields follow from the look or from an empty cell. The shooting point rises with
        // the body: a height of 1.5 puts it at 1.2 * 1.5 = 1.8. Bodies that are not human get no
        // ice ragdolls. Without weapons the type looks around while it waits instead of standing
        // ready to fight, and dropping empty entries from the split keeps its weapon list empty;
        // otherwise it would hold one weapon called "NPCWeapon/".
        return new()
        {
            npcName = row["id"],
            modelPrefab = look.Standing,
            ragdollPrefab = look.Limp,
            specialRagdollsPrefab = look.IsHuman ? IceBody.Ragdolls : null,
            animatorAvatar = look.Bones,
            hitableType = row["blood"] == "yes" ? HitableType.Blood : HitableType.Mechanism,
            maxHealth = row.Number("health"),
            equilibriumResistance = row.Number("steady"),
            equilibriumRegeneration = row.Number("up"),
            fraction = row.Choice<FractionType>("side"),
            // The sensor is high enough not to notice kerbs and slopes.
            forwardSensorOffset = new(0, 1.25f, 0.87f),
            sensorHalfExtends = new(0.3f, 0.8f, 0.45f),
            npcShootOffset = new(0, 1.2f * look.Height, 0),
            usedWeapons = [.. row["weapons"].Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(Weapon)],
            preferedBehaviour = row.Choice<NPCBehaviourType>("does"),
            preferedIconType = row.Choice<MapIconType>("icon"),
            waitingAnimType = row["weapons"] is "" ? NPCWaitingType.LookAround : NPCWaitingType.FightIdle,
            startPriority = row.Whole("first"),
            lootInfo = LootOf(row["loot"]),
            vocalizeHit = voice.Hit,
            vocalizeTaunt = voice.Taunt,
            animationSetIdList = [.. row["walks"].Split(' ')],
        };
    }

    /// <summary>
    /// A name with a slash is taken as it is, and any other gets the prefix, so "Bat" would become
    /// "NPCWeapon/Bat".
    /// </summary>
    private static NPCWeaponSettings Weapon(string name) => new(name.Contains('/') ? name : $"NPCWeapon/{name}", Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// An empty cell means silence, written as "None" for both sounds. "person" and "fighter" give
    /// the same pair, and "zombie" uses one sound for hit and taunt.
    /// </summary>
    private static (string Hit, string Taunt) VoiceOf(string voice) => voice switch
    {
        "" => ("None", "None"),
        "person" => ("NPC/Vocalize/Hit/Man", "NPC/Vocalize/Agressive/Man"),
        "coward" => ("NPC/Vocalize/Hit/Man", "NPC/Vocalize/Coward/Man"),
        "cowardess" => ("NPC/Vocalize/Hit/Woman", "NPC/Vocalize/Coward/Woman"),
        "fighter" => ("NPC/Vocalize/Hit/Man", "NPC/Vocalize/Agressive/Man"),
        "fightress" => ("NPC/Vocalize/Hit/Woman", "NPC/Vocalize/Agressive/Woman"),
        "cop" => ("NPC/Vocalize/Hit/Man", "NPC/Vocalize/Cop"),
        "copwoman" => ("NPC/Vocalize/Hit/Woman", "NPC/Vocalize/CopWoman"),
        "zombie" => ("NPC/Vocalize/Zombie", "NPC/Vocalize/Zombie"),
        _ => throw new AuthoringException($"Nobody has the voice \"{voice}\""),
    };

    /// <summary>One random number chooses the row: money is frequent, cartridges are less frequent, and good things are rare.</summary>
    private static LootInfo? LootOf(string pockets) => pockets switch
    {
        "" => null,
        "walker" => Loot((0.34f, "Currency/Money", 10)),
        "armed" => Loot((0.7f, "Currency/Money", 20), (0.25f, "Ammo/9mm", 12)),
        "king pistol" => Loot((0.8f, "Currency/Money", 30), (0.5f, "Ammo/9mm", 24), (0.04f, "Item/SmallMedkit", 1)),
        "king shotgun" => Loot((0.8f, "Currency/Money", 30), (0.5f, "Ammo/12cal", 8), (0.04f, "Item/SmallMedkit", 1)),
        "glove box" => Loot((1, "Item/SmallMedkit", 2)), // every car carries one
        "police" => Loot((0.7f, "Currency/Money", 20), (0.5f, "Ammo/9mm", 24), (0.05f, "Item/Armor", 1), (0.25f, "Collection/PoliceDropCollection", 1)),
        "police star" => Loot((0.7f, "Currency/Money", 20), (0.5f, "Ammo/9mm", 24), (0.05f, "Item/Armor", 1),
            (0.25f, "Collection/PoliceDropCollection", 1), (0.35f, "Collection/PoliceStarDropCollection", 1)),
        "army" => Loot((0.7f, "Currency/Money", 20), (0.5f, "Ammo/5.56mm", 30), (0.06f, "Item/SmallMedkit", 1)),
        _ => throw new AuthoringException($"Nobody has \"{pockets}\" in his pockets"),
    };

    /// <summary>
    /// The amount is the middle of a range from two thirds to four thirds, in whole numbers: 10
    /// gives 6 to 13. Max keeps an amount of 1 from falling to 0, so it gives 1 to 1. All chance
    /// ranges start at 0 and therefore overlap: for "armed", 0.2 lies within both money and
    /// cartridges, but 0.5 only within money.
    /// </summary>
    private static LootInfo Loot(params (float Chance, string What, int Amount)[] rows) => new()
    {
        loots = [.. rows.Select(row => new LootContainer($"Pickup/{row.What}",
            new(Math.Max(1, row.Amount * 2 / 3), Math.Max(1, row.Amount * 4 / 3)), new(0, row.Chance)))],
    };
}
