using Clipper2Lib;

namespace Ostrel.Zelkor.Content;

/// <summary>The water around and in the city, as boxes that leave out the inland, where tunnels run below the level of the sea.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Sea : IShare
{
    private const float Cell = 30, Reach = 1710;

    public void AddTo(Scene scene)
    {
        var town = TownGrowth.Town;
        var inland = Shapes.Minus(town.Streets.Land, town.Lakes);
        var line = (int)(Reach * 2 / Cell);
        scene.Add("Sea", o =>
        {
            var water = new List<WaterBounds>();
            for (var row = 0; row < line; row++)
                for (var from = 0; from < line; from++)
                {
                    var to = from;
                    while (to < line && IsWet(to, row)) to++;
                    if (to == from) continue;
                    var (low, high) = (new Vector3(Place(from), Town.SeaFloor - 1, Place(row)), new Vector3(Place(to), town.WaterLevel, Place(row + 1)));
                    // A row as wide as the one before it makes that one deeper.
                    if (water.Find(one => one.Value.Min.X == low.X && one.Value.Max.X == high.X && one.Value.Max.Z == low.Z) is { } before) low.Z = before.Value.Min.Z;
                    else water.Add(before = o.Add(new SimpleWaterBounds()));
                    (before.Size, before.Center) = (high - low, (low + high) / 2);
                    from = to;
                }
            o.Add(new WaterHelper { bounds = [.. water] });
        });

        bool IsWet(int column, int row)
        {
            for (var x = 0; x <= 4; x++)
                for (var z = 0; z <= 4; z++)
                    if (!Shapes.Contains(inland, Compass.Turn(new Vector2(Place(column + x / 4f), Place(row + z / 4f))))) return true;
            return false;
        }
    }

    private static float Place(float cell) => cell * Cell - Reach;
}
