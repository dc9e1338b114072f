/*
 * Turns the rows of the sheets into body models and into the single persons who wear them. On
 * first use of the class, each row of NpcLooks gets an NpcModels with one shared build, while its
 * persons are only made when their cast is asked for. Cast draws build, hair, face and clothes
 * from a random source that is seeded with the look and the number of the person. The order of the
 * draws is therefore part of the result: a draw that is added or moved changes the later traits of
 * people who already exist.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Content;

/// <summary>Casts the people of the city from their sheet. Equal lines always give equal people.</summary>
internal static class NpcLooks
{
    /// <summary>
    /// Keep the two darkest hair colours in front: tones of skin from number 4 on draw from those
    /// two alone.
    /// </summary>
    private static readonly uint[] hairColours = [0x241A17, 0x3B2519, 0x6A4226, 0xA5622C, 0xE0B055, 0x7E4A2C, 0x17171C],
        eyes = [0x6B4226, 0x4F7A4A, 0x4A86B8, 0x7A5A32, 0x3A2A20];
    private static readonly ILookup<string, SheetRow> outfits = Sheet.Read("Outfits").ToLookup(static row => row["look"]);
    /// <summary>
    /// Two rows with the same look make the constructor throw, whereas the robots below are set by
    /// index and would replace a row of that name.
    /// </summary>
    private static readonly Dictionary<string, NpcModels> all = new(Sheet.Read("NpcLooks").Select(static row => KeyValuePair.Create(row["look"], Models(row))))
    {
        ["robot car"] = new("robot car", RobotBody.Bones, RobotBody.Height, static o => RobotBody.Add(o, RobotCar.Model)),
        ["robot police"] = new("robot police", RobotBody.Bones, RobotBody.Height, static o => RobotBody.Add(o, RobotCar.Police)),
    };

    public static IEnumerable<NpcModels> All => all.Values;
    public static NpcModels Of(string look) => all.TryGetValue(look, out var models) ? models : throw new AuthoringException($"Nobody looks like \"{look}\"");

    /// <summary>A certain person with this look, for somebody who stands at a fixed place.</summary>
    public static Person OneOf(string look, int number) => Cast(Sheet.Read("NpcLooks").First(row => row["look"] == look), number);

    private static NpcModels Models(SheetRow row)
    {
        // A look for both sexes gets the shared build of a man here. Its persons still get builds
        // of their own sex in Cast.
        var build = BuildOf(row, row["sex"] == "woman", 1);
        return new(row["look"], build, () => Enumerable.Range(0, row.Whole("count")).Select(i => Cast(row, i)));
    }

    private static Build BuildOf(SheetRow row, bool woman, float size, float girth = 1, float belly = 0) =>
        new(row.Number("size") * size, row.Number("wide") * girth, woman ? -0.013f : 0.009f,
            row.Number("belly") + belly, head: 1.10f, hands: woman ? 1 : 1.08f);

    private static Person Cast(SheetRow row, int number)
    {
        var random = new RandomSource(Animator.Hash(row["look"]) + number);
        var isMixed = row["sex"] == "both";
        // In a mixed look the odd numbers are women and the even ones men.
        var woman = row["sex"] == "woman" || isMixed && number % 2 > 0;
        SheetRow[] own = [.. outfits[row["look"]].Where(outfit => outfit["for"] is "both" || outfit["for"] == (woman ? "woman" : "man"))];
        if (own.Length == 0 && row["wears"] == "")
            throw new AuthoringException($"The look \"{row["look"]}\" has no clothes for a {(woman ? "woman" : "man")} in NpcLooks.txt or Outfits.txt");
        var (tone, old) = (random.Range(0, Casting.Skins.Length), row.Number("old"));
        var skin = row["skin"] == "any" ? Casting.Skins[tone] : ColourOf(row["skin"]);
        // People in uniform have a medium build. Most others are slender, and some are heavy.
        var heavy = own.Length > 0 ? random.Next() : 0.55f;
        // People with dark skin do not get light hair.
        var hair = row["hairs"] == "any" ? [hairColours[random.Range(0, tone >= 4 ? 2 : hairColours.Length)]]
            : Array.ConvertAll(Draw(row["hairs"], random).Split('/'), ColourOf);
        // With heavy at 0.55 the girth is 0.94 + 0.20 * 0.3025, about 1, and the belly gets
        // nothing extra. At 0.9 they are about 1.10 and 0.25.
        var person = new Person(woman, BuildOf(row, woman, random.Range(0.955f, 1.045f), 0.94f + 0.20f * heavy * heavy, MathF.Max(0, heavy - 0.65f)),
            skin, hair[0], CutOf(Draw(row["hair"], random), woman), random.Pick(eyes),
            random.Range(0.35f, 0.75f), random.Range(0.35f, 0.7f), woman ? random.Range(0.35f, 0.85f) : 0, old, !woman && random.Chance(row.Number("beard")))
        { Stoop = old >= 1 ? Quaternion.CreateFromYawPitchRoll(0, 0.16f, 0) : default };
        if (hair.Length > 1) person.Streak(hair[1]);
        // Mixed looks halve the number, so that persons 0 and 1 get outfit 0 of their sex, and 2
        // and 3 get outfit 1. Without that, men would skip each second outfit of an even list.
        foreach (var worn in (own.Length > 0 ? own[(isMixed ? number / 2 : number) % own.Length] : row)["wears"].Split(", ")) Wear(person, worn, random);
        return person;
    }

    /// <summary>A haircut of the other sex is replaced by the most similar one.</summary>
    private static Hair? CutOf(string name, bool woman) => name is "none" ? null
        : Array.Find(Hair.All, cut => cut.Free.Name == (woman
            ? name switch { "buzz cut" or "short hair" => "bob", "side parting" or "quiff" => "long hair", "top knot" or "ring of hair" => "bun", _ => name }
            : name switch { "bob" or "bun" => "side parting", "long hair" or "pony tail" => "short hair", "plaits" => "top knot", _ => name }))
            ?? throw new AuthoringException($"There is no haircut \"{name}\"");

    /// <summary>
    /// Reads one garment, such as "?cap|hat #FF0000|#00FF00 #222222": worn in 3 of 10 cases, a cap
    /// or a hat, the first colour red or green, the second dark grey. A garment without colours
    /// takes that of the skin.
    /// </summary>
    private static void Wear(Person person, string words, RandomSource random)
    {
        var isRare = words.StartsWith('?');
        if (isRare && !random.Chance(0.3f)) return;
        var paint = words.IndexOf('#') is >= 0 and var at ? at : words.Length;
        uint[] colours = [.. words[paint..].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(choice => ColourOf(Draw(choice, random)))];
        person.Wear(Outfits.Find(Draw(words[(isRare ? 1 : 0)..paint].Trim(), random)), colours.Length > 0 ? colours : [person.Skin]);
    }

    private static string Draw(string choices, RandomSource random) => random.Pick(choices.Split('|'));
    /// <summary>
    /// Skips the first character whatever it is, so "#FF8000" gives 0xFF8000. Text that is not
    /// hexadecimal throws.
    /// </summary>
    private static uint ColourOf(string code) => uint.Parse(code.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
}
