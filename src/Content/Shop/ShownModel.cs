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

    /// <summary>A vehicle that opens its doors to whoever looks at it. What is too large for the room is shown smaller.</summary>
    public static Template Parked(Model model) => new($"Parked {model.Name}", o =>
    {
        var scale = MathF.Min(1, LongestInRoom / MathF.Max(model.Size.X, model.Size.Z));
        var view = o.Add("Model").Scaled(scale).Add(new MeshView { Shape = model.Shape, FullReach = 60 });
        o.Add(new ShownSize { Low = model.Low * scale, High = model.High * scale });
        o.Add(new Inviting { View = view });
    });

    /// <summary>What lies in the streets is larger than it is in the hand, to be seen from afar.</summary>
    private const float LongestInRoom = 5, Smaller = 0.6f;

    /// <summary>Metres beside it for somebody who stands there as well.</summary>
    private static readonly Vector3 aside = new(0.62f, 0, 0.12f);

    private static void Build(SceneObject o, Model model)
    {
        o.Add("Model").At(aside).Scaled(Smaller).Add(new MeshView { Shape = model.Shape });
        o.Add(new ShownSize { Low = model.Low * Smaller + aside, High = model.High * Smaller + aside });
    }

    /// <summary>On a shelf, where everything is small, the doors stay closed.</summary>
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
