using Silk.NET.OpenGL;

namespace Ostrel.Engine;

/// <summary>What to draw into a layer of the shadow maps.</summary>
/// <param name="Focus">Things have few details far from there.</param>
/// <param name="Least">Whatever is smaller leaves no trace on this map; 0 for the nearest, which also shows what moves.</param>
/// <param name="Number">Which share of everything it is, of how many.</param>
internal readonly record struct ShadowShare(uint Target, Matrix4x4 Map, Vector3 Focus, float Least = 0, int Number = 0, int Of = 1);

/// <summary>
/// Three maps of what the sun sees: the nearest is drawn in every frame. Only fixed things are in the wider ones, so they
/// last until the sun or the view has moved on. The farthest, which shows half the city, is then drawn beside the old one, a
/// share in each frame, and takes its place when it is complete.
/// </summary>
internal sealed unsafe class ShadowMaps(GL gl, Action<ShadowShare> draw)
{
    public const float Near = 36;
    private const float Wide = 110, Far = 340;
    private const int Layers = 4, Shares = 8;

    /// <summary>The sun creeps on, and shadows follow in small steps, or all of them would have to be drawn anew in every frame. After a leap they follow at once.</summary>
    private const float Step = 0.003f, Leap = 0.03f;

    private readonly uint[] targets = new uint[Layers];
    private Matrix4x4 wide, far, nextFar;
    private Vector3 sun, farCentre, nextCentre, nextSun, nextFocus;
    private int farLayer = 2, drawn;
    private uint texture;
    private int texels;

    public uint NearTarget => targets[0];

    /// <summary>From the nearest map to the next one: an offset, a factor and the layer of the farthest, then the same to that one.</summary>
    public (Vector4 Wide, Vector4 Far) FromNearest(in Matrix4x4 near) =>
        (FromNearest(near, wide, Near / Wide) with { W = farLayer }, FromNearest(near, far, Near / Far));

    /// <summary>Where the light comes from in the view that was looked at last.</summary>
    public Vector3 Sun { get; private set; }

    /// <summary>The farthest map is about to be replaced.</summary>
    public bool IsBehind => drawn > 0;

    /// <summary>Makes all of them anew at the next look.</summary>
    public void Forget() => (wide, far, drawn) = (default, default, 0);

    public void Bind(int side)
    {
        if (texels != side) Create(side);
        gl.ActiveTexture(TextureUnit.Texture0 + TextureUnits.Shadow);
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
    }

    /// <summary>A square of the nearest map, seen from the sun.</summary>
    public Matrix4x4 NearAt(Vector3 focus, Vector3 ahead) => Camera.FromSun(Sun, focus + ahead * Near * 0.6f, Near, 2 * Near / texels);

    /// <summary>For views that show nothing of the city.</summary>
    public void Follow(Vector3 toSun)
    {
        if (HasMoved(toSun, Sun)) Sun = toSun;
    }

    /// <summary>Brings the wide maps up to the sun and the view.</summary>
    public void Follow(Vector3 toSun, Vector3 focus, Vector3 ahead)
    {
        var centre = focus + ahead * Far * 0.5f;
        if (far == default || Vector3.DistanceSquared(toSun, sun) > Leap * Leap || Vector3.DistanceSquared(centre, farCentre) > Far * Far / 4)
        {
            if (HasMoved(toSun, sun)) sun = toSun;
            (far, farCentre, drawn) = (FarAt(sun, centre), centre, 0);
            draw(new(targets[farLayer], far, focus, LeastOn(Far)));
        }
        else if (drawn == Shares) (sun, far, farCentre, farLayer, drawn) = (nextSun, nextFar, nextCentre, Layers + 1 - farLayer, 0);
        else if (drawn > 0 || HasMoved(toSun, sun) || FarAt(sun, centre) != far)
        {
            if (drawn == 0)
            {
                (nextSun, nextCentre, nextFocus) = (HasMoved(toSun, sun) ? toSun : sun, centre, focus);
                nextFar = FarAt(nextSun, centre);
            }
            draw(new(targets[Layers + 1 - farLayer], nextFar, nextFocus, LeastOn(Far), drawn++, Shares));
        }
        Sun = sun;
        var now = Camera.FromSun(sun, focus + ahead * Wide * 0.5f, Wide, 128 * Wide / texels);
        if (now != wide) draw(new(targets[1], wide = now, focus, LeastOn(Wide)));
    }

    private static bool HasMoved(Vector3 toSun, Vector3 from) => Vector3.DistanceSquared(toSun, from) > Step * Step;

    private Matrix4x4 FarAt(Vector3 sun, Vector3 centre) => Camera.FromSun(sun, centre, Far, 64 * Far / texels);

    private float LeastOn(float half) => 4 * half / texels;

    private static Vector4 FromNearest(in Matrix4x4 near, in Matrix4x4 map, float factor)
    {
        var corner = new Vector2(map.M41, map.M42) - new Vector2(near.M41, near.M42) * factor;
        return new(0.5f * (corner + new Vector2(1 - factor)), factor, 0);
    }

    private void Create(int side)
    {
        if (texels > 0)
        {
            gl.DeleteFramebuffers(targets);
            gl.DeleteTexture(texture);
        }
        Forget();
        texels = side;
        const TextureTarget array = TextureTarget.Texture2DArray;
        texture = TextureUnits.CreateSmooth(gl, TextureUnits.Shadow, array); // smooth and comparing: each read blends four tests
        gl.TexImage3D(array, 0, InternalFormat.DepthComponent24, (uint)side, (uint)side, Layers, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(array, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        for (var layer = 0; layer < Layers; layer++)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, targets[layer] = gl.GenFramebuffer());
            gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
    }
}
