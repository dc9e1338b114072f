namespace Ostrel.Zelkor.Play;

/// <summary>He is in the sea or on steps below a quay, and others stand above.</summary>
public sealed class QuayTests : PowerPlay
{
    private static readonly Vector3 sea = new(1217.5f, -2, 541.5f), quay = new(1206, 0.2f, 540), steps = new(-499.5f, 1.5f, -748);

    [Fact]
    public void Whoever_fights_a_swimmer_stays_dry()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        GoTo(sea);
        var all = ((string[])["NPC/Boxer1", "NPC/DefaultNPC", "NPC/FatMan2", "NPC/BodyBuilder1", "NPC/UrbanMan1"])
            .Select((type, i) => people.SpawnSmartNPC(type, quay - new Vector3(6, 0, 3 * i - 6), Maths.Euler(0, 90, 0))).ToList();
        foreach (var id in all) dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1, HitPos = At,
            HitDir = Vector3.UnitX });
        game.Run(12);
        Assert.All(all, id => Assert.True(people.IsNPCAlive(id)));
    }

    [Fact]
    public void The_boss_reaches_him_on_the_steps()
    {
        game.SendEverybodyHome();
        GoTo(steps);
        var full = player.GetPlayerMaxHP();
        Assert.True(Navigation.Nearest(CityScene.Walker, At + new Vector3(-10, 2, 20), 30, out var place));
        game.Ask<IBossManager>().SpawnBoss("Boss/Transformer", place, Quaternion.Identity);
        game.Until(() => player.GetPlayerHP() < full / 2, within: 60, "A fight");
    }

    /// <summary>It was after him when he flew high up, and has not come down yet.</summary>
    [Fact]
    public void The_pilot_sees_him_from_straight_above()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        GoTo(sea);
        var police = game.Ask<IPoliceManager>();
        police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        police.ChangeCriminalPoints(1000 - police.CurrentCriminalPoints());
        ((SmartHelicopterManager)game.Ask<ISmartHelicopterManager>()).SpawnSmartHelicopter("Vehicle/Special/PoliceHelicopter", ["NPC/Police1Normal"],
            At with { Y = 80 }, Quaternion.Identity);
        game.Until(police.IsPlayerChasedFromAir, within: 2, "Being seen");
    }

    private void GoTo(Vector3 place)
    {
        player.TeleportPlayer(place, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
    }
}
