using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The marks over people and things on the screen. Their colours: yellow for places that the
/// player has to reach, red for opponents, blue for whom he has to protect.
/// </summary>
internal static class TargetMarks
{
    public static TargetMarkDataBase All => new()
    {
        entities =
        [
            Mark(TargetMarkType.Default, "quest", Colours.Sun),
            Mark(TargetMarkType.Quest, "quest", Colours.Sun),
            Mark(TargetMarkType.QuestItemTarget, "gift", Colours.Sun, MapIconType.QuestTarget),
            Mark(TargetMarkType.EnemyTarget, "down", Colours.Coral),
            Mark(TargetMarkType.TeammateTarget, "heart", Colours.Sky),
            Mark(TargetMarkType.Aerostat, "car", Colours.Sun, MapIconType.QuestSpawnedPlayerCar),
            // The mark is only shown nearby, because the player may not need the vehicle yet. It is always on the map.
            Mark(TargetMarkType.DeliveredVehicle, "car", Colours.Sun, seenWithin: 250),
            Mark(TargetMarkType.DistantVehicle, "car", Colours.Sun),
            Mark(TargetMarkType.SpyVehicleTarget, "eye", Colours.Coral, MapIconType.QuestSpawnedEnemyCar),
        ],
    };

    private static TargetMarkInfo Mark(string name, string icon, Colour colour, MapIconType onMap = MapIconType.None, int seenWithin = 0) => new()
    {
        TargetMarkName = name,
        mapIconType = onMap,
        targetMarkObjectPrefab = new($"Mark {name}", o =>
        {
            o.Add(new Element());
            var sign = Column(2, Fit.Middle,
                Pointing(Layers(Icon(icon, 38, Colours.Ink), Icon(icon, 32, colour).Out(out Pictogram image)).Out(out var picture), colour, out var arrows),
                Text("", Letters.Key, Colours.Cream).Out(out Text distance).Pad(8, 1).On(Colours.Plate, Space.SmallCorner)).With(new BesidePanels());
            if (icon == "down") arrows.here = picture;
            o.Need<Element>().Free().With(new Stack()).Add(sign);
            o.Add(seenWithin == 0 ? new TargetMarkObject { DistanceText = distance, arrows = arrows }
                : new TargetMarkAdvancedObject { DistanceText = distance, arrows = arrows, markImage = image, sign = sign, maximumDistance = seenWithin });
        }),
    };
}
