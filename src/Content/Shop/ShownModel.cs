namespace Ostrel.Zelkor.Content;

/// <summary>Models that are only looked at: on a shelf, on a step, or as a prize.</summary>
internal static class ShownModel
{
    private static readonly Dictionary<string, Template> templates = [];

    /// <returns>The model of a thing, or null if the name is empty.</returns>
    public static Template? Of(string name)
    {
        if (name == "") return null;
        lock (templates)
        {
            if (templates.TryGetValue(name, out var known)) return known;
            return templates[name] = new($"Shown {name}", o => Build(o, Models.Find(name), Smaller, aside));
        }
    }

    /// <summary>A vehicle that opens its doors. If it is too large for the room, it is shown smaller.</summary>
    public static Template Parked(Model model) => new($"Parked {model.Name}", o =>
    {
        var scale = MathF.Min(1, LongestInRoom / MathF.Max(model.Size.X, model.Size.Z));
        var view = o.Add("Model").Scaled(scale).Add(new MeshView { Shape = model.Shape, FullReach = 60 });
        o.Add(new ShownSize { Low = model.Low * scale, High = model.High * scale });
        o.Add(new Inviting { View = view });
    });

    /// <summary>A thing that hangs in the air where otherwise the player stands.</summary>
    public static Template Afloat(Model model)
    {
        var scale = WidthInAir / MathF.Max(model.Size.X, MathF.Max(model.Size.Y, model.Size.Z));
        return new($"Afloat {model.Name}", o => Build(o, model, scale, inAir - (model.Low + model.High) / 2 * scale));
    }

    private const float
        WidthInAir = 0.9f, // the largest measure in metres of a thing that hangs in the air
        LongestInRoom = 5, // the length in metres of the longest vehicle that is shown in its full size
        Smaller = 0.6f; // the scale of things that are larger in the streets, where they have to be seen from afar

    /// <summary>Metres from the player to a person who stands beside him.</summary>
    private static readonly Vector3 aside = new(0.62f, 0, 0.12f);

    /// <summary>The middle of a thing that hangs in the air.</summary>
    private static readonly Vector3 inAir = new(0, 1, 0);

    private static void Build(SceneObject o, Model model, float scale, Vector3 at)
    {
        o.Add("Model").At(at).Scaled(scale).Add(new MeshView { Shape = model.Shape });
        o.Add(new ShownSize { Low = model.Low * scale + at, High = model.High * scale + at });
    }

    /// <summary>Opens the doors after a moment. In the small pictures on the shelves they stay closed.</summary>
    private sealed class Inviting : Behaviour
    {
        private const float Delay = 0.5f, Seconds = 0.9f;

        internal required MeshView View;

        private float time;

        protected override void OnEnable()
        {
            time = 0;
            View.Open("door", 0);
        }

        protected override void OnFrame()
        {
            if (time >= Delay + Seconds || Transform.LocalScale.X < 0.99f) return;
            time += Time.UnscaledDelta;
            View.Open("door", Maths.SmoothStep(0, 1, (time - Delay) / Seconds));
        }
    }
}
