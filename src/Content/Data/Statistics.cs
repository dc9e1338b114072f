/*
 * Sorts the statistics into groups and describes the ones in the player's list. Distances and
 * PerId are plain sets to look a type up in, while Listed holds a finished line for each visible
 * statistic, made by Line. The groups overlap: walking, swimming and free fall are both distances
 * and listed. All three are made once and then shared, so a change to one of the sets is seen by
 * everyone who uses it.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>How each statistic is counted, and which of them the player can see.</summary>
internal static class Statistics
{
    /// <summary>Statistics that grow all the time. They are saved less often than the others.</summary>
    public static readonly HashSet<GameStatisticsType> Distances =
    [
        GameStatisticsType.Walking, GameStatisticsType.Driving, GameStatisticsType.Swimming, GameStatisticsType.FreeFall, GameStatisticsType.DriveCar,
        GameStatisticsType.DriveMoto, GameStatisticsType.DriveTank, GameStatisticsType.DrivePlane, GameStatisticsType.DriveHelicopter,
        GameStatisticsType.FlyInCar, GameStatisticsType.FlyInMoto, GameStatisticsType.Underwater,
    ];

    /// <summary>
    /// Nothing links this set to the isPerId argument in Listed. A statistic that is in both places
    /// has to be marked in both, as the favourite pistol, rifle and melee weapon are.
    /// </summary>
    public static readonly HashSet<GameStatisticsType> PerId =
    [
        GameStatisticsType.KillNPCWithGun,
        GameStatisticsType.FavoriteCar, GameStatisticsType.FavoritePistol, GameStatisticsType.FavoriteSMG, GameStatisticsType.FavoriteShotgun,
        GameStatisticsType.FavoriteHeavy, GameStatisticsType.FavoriteRPG, GameStatisticsType.FavoriteMelee, GameStatisticsType.FavoriteRifle,
    ];

    /// <summary>
    /// The lines are built once, when the class is initialised, so the icons are looked up at that
    /// moment. An exception there would also reach code that only wanted one of the sets.
    /// </summary>
    public static GameStatisticsInfo Listed { get; } = new(
    [
        Line(GameStatisticsType.Walking, "runner"),
        Line(GameStatisticsType.Jumping, "leap"),
        Line(GameStatisticsType.Swimming, "boat"),
        Line(GameStatisticsType.FreeFall, "down"),
        Line(GameStatisticsType.UseParachute, "up"),
        Line(GameStatisticsType.UseJumper, "dash"),
        Line(GameStatisticsType.ShootingFromGun, "pistol"),
        Line(GameStatisticsType.Headshot, "aim"),
        Line(GameStatisticsType.FavoritePistol, "pistol", isPerId: true),
        Line(GameStatisticsType.FavoriteRifle, "rifle", isPerId: true),
        Line(GameStatisticsType.FavoriteMelee, "bat", isPerId: true),
        Line(GameStatisticsType.KnockDownPillars, "fist"),
        Line(GameStatisticsType.KnockDownTrashCans, "fist"),
        Line(GameStatisticsType.KnockDownFences, "fist"),
        Line(GameStatisticsType.LootChest, "chest"),
        Line(GameStatisticsType.LevelUp, "star"),
        Line(GameStatisticsType.SpendMoney, "cash"),
        Line(GameStatisticsType.UseMedKit, "heart"),
    ]);

    /// <summary>
    /// The keys of the texts are made from the name of the enum member: Walking gives
    /// "StatisticsWalking" and "StatisticsWalkingMeaning". Renaming a member therefore changes
    /// which texts are looked up.
    /// </summary>
    private static StatisticsData Line(GameStatisticsType type, string icon, bool isPerId = false) => new()
    {
        StatisticsName = "Statistics" + type, Description = "Statistics" + type + "Meaning", Type = type, Icon = Icons.Find(icon), MultiValue = isPerId,
    };
}
