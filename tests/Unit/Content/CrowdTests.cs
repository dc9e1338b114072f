/*
 * Creates passers-by from the real records and looks at their clothes: neighbours must differ in
 * cut, and a civilian with a red hat must be one who carries a weapon. Appear makes one figure
 * from its record and returns its finished look.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>What passers-by look like who come out of the pool one after another.</summary>
public sealed class CrowdTests
{
    private static readonly NPCInfo[] types = [.. NpcRecords.All.GetEntities().Where(static type => type.PreferedBehaviour is not NPCBehaviourType.QuestActor1)];

    /// <summary>
    /// The shapes of all body garments, for men and for women, gathered from the fields of two
    /// classes. GetValue(null) works only for static fields, so a public instance field added there
    /// would break this.
    /// </summary>
    private static readonly HashSet<Shape> tops = [.. new[] { typeof(Clothes), typeof(Streetwear) }.SelectMany(static type => type.GetFields()).Select(static field => field.GetValue(null))
        .OfType<Garment>().Where(static garment => garment.Slot == Slot.Body).SelectMany(static garment => new[] { garment.ShapeFor(Figure.Man), garment.ShapeFor(Figure.Woman) })];

    private readonly TestWorld test = new();

    public CrowdTests() => test.World.Equip();

    /// <summary>Those who run when somebody shoots.</summary>
    public static TheoryData<string> Harmless => [.. types.Where(static type => type.PreferedBehaviour == NPCBehaviourType.Running).Select(static type => type.GetName())];

    [Theory]
    [MemberData(nameof(Harmless))]
    public void Four_who_stand_together_wear_four_different_cuts(string name) =>
        Assert.Equal(4, Enumerable.Range(0, 4).Select(i => Appear(name, i).Pieces.First(static piece => tops.Contains(piece.Shape)).Shape).Distinct().Count());

    [Fact]
    public void Red_on_the_head_means_a_gun()
    {
        foreach (var type in types.Where(static type => type.Fraction == FractionType.Civilian))
        {
            // Bare fists of either kind do not count as a weapon.
            var isArmed = type.UsedWeapons.Any(static weapon => weapon.WeaponName is not ("NPCWeapon/Fist" or "NPCWeapon/StrongFist"));
            // Looks vary, so forty of each type are tried. Red means a red part above 150 with
            // green and blue below 80, such as C83232. The rule runs one way: an armed civilian
            // without red passes.
            for (var i = 0; i < 40; i++)
                if (Appear(type.GetName(), i).Far!.Colours[1] is var hat && (hat >> 16 & 255) > 150 && (hat >> 8 & 255) < 80 && (hat & 255) < 80) Assert.True(isArmed, $"{type.GetName()} wears #{hat:X6}");
        }
    }

    private SkinView Appear(string name, float x)
    {
        var body = types.First(type => type.GetName() == name).ModelPrefab.Create(new(x, 0, 0), Quaternion.Identity);
        // The figure is created directly from its template here, so its parts have to be
        // initialised by hand before the look is read.
        foreach (var part in body.FindAll<IInitable>()) part.Init();
        return body.Need<SkinView>();
    }
}
