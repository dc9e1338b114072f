/*
 * Checks that a driver whose vehicle stands in deep water gets out as a swimmer, and that diving
 * input then leads to a position near the surface. The base yard supplies vehicle, player and
 * input; he gets in on dry ground first, and only then is the lake registered and he is teleported
 * into it.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A car in a lake is left by the same key as on the road.</summary>
public sealed class LeavingInWaterTests : RideYard
{
    private const float Depth = 12;

    /// <summary>Reaches below the ground, as all waters do.</summary>
    private SimpleWaterBounds lake = null!;

    protected override void Build(Scene scene)
    {
        scene.AddBeans("Water", new WaterManager { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f, getOutOffset = 1 });
        lake = scene.Add("Lake").Add(new SimpleWaterBounds { Size = new(200, 2 * Depth, 200) });
        base.Build(scene);
    }

    /// <param name="height">Of the wheels above the bottom.</param>
    [Theory]
    [InlineData(Car, 0.05f), InlineData(Car, Depth / 2), InlineData(Car, Depth - 1)]
    [InlineData("Vehicle/Car/Van", Depth - 1), InlineData("Vehicle/Moto/Sport", 0.05f), InlineData("Vehicle/Special/Tank", 0.05f)]
    public void He_swims_beside_it_and_comes_up(string id, float height)
    {
        var car = Start(id);
        Run(0.6f);
        Tap();
        RunUntil(() => Actor is DriverPlayerActor, within: 8);
        Run(0.5f);
        // Registered only once he drives, so that getting in happens without water and only
        // getting out meets it.
        SceneContext.Instance.GetBean<IWaterManager>().AddBounds(lake);
        Player.TeleportPlayer(new(0, height, 0), Quaternion.Identity, isForceTeleport: true);
        Run(0.3f);

        Tap();
        RunUntil(() => Actor is ISwimmingPlayerActor, within: 8);
        // He hangs on no parent any more, and the car is still its owner's single vehicle.
        Assert.True(Body.Object.Parent is null && Owner.All.Count == 1 && Owner.IsContainsParentId(car.Id));
        Press(InputType.Dive);
        // With Depth at 12 this waits until he is above 10.2.
        RunUntil(() => Body.Position.Y > Depth - 1.8f, within: 25);
        Assert.True(Player.IsAlive() && Actor is ISwimmingPlayerActor);
    }

    private void Tap()
    {
        Press(InputType.Interact);
        Run(0.06f);
        Press(InputType.Interact, 0);
    }
}
