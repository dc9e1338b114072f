namespace Ostrel.Zelkor.Content;

/// <summary>
/// The layers of the game, and which of them touch, see and hit each other. Other code uses the numbers 4 and 15, so these must not change.
/// </summary>
public static class GameLayers
{
    /// <summary>Ground, buildings and everything else that never moves.</summary>
    public static readonly Layer City = Layer.Default;

    /// <summary>Things that are drawn, but touch nothing.</summary>
    public static readonly Layer Effects = new(1, "Effects");

    /// <summary>Things that explosions cannot reach at the moment.</summary>
    public static readonly Layer Sheltered = new(4, "Sheltered");

    public static readonly Layer Water = new(5, "Water");
    public static readonly Layer Props = new(8, "Props");
    public static readonly Layer Player = new(9, "Player");
    public static readonly Layer Vehicles = new(10, "Vehicles");
    public static readonly Layer Sources = new(11, "Sources");
    public static readonly Layer WithoutWheels = new(12, "IgnoreWheelController");
    public static readonly Layer Projectiles = new(13, "Projectiles");
    public static readonly Layer Pickups = new(14, "Pickups");
    public static readonly Layer People = new(15, "People");
    public static readonly Layer Ragdolls = new(16, "Ragdolls");

    /// <summary>Triggers. They notice what enters them, and stop nobody.</summary>
    public static readonly Layer Zones = new(17, "Zones");

    /// <summary>Barriers at traffic lights. Drivers and people look for them, but nothing collides with them.</summary>
    public static readonly Layer CarBarriers = new(18, "Car barriers"), PeopleBarriers = new(19, "People's barriers");

    /// <summary>Things that only the map's camera shows.</summary>
    public static readonly Layer Map = new(20, "Map");

    /// <summary>Things that are shown on pages of the menu and not in the city.</summary>
    public static readonly Layer Preview = new(21, "Preview");

    /// <summary>Only shots and hooks hit balloons, so that a car that hangs on one does not bump into it.</summary>
    public static readonly Layer Balloons = new(22, "Balloons");

    /// <summary>Triggers round things without a collider. If such a thing is right before the camera, it is hidden.</summary>
    public static readonly Layer Ornaments = new(23, "Ornaments");

    /// <summary>A collider for shots at a swimmer from afar. Nothing else hits it.</summary>
    public static readonly Layer Swimmers = new(24, "Swimmers");

    public static CollisionRules Rules => new CollisionRules()
        .Apart(Effects, LayerMask.All)
        .Apart(Map, LayerMask.All)
        .Apart(Preview, LayerMask.All)
        .Apart(Ornaments, LayerMask.All)
        .Apart(CarBarriers, LayerMask.All)
        .Apart(PeopleBarriers, LayerMask.All)
        .Apart(Zones, City | Water | Zones)
        .Apart(Sources, City | Water | Props | Sources | People | Ragdolls)
        .Only(Balloons, Projectiles)
        .Only(Swimmers, Projectiles)
        .Only(Pickups, City);
}
