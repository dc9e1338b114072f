namespace Ostrel.Zelkor.Play;

public sealed class TrafficTests : CityPlay
{
    [Fact]
    public void Cars_come_and_keep_moving()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        game.Run(60);
        Assert.InRange(traffic.CountMoveCar, 5, game.Ask<IQualityManager>().GetMaxMovingCarCount());
        Assert.DoesNotContain(traffic.Cars, static car => car.HeldUp > 30);
        Assert.Empty(game.Problems);
    }
}
