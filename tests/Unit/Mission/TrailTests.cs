namespace Ostrel.Zelkor.Tests;

public class TrailTests
{
    private readonly TestWorld test = new();
    private Vector3 place, way = new(0, 0, 15);

    /// <summary>A patrol behind him sees him all the time. He drives straight on for this many seconds, and then turns this many corners.</summary>
    [Theory]
    [InlineData(0, 30, 1, false), InlineData(0, 30, 2, true), InlineData(0, 90, 0, false)]
    [InlineData(0, 5, 2, false)] // they have hardly come
    [InlineData(0, 5, 8, true), InlineData(1, 5, 9, true)]
    [InlineData(1, 30, 4, false), InlineData(1, 30, 5, true)]
    [InlineData(2, 30, 20, false)]
    public void Corners_shake_them_off_unless_it_is_too_serious(int zeal, float straight, int corners, bool isRid)
    {
        var trail = new Trail(StandIn.Of<IPlayerManager>(("IsPlayerCarDrive", _ => true), ("GetPlayerPosition", _ => place), ("GetPlayerVelocity", _ => way)), () => zeal);
        trail.BeginAnew();
        Drive(straight);
        for (var i = 0; i < corners; i++)
        {
            var isLast = trail.CornersLeft == 1;
            way = new(way.Z, 0, -way.X);
            Drive(3);
            // He was told: one more corner.
            if (isLast) Assert.False(trail.IsCarDescribed);
        }
        Assert.Equal(isRid, !trail.IsCarDescribed);

        void Drive(float seconds)
        {
            for (var left = seconds; left > 0; left--)
            {
                test.World.Run(1);
                place += way;
                trail.See(Eyes.InCar);
                trail.Follow();
                trail.CountCorners(isFlying: false);
            }
        }
    }
}
