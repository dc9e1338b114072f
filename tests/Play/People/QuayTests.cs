/*
 * The player is put in the sea, in shallow water or on steps, and somebody is set on him from
 * land. GoTo places him on foot and lets three seconds pass, so that At is where he has come to
 * rest; in the patrol test TakeWheel puts him in a car instead. What is then checked is where the
 * others end up: alive, out of the sea, farther along or near enough to hurt him.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>He is in the sea or on steps below a quay, and others stand above.</summary>
public sealed class QuayTests : PowerPlay
{
    private static readonly Vector3 sea = new(1217.5f, -2, 541.5f), quay = new(1206, 0.2f, 540), steps = new(-499.5f, 1.5f, -748), shallows = new(-1007.5f, -2.2f, 16);

    [Fact]
    public void Whoever_fights_a_swimmer_stays_dry()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        GoTo(sea);
        // The five stand in a row at X 1200, six metres back from the quay point: the first at Z
        // 540 + 6 = 546, the last at Z 540 - 6 = 534.
        var all = ((string[])["NPC/Boxer1", "NPC/DefaultNPC", "NPC/FatMan2", "NPC/BodyBuilder1", "NPC/UrbanMan1"])
            .Select((type, i) => people.SpawnSmartNPC(type, quay - new Vector3(6, 0, 3 * i - 6), Maths.Euler(0, 90, 0))).ToList();
        // Each gets a hit of 1 damage with the player named as the other side, which gives them a
        // quarrel with him.
        foreach (var id in all) dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1, HitPos = At,
            HitDir = Vector3.UnitX });
        game.Run(12);
        Assert.All(all, id => Assert.True(people.IsNPCAlive(id)));
    }

    /// <summary>So far out that nobody gets near him by road.</summary>
    [Theory, InlineData("Vehicle/Car/Police/Police", CarBehaviourType.PoliceCar), InlineData("Vehicle/Special/PoliceTank", CarBehaviourType.PoliceTank)]
    public void Whoever_drives_after_a_far_swimmer_stops_at_the_quay(string name, CarBehaviourType behaviour)
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        // This puts him at X 1252.5, 46.5 m out from the quay point.
        GoTo(sea + Vector3.UnitX * 35);
        var (police, cars) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>());
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        // The call takes a difference, so the total becomes 600 whatever the crime before it has
        // added.
        police.ChangeCriminalPoints(600 - police.CurrentCriminalPoints());
        Assert.True(game.Ask<ITrafficManager>().TryGetNearestRoadPoint(quay - Vector3.UnitX * 60, out var road));
        var id = cars.SpawnSmartCar(name, ["NPC/Police1Normal"], road.Point + Vector3.UnitY * 0.2f, road.Rotation, -1);
        cars.SetCarBehaviour(id, behaviour);
        var nearest = float.PositiveInfinity;
        for (var second = 0; second < 40; second++)
        {
            game.Run(1);
            cars.GetVehiclePositionAndRotation(id, out var place, out _);
            nearest = MathF.Min(nearest, Vector3.Distance(place, quay));
            // Asked every second, so that a car which drives in fails at once with its place, and
            // not only at the end.
            Assert.True(place.Y > -0.5f, $"It lies in the sea at {place}.");
        }
        Assert.True(nearest < 25, $"It has only come within {nearest:0} m of the quay.");
    }

    [Fact]
    public void A_patrol_goes_on_after_whoever_drives_through_shallow_water()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        var along = Maths.Euler(0, -7, 0);
        TakeWheel("Vehicle/Car/Kelvo2", shallows, along);
        // The patrol starts 25 m from the player's car, at (-1000.5, -1.8, -8), and faces the same
        // way.
        var (police, cars, start) = (game.Ask<IPoliceManager>(), game.Ask<ISmartCarManager>(), shallows + new Vector3(7, 0.4f, -24));
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        var patrol = cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Normal"], start, along, -1);
        game.Hold(Keys.W);
        game.Run(4);
        // If he had driven ashore by now, a moving patrol would say nothing about water.
        Assert.True(game.Ask<IWaterManager>().IsInWater(At), $"He has left the water at {At}.");
        Assert.True(cars.GetVehiclePositionAndRotation(patrol, out var place, out _) && Vector3.Distance(place, start) > 15, $"The patrol has stopped at {place}.");
    }

    [Fact]
    public void The_boss_reaches_him_on_the_steps()
    {
        game.SendEverybodyHome();
        // His health is not frozen here, because losing half of it is the proof that the boss has
        // reached him.
        GoTo(steps);
        var full = player.GetPlayerMaxHP();
        Assert.True(Navigation.Nearest(CityScene.Walker, At + new Vector3(-10, 2, 20), 30, out var place));
        game.Ask<IBossManager>().SpawnBoss("Boss/Transformer", place, Quaternion.Identity);
        game.Until(() => player.GetPlayerHP() < full / 2, within: 60, "A fight");
    }

    private void GoTo(Vector3 place)
    {
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
    }
}
