/*
 * Lets the city's traffic run by itself and checks that cars keep coming and moving, and that a
 * driver who parks really leaves his car in the gap. Both tests wait in game time and end by
 * asking for no reported problems.
 */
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

    [Fact]
    public void A_driver_parks_in_a_gap_gets_out_and_walks_away()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        // Makes parking certain; once one car has its gap, the share drops to 0 so that no others
        // join in.
        traffic.parkingShare = 1;
        TrafficCar? car = null;
        game.Until(() => (car = traffic.Cars.Find(static one => one.Parks is not null)) is not null, within: 60, "A gap for somebody");
        // Kept now, because the moving car gives way to a parked one with the same id.
        var (id, driver, gap) = (car!.Id, car.Status.NpcStatus![0]!.NPCID, car.Parks!.Gap);
        traffic.parkingShare = 0;
        game.Show("parks");
        game.Until(() => game.Ask<IPedestrianManager>().IsContainsParentId(driver), within: 30, "Getting out");
        game.Show("got out");
        game.Until(() => traffic.IsContainsParentId(id), within: 15, "The parked car");
        Assert.True(traffic.GetVehiclePositionAndRotation(id, out var place, out var turn));
        Assert.InRange(Vector3.Distance(place with { Y = 0 }, gap.Point with { Y = 0 }), 0, 0.5f);
        // Both directions have length 1, so 0.99 allows about 8 degrees; the upper bound leaves
        // room for rounding.
        Assert.InRange(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, turn), Vector3.Transform(Vector3.UnitZ, gap.Rotation)), 0.99f, 1.001f);
        Assert.Empty(game.Problems);
    }
}
