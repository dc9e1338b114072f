namespace Ostrel.Zelkor.Tests;

public sealed class StatisticsTests
{
    private readonly ShellWorld world = new();
    private readonly GameStatisticsManager statistics = new()
    {
        savedStatisticTypesInUpdate = Statistics.Distances, statsContainerTypes = Statistics.PerId, statisticsInfo = Statistics.Listed,
    };
    private readonly List<(GameStatisticsType Type, int Increment)> tasks = [];

    public StatisticsTests()
    {
        // Keeps what the manager reports to the daily tasks. The increment has to arrive as an
        // int, or the cast throws.
        StandIn.Of<IDailyTaskManager>(("OnStatisticsUpdate", arguments =>
        {
            tasks.Add(((GameStatisticsType)arguments[0]!, (int)arguments[1]!));
            return null;
        }));
        // The name alone picks the kind of weapon: "gun" is a ranged one, anything else a melee
        // one. So a melee kill with "gun" still counts under KillNPCWithGun.
        StandIn.Of<IDatabaseManager>(
            ("GetInfo", static arguments => arguments[0] is "gun" ? new RangeWeaponInfo { weaponName = "gun" } : new MeleeWeaponInfo()));
        world.Start(statistics);
    }

    [Theory]
    [InlineData(WeaponType.Range, "gun", false, DamageType.Simple, "KillPeople KillPeopleWithGun KillNPCWithGun:gun")]
    [InlineData(WeaponType.Range, "gun", true, DamageType.Simple, "KillPeople KillPeopleOnVehicle KillNPCWithGun:gun")]
    [InlineData(WeaponType.Melee, "Weapon/Melee/Fist", false, DamageType.Simple, "KillPeople KillPeopleHandToHand")]
    [InlineData(WeaponType.Melee, "Weapon/Melee/Fist", true, DamageType.Simple, "KillPeople KillPeopleOnVehicle")]
    [InlineData(WeaponType.Melee, "knife", false, DamageType.Simple, "KillPeople KillPeopleWithMeleeWeapon")]
    [InlineData(WeaponType.Melee, "gun", false, DamageType.Simple, "KillPeople KillNPCWithGun:gun")]
    [InlineData(WeaponType.Thrower, "gun", false, DamageType.Fire, "KillPeople KillPeopleWithGun KillNPCWithGun:gun")]
    [InlineData(WeaponType.Grenade, "", false, DamageType.Simple, "KillPeople KillPeopleWithExplosion")]
    [InlineData(WeaponType.Range, "gun", false, DamageType.EyeLaser, "KillPeople KillPeopleWithEyeLaser")]
    public void A_kill_counts_by_how_it_was_done(WeaponType weapon, string name, bool fromVehicle, DamageType damage, string counted)
    {
        // The same kill is sent twice, the second time not by the player. If that counted too,
        // KillPeople would be 2 and fall out of the list below, which takes rates of exactly 1.
        var kill = new HitNPCContainer(1, 2, 0, 100, FractionType.Civilian, default, true)
        {
            NPCWasDie = true, WeaponType = weapon, WeaponName = name, PlayerVehicleKill = fromVehicle, DamageType = damage,
        };
        ((IFactReceiver)statistics).ReceiveEvent(kill);
        ((IFactReceiver)statistics).ReceiveEvent(kill with { IsPlayerKill = false });
        var found = new List<string>();
        foreach (var type in Enum.GetValues<GameStatisticsType>())
        {
            if (statistics.GetRate(type) == 1) found.Add($"{type}");
            found.AddRange(statistics.GetRates(type).Select(rate => $"{type}:{rate.Key}"));
        }
        Assert.Equal(counted.Split(' ').Order(), found.Order());
    }

    [Fact]
    public void Steps_of_centimetres_come_together_to_the_metres_that_tasks_count()
    {
        // 250 steps of 0.1 make 25 metres. Tasks take whole numbers, so their sum may differ from
        // the distance by up to 1, while the rate keeps the fractions.
        for (var step = 0; step < 250; step++) statistics.SendSimpleEvent(GameStatisticsType.Walking, 0.1f);
        Assert.Equal(25, tasks.Sum(task => task.Increment), 1f);
        Assert.Equal(25, statistics.GetRate(GameStatisticsType.Walking), 0.01f);
        Assert.DoesNotContain("GameStatisticsRateWalking", world.Saved.Keys);
        // The distance is not written at once but reaches the saved values within these 130
        // frames.
        for (var frame = 0; frame < 130; frame++) world.World.Frame();
        Assert.Equal(25, (float)world.Saved["GameStatisticsRateWalking"], 0.01f);

        // A record keeps the higher value: 4 after 5 leaves 5. It is saved without a frame in
        // between.
        statistics.SendRecordEvent(GameStatisticsType.Jumping, 5);
        statistics.SendRecordEvent(GameStatisticsType.Jumping, 4);
        Assert.Equal(5f, world.Saved["GameStatisticsRateJumping"]);
    }

    [Fact]
    public void The_leading_thing_is_named()
    {
        Assert.Equal("12/50", ValueOf(new() { Name = "", Type = default, Rate = 12.7f, Total = 50 }));
        // No entry gives a dash, an entry at zero gives nothing, and otherwise the highest rate
        // wins: 3 beats 1, and "Weapon/B" is shown as "B".
        Assert.Equal("-", ValueOf(PerId([])));
        Assert.Equal("", ValueOf(PerId(new() { ["Weapon/A"] = 0 })));
        Assert.Equal("B", ValueOf(PerId(new() { ["Weapon/A"] = 1, ["Weapon/B"] = 3 })));

        static string ValueOf(GameStatisticsItemInfo info) => GameStatisticsViewPanel.ValueOf(info);
        static GameStatisticsItemInfo PerId(Dictionary<string, float> rates) => new() { Name = "", Type = default, MultiValue = true, Rates = rates };
    }
}
