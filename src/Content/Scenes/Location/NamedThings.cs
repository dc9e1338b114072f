/*
 * Builds rows of props and camera bounds from the town plan, and turns names into the numbers that
 * identify objects. Build gives a row the number from NumberOf, and the lighthouse beam uses the
 * same method, so a caller that knows the name can work out the number without a lookup.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Adds things with a name in the plan, which quests can hide or show, and places that the camera does not enter.</summary>
internal static class NamedThings
{
    private static readonly Dictionary<string, (Func<Model> Look, Vector3 Size)> looks = new()
    {
        ["barrier"] = (static () => Props.Barrier, new(1.7f, 1, 0.4f)),
        ["fence"] = (static () => Props.WireFence, new(2.5f, 2, 0.1f)),
        ["crate"] = (static () => Props.Crate, new(0.98f)),
    };

    public static IEnumerable<string> Looks => looks.Keys;

    /// <summary>The number by which quests find a thing: <c>Hide(NamedThings.NumberOf("Harbour gate"))</c>.</summary>
    public static int NumberOf(string name)
    {
        var hash = 2166136261u;
        // This is the FNV-1a hash over the characters of the name. It relies on the product
        // wrapping at 32 bits, and gives the same number in each run, which string.GetHashCode
        // does not.
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        // The mask clears the sign bit, so the number is never negative.
        return (int)(hash & int.MaxValue);
    }

    [Share(SceneNames.PortMarisol)]
    private sealed class Share : IShare
    {
        public void AddTo(Scene scene)
        {
            foreach (var thing in TownGrowth.Town.Plan.All("thing")) scene.Add(thing.Name, o => Build(o, thing));
            foreach (var place in TownGrowth.Town.Plan.All("nocamera"))
                scene.Add(place.Name, o => o.At(place.At.X, place.Number("height") / 2, -place.At.Y).Turned(0, place.Number("turn", 0), 0).Add(new CameraBounds
                {
                    size = new(place.Pair("size").X, place.Number("height"), place.Pair("size").Y),
                }));
        }

        /// <summary>A row of equal things.</summary>
        private static void Build(SceneObject o, PlanItem thing)
        {
            // A look that is not a key of the table throws here.
            var (look, size) = looks[thing.Text("look")];
            o.Layer = GameLayers.Props;
            o.At(thing.At.X, TownGrowth.Ground.HeightAt(thing.At.X, -thing.At.Y) ?? throw thing.Wrong("stands on no ground"), -thing.At.Y)
                .Turned(0, thing.Number("turn", 0), 0);
            o.Add(new SpatialObject { gameObjectId = NumberOf(thing.Name) });
            var count = (int)thing.Number("count", 1);
            // The row is centred on the object with gaps of 0.1. Three crates of 0.98 stand at
            // -1.08, 0 and 1.08.
            for (var i = 0; i < count; i++)
                o.Add("Piece").At((i - (count - 1) / 2f) * (size.X + 0.1f), 0, 0)
                    .Add(new BoxCollider { Size = size, Center = new(0, size.Y / 2, 0) }).Object.Draw(look());
            o.IsActive = thing.Text("shown", "yes") == "yes";
        }
    }
}
