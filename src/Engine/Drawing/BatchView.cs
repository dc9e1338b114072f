namespace Ostrel.Engine;

/// <summary>
/// Draws things that stand still as one mesh: <c>root.Add(new BatchView(views))</c>. <see cref="LookOf"/>
/// must be the same for all of them. A thing is not drawn while its object is inactive.
/// </summary>
public sealed class BatchView(IReadOnlyList<MeshView> views) : Behaviour
{
    private readonly List<MeshView> shown = [];
    private MeshView? view;
    private Shape whole = null!;
    private bool isChanged = true;

    /// <summary>Views with the same result can be drawn as one mesh. Views with moving parts or glass have none.</summary>
    public static object? LookOf(MeshView view) =>
        view.Shape is { Glass: null, Parts.Count: 1 } shape && !shape.Material.Stands ? (shape.Material, view.Values) : null;

    protected internal override void OnCreate()
    {
        whole = Combine(views);
        foreach (var member in views)
        {
            member.IsEnabled = false;
            member.Object.Add(new Member(this));
        }
    }

    protected internal override void OnLateFrame()
    {
        if (!isChanged) return;
        isChanged = false;
        shown.Clear();
        foreach (var member in views)
            if (member.IsAlive && member.Object.IsActiveInHierarchy) shown.Add(member);
        view ??= Object.Add(new MeshView { Shape = whole, ThrowsShadow = views[0].ThrowsShadow });
        view.IsEnabled = shown.Count > 0;
        var before = view.Shape;
        if (shown.Count == views.Count || shown.Count == 0) view.Become(whole);
        else view.Become(Combine(shown));
        if (before != whole) World.Part<DrawingPart>().Renderer?.Release(before);
    }

    protected internal override void OnDestroy()
    {
        if (World.Part<DrawingPart>().Renderer is not { } renderer) return;
        if (view is not null) renderer.Release(view.Shape);
        renderer.Release(whole);
    }

    private Shape Combine(IReadOnlyList<MeshView> members)
    {
        var mesh = new Mesh();
        foreach (var member in members)
        {
            var place = member.Transform;
            mesh.Add(member.Shape.Mesh, vertex =>
            {
                var normal = Transform.DirectionToLocal(place.DirectionToWorld(Vertex.Unpack(vertex.Normal)));
                return vertex with
                {
                    Position = Transform.ToLocal(place.ToWorld(vertex.Position)),
                    Normal = Vertex.Pack(Vector3.Normalize(normal)) | vertex.Normal & 0xFF000000,
                };
            });
        }
        return new Shape(mesh, members[0].Shape.Material) { Values = First(members[0].Values, members[0].Shape.Material) };
    }

    private static float[] First((float A, float B, float C, float D, float E, float F) values, Material material) =>
        new[] { values.A, values.B, values.C, values.D, values.E, values.F }[..material.Values.Length];

    private sealed class Member(BatchView batch) : Behaviour
    {
        protected internal override void OnEnable() => batch.isChanged = true;
        protected internal override void OnDisable() => batch.isChanged = true;
    }
}
