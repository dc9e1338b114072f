/*
 * Makes a pickup from each row of the "Pickups" sheet. Pickup chooses the class by what the thing
 * gives, and Turning describes its body: a ring on the ground with the model on a pivot above it.
 * Weapons and gear get a larger, tilted model and a shaft of light, the rest a plain one.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Things in the city that the player can pick up.</summary>
internal static class PickupRecords
{
    public static PickupDatabase All => new() { entities = [.. Sheet.Read("Pickups").Select(Pickup)] };

    private static PickupInfo Pickup(SheetRow row)
    {
        var gives = row["gives"];
        // Only the part before the first slash is compared, but the whole name is stored:
        // "Ammo/9mm" makes an AmmoPickup with ammoName "Ammo/9mm". An empty or unknown kind falls
        // through to a quest pickup.
        PickupInfo pickup = gives.Split('/')[0] switch
        {
            "Ammo" or "Item" or "Clothes" => new AmmoPickup { ammoName = gives },
            "Currency" => new CurrencyPickup { currencyName = gives },
            "Weapon" => new WeaponPickup { weaponName = gives },
            "Collection" => new CollectionPickup { collectionName = gives },
            _ => new QuestPickup { titleKey = row["id"], icon = Icons.Find("quest") },
        };
        pickup.pickupName = row["id"];
        pickup.soundType = row["sound"];
        pickup.modelPrefab = Turning(row["id"], row["model"], WeaponRecords.PaintOf(gives));
        return pickup;
    }

    /// <summary>A thing that turns above a ring of light. Weapons and gear are larger than in the hand, so that they are seen from afar.</summary>
    private static Template Turning(string name, string model, uint? paint) => new(name, o =>
    {
        o.Layer = GameLayers.Pickups;
        o.Add("Ring").Add(new MeshView { Shape = Props.Ring.Shape });
        var (shown, pivot) = (Models.Find(model), o.Add("Pivot"));
        if (Weapons.All.Contains(shown) || Gear.All.Contains(shown))
        {
            // Moving the model by minus half of Low plus High puts its middle on the axis, so that
            // it turns on the spot. A model from 0 to 0.4 in height moves down by 0.2.
            var view = pivot.At(0, 0.75f, 0).Add("Tilted").Turned(-16, 0, 0).Scaled(1.5f)
                .Add("Model").At((shown.Low + shown.High) / -2).Add(new MeshView { Shape = shown.Shape });
            if (paint is { } colour) view.Paint(colour);
            o.Add("Shaft").Add(new LineView
            {
                IsLocal = true, Shines = true, StartWidth = 0.8f, EndWidth = 0.8f,
                Points = { default, new(0, 2, 0), new(0, 4, 0), new(0, 6, 0), new(0, 8, 0) },
                StartColour = new Colour(0xFFD35A, 0.5f), EndColour = new Colour(0xFFD35A, 0),
            });
        }
        else pivot.At(0, 0.3f, 0).Add(new MeshView { Shape = shown.Shape });
        // Only the pivot is handed over for turning. The ring and the shaft hang on the root, so
        // they are not turned with it.
        o.Add(new PickupObject { rotatePivot = pivot.Transform, rotateSpeed = 60 });
    });
}
