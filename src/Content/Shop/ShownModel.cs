namespace Ostrel.Zelkor.Content;

/// <summary>Things that are only looked at: on a shelf, on a step, in a prize.</summary>
internal static class ShownModel
{
    private static readonly Dictionary<string, Template> templates = [];

    /// <returns>None for no name.</returns>
    public static Template? Of(string name)
    {
        if (name == "") return null;
        lock (templates)
        {
            if (!templates.TryGetValue(name, out var template)) templates[name] = template = new($"Shown {name}", o => Build(o, Models.Find(name)));
            return template;
        }
    }

    public static Template Of(Model model) => new($"Shown {model.Name}", o => Build(o, model));

    private static void Build(SceneObject o, Model model)
    {
        // Whoever stands there as well has room beside it.
        var aside = new Vector3(MathF.Max(0.62f, model.High.X + 0.45f), 0, 0.12f);
        o.Add("Model").At(aside).Add(new MeshView { Shape = model.Shape });
        o.Add(new ShownSize { Low = model.Low + aside, High = model.High + aside });
    }
}
