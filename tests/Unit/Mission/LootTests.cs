/*
 * Draws 2000 times from one table and compares how often each entry falls with the width of its
 * range.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class LootTests
{
    [Fact]
    public void One_draw_decides_what_a_table_drops()
    {
        _ = new TestWorld();
        var table = new LootInfo { loots = [new("always", new(3, 3), new(0, 1)), new("often", new(1, 2), new(0, 0.75f)), new("else", new(1, 1), new(0.75f, 0.9f)), new("never", new(1, 1), new(2, 3))] };
        var drops = Enumerable.Range(0, 2000).Select(_ => table.GetDropLoot()).ToArray();
        Assert.All(drops, drop => Assert.Equal(("always", 3), (drop[0].LootType, drop[0].Amount)));
        Assert.All(drops, drop => Assert.InRange(drop.Count, 1, 2));
        var second = drops.Where(drop => drop.Count == 2).Select(drop => drop[1]).ToLookup(drop => drop.LootType, drop => drop.Amount);
        // A width of 0.75 gives about 1500 of 2000 draws, and 0.9 - 0.75 = 0.15 gives about 300.
        // The bounds leave room for chance.
        Assert.InRange(second["often"].Count(), 1400, 1600);
        Assert.InRange(second["else"].Count(), 230, 370);
        Assert.InRange(second["often"].Average(), 1.45, 1.55);
        Assert.Empty(new LootInfo().GetDropLoot());
    }
}
