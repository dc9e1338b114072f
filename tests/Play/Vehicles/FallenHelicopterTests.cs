/*
 * Drops a helicopter from 80 m and from 3 m and looks after eight seconds: the first must be a
 * wreck under the same id, the second still a vehicle that its manager knows.
 */
namespace Ostrel.Zelkor.Play;

public sealed class FallenHelicopterTests : PowerPlay
{
    [Theory, InlineData(80, true), InlineData(3, false)]
    public void A_helicopter_that_falls_from_high_up_is_a_wreck(float height, bool isOver)
    {
        Assert.True(game.Ask<ISpecialVehicleManager>().TrySpawnSpecialVehicle("Vehicle/Special/HelicopterShark", Field + new Vector3(0, height, 25), Quaternion.Identity, out var id));
        game.Run(8);
        Assert.Equal(isOver, game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => one.ID == id));
        Assert.Equal(!isOver, game.Ask<ISpecialVehicleManager>().IsContainsParentId(id));
        Assert.Empty(game.Problems);
    }
}
