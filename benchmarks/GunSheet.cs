/*
 * Prints a table of guns with their measured damage and the time they would need to win against
 * each health found among the NPCs. The public Print opens the range and walks through guns and
 * levels; its overload fires one gun at three distances and turns the damage into a row. The bench
 * is shared by the rows, so distance, weapon and result are set anew before each burst.
 */
using Ostrel.Zelkor.Common;
using Ostrel.Zelkor.Mission;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>Every gun of the player at every level of its modifications, measured on the range.</summary>
internal static class GunSheet
{
    private const float Seconds = 12;

    private static readonly float[] distances = [5, 12, 60];

    public static void Print()
    {
        var (world, records) = MeasuringRange.Open();
        int[] healths = [.. records.GetAllInfoByType<NPCInfo>().Select(static npc => (int)npc.MaxHealth).Distinct().Order()];
        Console.WriteLine($"{"damage a second at",-42}{string.Concat(distances.Select(static far => $"{far,6:0} m"))}{"empty",8}{"reload",8}   seconds at 12 m to win against a health of {string.Concat(healths.Select(static health => $"{health,6}"))}");
        foreach (var gun in records.GetAllInfoByType<RangeWeaponInfo>())
        {
            if (gun.ShopCategory == ShopCategory.VehicleWeapon || gun.WeaponType is not (WeaponType.Range or WeaponType.Projectile or WeaponType.Thrower)) continue;
            var grid = records.GetInfo<ModsComposition>(gun.ModsComposition);
            for (var level = 0; level <= (grid.Empty ? 0 : 5); level++) Print(world, records, gun, grid, level, healths);
        }
    }

    private static void Print(World world, DatabaseManager records, RangeWeaponInfo gun, ModsComposition grid, int level, int[] healths)
    {
        var bench = ShootingRangeManager.Instance!;
        var (results, round) = (new float[distances.Length], 0f);
        RangedResultingWeapon weapon = null!;
        for (var i = 0; i < distances.Length; i++)
        {
            bench.SetRange(distances[i]);
            bench.SetCurrentWeapon(gun, OwnerWeaponType.Player);
            weapon = (RangedResultingWeapon)bench.CalculateWeapon(gun)!;
            foreach (var line in grid.Lines)
                foreach (var mod in line.Rows) records.GetInfo<BaseMod>(mod).Setup(weapon, level);
            bench.Take(weapon);
            world.Run(1);
            bench.ResetResult();
            // The start delay is added on top, so that 12 seconds of fire remain, which is what
            // the damage is divided by.
            bench.StartShoot(Seconds + weapon.StartDelay, false, -1);
            world.Run(Seconds + weapon.StartDelay + 3); // rockets take their time
            results[i] = bench.GetResultedDamage() / Seconds;
            // Index 1 is 12 m, the distance that the header names. Damage a second divided by
            // rounds a second gives damage a round: 240 at 8 rounds a second makes 30. Changing
            // the distances means changing this index and the header too.
            if (i == 1) round = results[i] / weapon.FireRate;
        }
        // Rounds are whole, so a health of 100 at 30 a round takes 4. Below half a point a round
        // there is a dash, which also keeps the division away from zero. For the time, 31 rounds
        // from a clip of 30 at 10 a second and a ReloadSpeed of 0.5 take 3 s of fire and one
        // reload of 2 s, plus the start delay.
        var kills = string.Concat(healths.Select(health => round < 0.5f ? "     -" : $"{SecondsFor((int)MathF.Ceiling(health / round)),6:0.0}"));
        Console.WriteLine($"{gun.GetName()["Weapon/".Length..],-34}level {level} {string.Concat(results.Select(static one => $"{one,8:0}"))}{weapon.CartridgeClipSize / weapon.FireRate,7:0.0} s{1 / weapon.ReloadSpeed,6:0.0} s   {"",41}{kills}");

        // The first round is there at once, and the clip is full.
        float SecondsFor(int rounds) => weapon.StartDelay + (rounds - 1) / weapon.FireRate + (rounds - 1) / weapon.CartridgeClipSize / weapon.ReloadSpeed;
    }
}
