namespace Ostrel.Zelkor.Content;

/// <summary>The water around and in the city, as boxes. There are none on land, because tunnels there run below sea level.</summary>
[Share(SceneNames.PortMarisol)]
internal sealed class Sea : IPreparedShare
{
    private const float Cell = 30, Reach = 1710;

    private readonly List<(Vector3 Low, Vector3 High)> boxes = [];

    public void Prepare()
    {
        var town = TownGrowth.Town;
        var inland = Shapes.Minus(town.Streets.Land, town.Lakes);
        var line = (int)(Reach * 2 / Cell);
        for (var row = 0; row < line; row++)
            for (var from = 0; from < line; from++)
            {
                var to = from;
                while (to < line && IsWet(to, row)) to++;
                if (to == from) continue;
                var (low, high) = (new Vector3(Place(from), Town.SeaFloor - 1, Place(row)), new Vector3(Place(to), town.WaterLevel, Place(row + 1)));
                // If a box of the previous row covers the same columns, it is extended over this row.
                var before = boxes.FindIndex(one => one.Low.X == low.X && one.High.X == high.X && one.High.Z == low.Z);
                if (before < 0) boxes.Add((low, high));
                else boxes[before] = (boxes[before].Low, high);
                from = to;
            }

        bool IsWet(int column, int row)
        {
            for (var x = 0; x <= 4; x++)
                for (var z = 0; z <= 4; z++)
                    if (!Shapes.Contains(inland, Compass.Turn(new Vector2(Place(column + x / 4f), Place(row + z / 4f))))) return true;
            return false;
        }
    }

    public void AddTo(Scene scene) => scene.Add("Sea", o => o.Add(new WaterHelper
    {
        bounds = [.. boxes.Select(box => o.Add(new SimpleWaterBounds { Size = box.High - box.Low, Center = (box.Low + box.High) / 2 }))],
    }));

    private static float Place(float cell) => cell * Cell - Reach;
}
