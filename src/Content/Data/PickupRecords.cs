namespace Ostrel.Zelkor.Content;

/// <summary>What lies in the city to be picked up.</summary>
internal static class PickupRecords
{
    public static PickupDatabase All => new() { entities = [.. Sheet.Read("Pickups").Select(Pickup)] };

    private static PickupInfo Pickup(SheetRow row)
    {
        var gives = row["gives"];
        PickupInfo pickup = gives.Split('/')[0] switch
        {
            "Ammo" => new AmmoPickup { ammoName = gives },
            "Currency" => new CurrencyPickup { currencyName = gives },
            "Weapon" => new WeaponPickup { weaponName = gives },
            "Collection" => new CollectionPickup { collectionName = gives },
            _ => new QuestPickup { titleKey = row["id"], icon = Icons.Find("quest") },
        };
        pickup.pickupName = row["id"];
        pickup.soundType = row["sound"];
        pickup.modelPrefab = Turning(row["id"], row["model"]);
        return pickup;
    }

    private static Template Turning(string name, string model) => new(name, o =>
    {
        o.Layer = GameLayers.Pickups;
        var pivot = o.Add("Pivot");
        pivot.Draw(Models.Find(model));
        o.Add(new PickupObject { rotatePivot = pivot.Transform, rotateSpeed = 60 });
    });
}
