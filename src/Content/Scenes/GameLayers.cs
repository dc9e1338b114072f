namespace Ostrel.Zelkor.Content;

/// <summary>Which layers touch, see and hit each other. The numbers 4 and 15 are known to the rules.</summary>
public static class GameLayers
{
    /// <summary>Ground, buildings and all that never moves.</summary>
    public static readonly Layer City = Layer.Default;

    /// <summary>Drawn, never touched.</summary>
    public static readonly Layer Effects = new(1, "Effects");

    /// <summary>Out of reach of explosions for the moment.</summary>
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

    /// <summary>Triggers: they hear who enters and stop nobody.</summary>
    public static readonly Layer Zones = new(17, "Zones");

    /// <summary>What holds back drivers and people at traffic lights. They look for it, but nothing collides with it.</summary>
    public static readonly Layer CarBarriers = new(18, "Car barriers"), PeopleBarriers = new(19, "People's barriers");

    /// <summary>Seen by the map's camera only.</summary>
    public static readonly Layer Map = new(20, "Map");

    /// <summary>Shown off on screens, away from the world.</summary>
    public static readonly Layer Preview = new(21, "Preview");

    /// <summary>Only shots and hooks meet them: what hangs on one must not bump into it.</summary>
    public static readonly Layer Balloons = new(22, "Balloons");

    /// <summary>Triggers round what is only drawn: nothing touches them, and the camera looks past them.</summary>
    public static readonly Layer Ornaments = new(23, "Ornaments");

    /// <summary>Only what is fired at a swimmer from afar meets it.</summary>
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
