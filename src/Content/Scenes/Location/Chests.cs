/*
 * Places a chest at every "chest" item of the town's plan. All are made from one template with the
 * usual contents, and AddTo then changes those that the plan puts on something, such as a roof.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
internal sealed class Chests : IShare
{
    /// <summary>A chest always holds money, and in three of four cases something else that is useful.</summary>
    public static readonly LootInfo Loot = new()
    {
        loots =
        [
            new("Pickup/Currency/Money", new(80, 240), new(0, 1)),
            new("Pickup/Ammo/9mm", new(20, 40), new(0, 0.3f)),
            new("Pickup/Item/SmallMedkit", new(1, 1), new(0.25f, 0.55f)),
            new("Pickup/Item/Armor", new(1, 1), new(0.5f, 0.75f)),
        ],
    };

    /// <summary>The better contents of chests on roofs and other high places.</summary>
    private static readonly LootInfo reward = new()
    {
        loots =
        [
            new("Pickup/Currency/Money", new(300, 500), new(0, 1)),
            new("Pickup/Item/SmallMedkit", new(1, 1), new(0, 0.6f)),
            new("Pickup/Item/Armor", new(1, 1), new(0.4f, 1)),
        ],
    };

    /// <summary>
    /// Loot is read here, so it has to stay above this field: static fields are set in the order of
    /// the text.
    /// </summary>
    private static readonly Template chest = new("Chest", o =>
    {
        o.Layer = GameLayers.Props;
        o.Draw(Props.Chest);
        o.Add(new BoxCollider { Size = new(0.88f, 0.7f, 0.56f), Center = new(0, 0.37f, 0) });
        o.Add(new PDOSource());
        // The offset lets the contents appear 0.6 in front of the middle and 0.7 up, outside the
        // collider, which ends at 0.28 in front.
        o.Add(new LootablePseudoDynamicObject
        {
            animator = o.Add(new PropLid()), bodyMass = 60, StayImpulse = 250, maxHP = 10, lootInfo = Loot, lootableCooldown = 900, openDelay = 0.6f,
            resetRotationOnOpen = true, dropLootPointOffset = new(0, 0.7f, 0.6f), pickupForceMultipler = new(3.5f, 5.5f), followSpeed = 9,
            lootableSound = SoundType.LootableCrate, lootableEffect = VisualEffectType.LootableCrateEfffect,
            dropLootSound = SoundType.LootableDrop, dropLootEffect = VisualEffectType.LootableDropEfffect,
        });
    });

    public void AddTo(Scene scene)
    {
        foreach (var wanted in TownGrowth.Town.Plan.All("chest"))
        {
            // A chest without room stops the setup with an error that names the plan item, so a
            // mistake in the plan is noticed.
            var place = TownGrowth.Ground.PlaceFor(wanted, 1) ?? throw wanted.Wrong("finds no room near its place");
            var isOnRoof = wanted.Has("on");
            // On the ground the chest looks to the open side, so that it can be reached and its
            // contents have room. Need returns the part of this one chest, so the change below
            // leaves the template and the other chests alone.
            var made = scene.Add(chest).At(place).Turned(0, isOnRoof ? 0 : TownGrowth.Ground.OpenSide(place), 0).Need<LootablePseudoDynamicObject>();
            if (!isOnRoof) continue;
            // The contents fly to the player. Otherwise they could fall from the roof.
            (made.followThePlayer, made.lootInfo) = (true, reward);
        }
    }
}
