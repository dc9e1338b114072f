/*
 * Checks when a car's guns fire at the player: at what pace, within what angle, and only while the
 * driver lives. Guns builds the controller around a faked car, player and shot manager, and the
 * faked ShootProjectile counts shots through the given action. Step then moves time on and updates
 * the guns.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The guns of cars that hunt the player.</summary>
public sealed class CarGunTests
{
    /// <summary>
    /// A gun turned 3 degrees aside still fires, one turned 40 does not. A rate of 0 does not mean
    /// silence: it gives a quarter of the shots that a rate of 4 does.
    /// </summary>
    [Theory]
    [InlineData(4, 3, 8)]
    [InlineData(0, 3, 2)]
    [InlineData(4, 40, 0)]
    public void A_gun_fires_at_its_pace_when_it_points_to_the_player(float fireRate, float aside, int shots)
    {
        var test = new TestWorld();
        var (fired, gun, people) = (0, Gun(test, aside), Driver());
        var guns = Guns(gun, people, fireRate, () => fired++);
        for (var i = 0; i < 104; i++) Step(test, guns);
        Assert.Equal(shots, fired);
    }

    [Fact]
    public void Without_its_driver_it_falls_silent_for_good()
    {
        var test = new TestWorld();
        var (fired, gun, people) = (0, Gun(test, 0), Driver());
        var guns = Guns(gun, people, 10, () => fired++);
        for (var i = 0; i < 20; i++) Step(test, guns);
        Assert.True(fired > 0);
        people.NpcStatus![0]!.IsDead = true;
        Step(test, guns);
        // One step with a dead driver is enough: the guns stay silent even when he is alive again.
        people.NpcStatus[0]!.IsDead = false;
        fired = 0;
        for (var i = 0; i < 50; i++) Step(test, guns);
        Assert.Equal(0, fired);
    }

    /// <summary>
    /// The clock moves first, then the controller updates, then it tries to fire, so each attempt
    /// sees the new time.
    /// </summary>
    private static void Step(TestWorld test, VehicleWeaponController guns)
    {
        test.World.Frame();
        guns.FixedUpdateProcess();
        guns.Fire();
    }

    /// <summary>The player stands 20 m ahead.</summary>
    private static VehicleWeaponController Guns(Turret gun, CarStatus status, float fireRate, Action shoot)
    {
        var guns = new VehicleWeaponController(
            StandIn.Of<IComplexCarPresenter>(("GetMainGuns", _ => new[] { gun })),
            StandIn.Of<IPlayerManager>(("GetAimPoint", _ => new Vector3(0, 0, 20))),
            StandIn.Of<INPCShootManager>(("ShootProjectile", _ => { shoot(); return null; })),
            status, new() { Weapon = new RangeWeaponInfo { fireRate = fireRate } }, 7);
        guns.Init();
        return guns;
    }

    private static Turret Gun(TestWorld test, float aside) =>
        test.Add("Gun").Add(new SimpleTurret { firePositionTransforms = [test.Add("Muzzle").At(0, 1, 0).Turned(0, aside, 0).Transform] });

    /// <summary>
    /// One living person in the first seat, whom the silence test marks as dead.
    /// </summary>
    private static CarStatus Driver() => new() { Info = new CarInfo(), NpcStatus = [NPCStatus.Of(new(), 1)] };
}
