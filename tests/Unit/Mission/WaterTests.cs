/*
 * Checks how WaterManager finds the surface above a point and turns the depth into a way of
 * moving. Fill puts a body of water into the world and registers it, and the order of these calls
 * decides which one counts where two overlap.
 */
namespace Ostrel.Zelkor.Tests;

public class WaterTests
{
    private readonly TestWorld test = new();
    private readonly WaterManager manager = new() { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f };

    /// <summary>
    /// The surface is at 5 + 10 / 2 = 10. A height of 9.7 is 0.3 deep, less than the walking offset
    /// of 0.5, and 8.8 is exactly at the swimming offset of 1.2.
    /// </summary>
    [Theory]
    [InlineData(9.7f, WaterInteractionType.None)]
    [InlineData(9, WaterInteractionType.Walking)]
    [InlineData(8.8f, WaterInteractionType.Swiming)]
    [InlineData(7, WaterInteractionType.Underwater)]
    [InlineData(11, WaterInteractionType.None)]
    public void Depth_decides_how_one_moves(float height, WaterInteractionType expected)
    {
        Fill(new SimpleWaterBounds { Size = new(10, 10, 10), Center = new(0, 5, 0) });
        Assert.Equal(expected, manager.GetWaterInteractionType(new(1, height, 1), out var surface));
        Assert.Equal(height > 10 ? 0 : 10, surface);
    }

    [Fact]
    public void Where_waters_overlap_the_first_counts_and_a_turned_pool_has_its_surface_where_its_lid_is()
    {
        Fill(new ComplexWaterBounds { Size = new(4, 2, 4) }, new(0, 5, 0), turned: 90);
        Fill(new SimpleWaterBounds { Size = new(10, 20, 10) });
        Assert.True(manager.IsInWater(new(0, 5.5f, 0), out var surface));
        Assert.Equal(6, surface, 3);
        Assert.Equal(-0.5f, manager.GetWaterPointDistanceToSurface(new(0, 5.5f, 0), Vector3.UnitY), 3);
        // The pool reaches from 4 to 6, so this point is only in the second water.
        Assert.True(manager.IsInWater(new(0, 1, 0), out surface));
        Assert.Equal(10, surface, 3);
    }

    private void Fill(WaterBounds water, Vector3 at = default, float turned = 0)
    {
        test.Add("Water", o => o.At(at).Turned(0, turned, 0).Add(water));
        manager.AddBounds(water);
    }
}
