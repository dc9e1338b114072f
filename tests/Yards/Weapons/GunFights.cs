/*
 * Plays every handheld gun that does real damage against a list of enemies and checks that none is
 * too hard. For each pair a fresh Arena is built three times, the enemy is let in and the fight is
 * played to its end or to the limit. Time and remaining health are averaged into one line of the
 * sheet per gun. The pairs that took too long or cost too much are gathered and reported together,
 * after the line is written.
 */
using System.Globalization;
using Ostrel.Zelkor.Tests;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>Every gun against every kind of enemy, one by one in the open: the sheet says how many seconds a plain player needs, and what it costs him.</summary>
public sealed class GunFights(ITestOutputHelper output)
{
    private const int Fights = 3;

    private static readonly string[] enemies =
    [
        "NPC/DefaultNPC", "NPC/BlackGangster1", "NPC/BlackGangster2", "NPC/BlackGangster3", "NPC/Mafia1", "NPC/Police1Normal", "NPC/Police1Strong", "NPC/PoliceSwat1", "NPC/PoliceWithLaucher",
        "NPC/Soldier3", "Zombie/Man2", "Zombie/Spit", "Zombie/Fat",
    ];

    public static TheoryData<string> Guns => [.. WeaponRecords.Weapons.GetEntities().OfType<RangeWeaponInfo>()
        .Where(static gun => gun.WeaponType is WeaponType.Range or WeaponType.Projectile && gun.ShopCategory != ShopCategory.VehicleWeapon && gun.Damage > 1).Select(static gun => gun.GetName())];

    [Theory, Trait("Length", "Long"), MemberData(nameof(Guns))]
    public void One_is_easy_with_any_gun(string gun)
    {
        // Drops the leading "Weapon/", 7 characters, and pads the rest to 24 so that the columns
        // line up.
        var line = $"{gun[7..],-24}";
        List<string> hard = [];
        foreach (var enemy in enemies)
        {
            var (time, health) = (0f, 0f);
            for (var i = 0; i < Fights; i++)
            {
                using var arena = new Arena(gun, luck: i + 1);
                arena.PlayFor(0.5f);
                arena.Enter(enemy, 1);
                // Each fight adds a third of its result: 6, 9 and 12 s give 2 + 3 + 4 = 9 s. One
                // bad fight can thus be made up for by two good ones.
                var fight = arena.FightToTheEnd(withGun: true, 1 / 30f, most: 60);
                (time, health) = (time + fight.Time / Fights, health + fight.HealthLeft / Fights);
            }
            line += string.Create(CultureInfo.InvariantCulture, $"{time,6:0.0} {health,4:0%}");
            // Too hard is an average of under 60% health or over 15 s; the text goes to the
            // failure message.
            if (health < 0.6f || time > 15) hard.Add($"{enemy}: {time:0.0} s, {health:0%} left");
        }
        output.WriteLine(line);
        Assert.True(hard.Count == 0, string.Join("\n", hard));
    }

    private sealed class Arena(string gun, int luck) : ArenaYard
    {
        protected override string Gun => gun;
        protected override int Luck => luck;
        protected override bool IsStepByStep => false;

        protected override void Build(Scene scene)
        {
            // The police fight nobody else.
            StandIn.Of<IPoliceManager>(("CurrentCriminalStars", static _ => 1));
            base.Build(scene);
        }
    }
}
