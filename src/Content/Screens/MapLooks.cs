/*
 * Holds the table that gives each listed type of map icon its sign, colour, shape and order, and
 * looks up signs in it. Quest fills in what the ordinary quest rows share, while rows that differ,
 * such as enemies spawned for a quest, are written out in full. SignOf searches the same table, so
 * a sign changed there changes for its callers as well.
 */
using static Ostrel.Zelkor.Mission.MapIconType;
using static Ostrel.Zelkor.Mission.MapShape;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The signs of the map. The shape tells what kind of thing it is, because not everybody can distinguish the colours:
/// diamonds for quests, shields for police, squares for houses, circles for places and friends.
/// </summary>
internal static class MapLooks
{
    /// <summary>
    /// Each type has one row. A sign alone does not identify a type: "casino" stands for both
    /// QuestLine5 and Casino, and only shape and colour tell them apart. OrderValue runs up to 9
    /// for PlayerIcon, and rows that leave it out take the default of MapSpritePack, as do those
    /// without a shape. Joins is set only on rows that leave out shape, order and arrow.
    /// </summary>
    public static readonly MapSpritePack[] All =
    [
        new(PlayerIcon, "here", Colours.Cream, Bare, OrderValue: 9),
        new(UserMark, "pin", Colours.Sky, Bare, ArrowWhenOffscreen: true, OrderValue: 8),
        new(RedDot, "foe", Colours.Coral, Dot, OrderValue: 3),
        new(PoliceCar, "patrol", Colours.Coral, Shield, OrderValue: 4) { ExtraColors = [Colours.Cream, Colours.Coral], ExtraColorChangeDelay = 0.5f },
        new(PoliceMan, "person", Colours.Coral, Shield, OrderValue: 3),
        Quest(StartQuestPoint, "quest"), Quest(QuestTarget, "flag", 7), Quest(ArenaExit, "exit"),
        Quest(QuestLine1, "harbour"), Quest(QuestLine2, "garage"), Quest(QuestLine3, "trophy"), Quest(QuestLine4, "talk"), Quest(QuestLine5, "casino"),
        Quest(QuestLine6, "race"), Quest(QuestLine7, "phone"), Quest(QuestLine8, "clock"), Quest(QuestLine9, "star"),
        Quest(QuestLineCarSpy, "eye"), Quest(QuestLineCarTheft, "gift"),
        new(QuestSpawnedEnemyCar, "car", Colours.Coral, Diamond, ArrowWhenOffscreen: true, OrderValue: 6),
        new(QuestSpawnedPlayerCar, "steering", Colours.Sun, Diamond, ArrowWhenOffscreen: true, OrderValue: 6),
        new(QuestSpawnedEnemyNPC, "foe", Colours.Coral, Diamond, ArrowWhenOffscreen: true, OrderValue: 6),
        new(MapIconType.NotBoughtProperty, "lock", Colours.Quiet, Square, OrderValue: 1), new(MyProperty, "unlocked", Colours.Sky, Square, OrderValue: 1),
        new(MapIconType.Property, "home", Colours.Sky, Square, OrderValue: 1), new(PropertyWithRevenue, "cash", Colours.Sun, Square, OrderValue: 2),
        new(PlayerHome, "bed", Colours.Cream, Square, ArrowWhenOffscreen: true, OrderValue: 2),
        new(HelicopterPlace, "helicopter", Colours.Cream) { Joins = true }, new(TankPlace, "tank", Colours.Cream) { Joins = true },
        new(PolicePlace, "police", Colours.Cream, Shield),
        new(HospitalPlace, "hospital", Colours.Cream), new(PortPlace, "harbour", Colours.Cream),
        new(MapIconType.MetroStation, "train", Colours.Cream), new(Casino, "casino", Colours.Cream),
        new(CasinoSlotMachine, "chip", Colours.Cream) { Joins = true },
        new(CasinoBlackJack, "spade", Colours.Cream) { Joins = true }, new(CasinoPoker, "club", Colours.Cream) { Joins = true },
        new(CasinoWheelOfFortune, "ticket", Colours.Cream) { Joins = true },
        new(WaitingBoat, "boat", Colours.Cream) { Joins = true }, new(WaitingPlane, "plane", Colours.Cream) { Joins = true },
        new(WaitingVehicle, "steering", Colours.Cream) { Joins = true }, new(Treadmill, "runner", Colours.Cream) { Joins = true },
        new(MapIconType.JumpPad, "leap", Colours.Sky) { Joins = true },
        new(DeliveredVehicle, "parachute", Colours.Sky, ArrowWhenOffscreen: true, OrderValue: 6),
        new(Teammate, "heart", Colours.Sky, ArrowWhenOffscreen: true, OrderValue: 5),
    ];

    /// <summary>
    /// Searches from the top and returns the sign of the first match. The result is used without a
    /// check for null, so a type needs a row in All before it is passed here.
    /// </summary>
    public static string SignOf(MapIconType type) => Array.Find(All, look => look.Type == type)!.Sprite;

    /// <summary>
    /// Makes a sunny diamond with an arrow when it is off the screen. The order is 5 unless a row
    /// gives its own: QuestTarget passes 7, which puts it above the 6 of cars and enemies spawned
    /// for quests.
    /// </summary>
    private static MapSpritePack Quest(MapIconType type, string sign, float order = 5) =>
        new(type, sign, Colours.Sun, Diamond, ArrowWhenOffscreen: true, OrderValue: order);
}
