using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Mission;

/// <summary>A strip of rubber on the road: pairs of points across the track, the newest of which follow the wheel.</summary>
internal sealed class TireMark
{
    /// <summary>The index of the left point of the last pair in a mark.</summary>
    public const int LastEdge = 100;

    private const float TireFadeTimeStatic = 10;

    private readonly Mesh mesh = new();
    private readonly MeshView view;
    private float fadeTime, alpha;

    public TireMark(Scene scene, Material material)
    {
        view = scene.Add("Tyre mark").Add(new MeshView { Shape = new Shape(mesh, material), ThrowsShadow = false });
    }

    public bool IsHidden => alpha <= 0;

    /// <summary>Begins a new mark. Its points are counted from this place.</summary>
    public void Begin(Vector3 at)
    {
        mesh.Vertices.Clear();
        mesh.Indices.Clear();
        (fadeTime, alpha) = (-1, 1);
        view.Transform.Position = at;
        view["Opacity"] = 1;
        Show(true);
    }

    public void Show(bool value) => view.Object.IsActive = value;

    /// <summary>Ends the mark, which stays for a while.</summary>
    public void End() => fadeTime = TireFadeTimeStatic;

    /// <summary>Adds the two points of an edge, or moves the newest ones.</summary>
    public void Put(int edge, Vector3 left, Vector3 right, Vector3 normal, uint colour, float opacity)
    {
        var packed = Vertex.Pack(normal);
        var tinted = Mesh.Rgb(colour, (byte)(opacity * 255));
        var origin = view.Transform.Position;
        if (mesh.Vertices.Count <= edge)
        {
            mesh.Vertices.Add(default);
            mesh.Vertices.Add(default);
            var last = (uint)edge;
            if (last >= 2) mesh.Indices.AddRange([last - 2, last + 1, last - 1, last - 2, last, last + 1]);
        }
        mesh.Vertices[edge] = new(left - origin, packed, tinted, 0);
        mesh.Vertices[edge + 1] = new(right - origin, packed, tinted, 0);
        view.Redraw();
    }

    public void Fade(float delta)
    {
        if (fadeTime < 0) return;
        if (fadeTime > 0)
        {
            fadeTime = MathF.Max(0, fadeTime - delta);
            return;
        }
        alpha -= delta;
        foreach (ref var vertex in CollectionsMarshal.AsSpan(mesh.Vertices))
            vertex = vertex with { Colour = vertex.Colour & 0xFFFFFF | (uint)MathF.Max(0, (vertex.Colour >> 24) - delta * 255) << 24 };
        view.Redraw();
    }
}

/// <summary>Draws the marks of one wheel, edge after edge, while it slides.</summary>
internal sealed class TireMarkCreator(Wheel wheelInstance, TireEffectsController owner)
{
    private const float TireMarkGapStatic = 0.1f, TireMarkHeightStatic = 0.02f, SlipThreshold = 0.1f;

    private TireMark? curMark;
    private Vector3 leftPoint, rightPoint, normal;
    private (Vector3 Left, Vector3 Right)? previous;
    private float gapDelay, opacity;
    private uint colour;
    private int curEdge;

    private float Slip => VehicleParent.Magnitude(wheelInstance.sidewaysSlip, wheelInstance.forwardSlip);

    public void Update(float delta)
    {
        if (wheelInstance.grounded && Slip > SlipThreshold)
        {
            FindEdge();
            if (curMark is null) Start();
        }
        else if (curMark is not null)
        {
            End();
            return;
        }
        if (curMark is null) return;
        if (curEdge < TireMark.LastEdge) Grow(delta);
        else End();
    }

    /// <summary>Stops watching the wheel. Its mark fades as all others do.</summary>
    public void HandOver()
    {
        if (curMark is not null) End();
    }

    private void FindEdge()
    {
        var wheel = wheelInstance;
        normal = wheel.contact.normal;
        // The wheel's x axis points the way that it rolls.
        var across = Maths.Normalise(Vector3.Cross(normal, wheel.Transform.Right)) * wheel.tireWidth * wheel.suspensionParent.flippedSideFactor;
        var middle = wheel.contactPoint + normal * TireMarkHeightStatic;
        (leftPoint, rightPoint) = (middle - across, middle + across);
    }

    private void Start()
    {
        curMark = owner.TakeMark();
        colour = owner.MarkColourUnder(wheelInstance);
        curMark.Begin(leftPoint);
        // If the last mark ended on the ground, the new one begins there, so that long marks have no gaps.
        var (left, right) = previous ?? (leftPoint, rightPoint);
        curMark.Put(0, left, right, normal, colour, 0);
        (curEdge, gapDelay, opacity) = (2, TireMarkGapStatic, 0);
    }

    private void Grow(float delta)
    {
        curMark!.Put(curEdge, leftPoint, rightPoint, normal, colour, opacity);
        gapDelay = MathF.Max(0, gapDelay - delta);
        if (gapDelay > 0) return;
        gapDelay = TireMarkGapStatic;
        // The mark fades in, and fades out at its full length.
        var strength = (Maths.Clamp(Slip, 0, 3) + 5) / 10;
        opacity = curEdge is < 6 or > 97 ? 0 : World.Current.Random.Range(0.9f * strength, strength);
        curMark.Put(curEdge, leftPoint, rightPoint, normal, colour, opacity);
        curEdge += 2;
    }

    private void End()
    {
        previous = wheelInstance.grounded ? (leftPoint, rightPoint) : null;
        curMark!.End();
        curMark = null;
    }
}
