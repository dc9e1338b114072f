using System.Runtime.CompilerServices;

namespace Ostrel.Engine;

/// <summary>Makes things that disappear in view fade out, with the look that they had last.</summary>
internal sealed class Afterimages
{
    /// <summary>The greatest number of things that fade out at the same time. At the end of a scene thousands may disappear.</summary>
    private const int Most = 12;

    private readonly List<Afterimage> images = [];

    public void Add(ObjectView view, Vector3 eye)
    {
        var free = images.Find(image => image.IsOver);
        if (free is null && images.Count < Most) images.Add(free = new Afterimage());
        free?.Take(view, eye);
    }

    public void Show(Stage stage, LayerMask layers)
    {
        foreach (var image in images)
            if (!image.IsOver && layers.Has(image.Layer)) image.Show(stage);
    }

    /// <summary>Records how a view is drawn for the last time.</summary>
    private sealed class Afterimage() : Stage(null!, null!, null!)
    {
        private readonly List<(Shape Shape, Jointed Copy)> copies = [];
        private float from, until;

        public Layer Layer { get; private set; }
        public bool IsOver => Time.Now >= until;

        public void Take(ObjectView view, Vector3 eye)
        {
            Begin(eye, default, default, null);
            copies.Clear();
            (Layer, from, until) = (view.Object.Layer, Time.Now, Time.Now + view.FadeTime);
            view.Show(this, Seen.ByCamera, Vector3.Distance(view.Transform.Position, eye));
        }

        public void Show(Stage stage)
        {
            var left = (until - Time.Now) / (until - from);
            Rows.CopyTo(stage.Write(Rows.Length, out var first));
            foreach (var (shape, copy) in copies)
            {
                var row = MathF.Floor(copy.FirstRow);
                var opacity = 1 - (copy.FirstRow - row) / ObjectView.Faded(0);
                stage.Add(shape, Seen.ByCamera, copy with { FirstRow = first + row + ObjectView.Faded(opacity * left) });
            }
        }

        public override void Add(Shape shape, Seen seen, in Instance copy)
        {
            if (!shape.Material.Stands) copies.Add((shape, Unsafe.BitCast<Instance, Jointed>(copy)));
        }

        public override void Spot(Vector3 place, float yaw, float wide, float deep, float opacity) { }
    }
}
