/*
 * Checks the arithmetic of ShotUtils: scatter after a shot, damage by distance, body part and
 * heat, hits on someone seated in a car, and where a shot leaves the shooter's own car.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class ShotTests
{
    /// <summary>
    /// At the very end of the recovery time the scatter is still 0.16, and only past it does it
    /// drop to the start value. A recovery time of 0 gives the start value at once.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 2, 1, 0, 0.7f)]
    [InlineData(0.1f, 2, 1, 1, 0.16f)]
    [InlineData(0.1f, 2, 1, 1.01f, 0.1f)]
    [InlineData(0.1f, 2, 0, 0, 0.1f)]
    [InlineData(0.1f, 0, 1, 0, 0.2f)]
    public void A_gun_scatters_most_right_after_a_shot(float start, float stability, float recovery, float time, float scatter) =>
        Assert.Equal(scatter, ShotUtils.GetScatterValue(new RangeNPCWeaponInfo { startScatter = start, stability = stability, scatterRecoveryTime = recovery }, time), 0.001f);

    /// <summary>
    /// Distances of 10, 20 and 40 hold no, one and two full ranges of 20, and each halves the
    /// damage. With four bullets each carries 100 / 4 = 25, which a head doubles.
    /// </summary>
    [Theory]
    [InlineData(1, 10, null, 100)]
    [InlineData(1, 20, null, 50)]
    [InlineData(1, 40, null, 25)]
    [InlineData(4, 10, BodyPartType.Head, 50)]
    [InlineData(4, 10, BodyPartType.Body, 25)]
    public void A_bullet_hurts_by_its_share_by_distance_and_by_what_it_hits(int bullets, float distance, BodyPartType? part, float damage)
    {
        var gun = new RangeNPCWeaponInfo { damage = 100, bulletsCount = bullets, maxRange = 20, rangeModifier = 0.5f };
        Assert.Equal(damage, ShotUtils.CalculateDamage(gun, part is { } type ? new Hittable { bodyPartType = type } : null, distance, heat: 0));
    }

    [Fact]
    public void A_hot_gun_hurts_more_from_its_border_on()
    {
        var gun = new RangedResultingWeapon(new RangeWeaponInfo { damage = 100, maxRange = 20, overclockBorder = 0.6f, overclockDamage = 0.5f });
        Assert.Equal((100, 150), (ShotUtils.CalculateDamage(gun, null, 1, 0.59f), ShotUtils.CalculateDamage(gun, null, 1, 0.6f)));
    }

    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(0.5f, 0, 0, true)]
    [InlineData(1.5f, 0, 0, false)]
    [InlineData(0, -0.4f, 0, true)]
    [InlineData(0, -1.4f, 0, false)]
    [InlineData(0, 0, 2, false)]
    public void A_shot_into_a_car_may_hit_who_sits_there(float seatAside, float seatUp, float aimAside, bool hits)
    {
        var test = new TestWorld();
        var seat = test.Add("Seat").At(seatAside, seatUp, 0).Transform;
        Vector3 from = new(0, 0, 5);
        Assert.Equal(hits, ShotUtils.CheckBodyAtPositionHitted(from, new Vector3(aimAside, 0, 0) - from, seat, 1, 1, out var at));
        // A miss has to leave the hit point at zero, so callers can tell it from a hit by either
        // result.
        Assert.Equal(hits, at != Vector3.Zero);
    }

    [Fact]
    public void Shots_begin_outside_the_shooters_own_car()
    {
        var test = new TestWorld();
        var car = test.Add("Car").At(10, 0, 0).Turned(0, 90, 0).Transform;
        Bounds body = new(new(-1, 0, -2), new(1, 2, 2));
        // Ahead of this car is to the right, and its front is 2 m ahead.
        Assert.Equal(new Vector3(12.1f, 1, 0), ShotUtils.BoundsExitPoint(body, car, new(10, 1, 0), Vector3.UnitX, 400), (a, b) => Vector3.Distance(a, b) < 0.01f);
        Assert.Equal(new Vector3(10, 5, 0), ShotUtils.BoundsExitPoint(body, car, new(10, 5, 0), Vector3.UnitX, 400));
    }
}
