using Silk.NET.OpenGL;

namespace Ostrel.Engine;

/// <summary>A part of the shadow maps that has to be drawn.</summary>
/// <param name="Focus">The point around which things are drawn with the most details.</param>
/// <param name="Least">The size of the smallest thing that is drawn into this map. It is 0 for the nearest map, which also contains moving things.</param>
/// <param name="Number">Wide maps are drawn in several shares, one in each frame. This is the number of the share.</param>
internal readonly record struct ShadowShare(uint Target, Matrix4x4 Map, Vector3 Focus, float Least = 0, int Number = 0, int Of = 1);

/// <summary>
/// Three shadow maps: a near one, which is drawn in every frame, and two wider ones, which only contain
/// things that stand still. When the sun or the camera has moved, the wider ones are drawn anew, a share
/// in each frame. A new map replaces the old one when it is complete.
/// </summary>
internal sealed unsafe class ShadowMaps(GL gl, Action<ShadowShare> draw)
{
    public const float Near = 36;
    private const int Layers = 5;

    /// <summary>Angles in radians by which the sun has moved.</summary>
    private const float
        Step = 0.003f, // the wider maps are drawn anew after this
        Leap = 0.03f; // all maps are drawn at once after this, for example when the hour is set

    private readonly uint[] targets = new uint[Layers];
    private readonly WideMap wide = new(110, 128, 3, 1), far = new(340, 64, 8, 3);
    private WideMap? inWork;
    private Vector3 sun, nextSun;
    private bool isSunNew, wasWide;
    private uint texture;
    private int texels;

    /// <summary>One of the wider maps.</summary>
    /// <param name="half">Half its width, in metres.</param>
    /// <param name="step">The map only moves by multiples of this many texels.</param>
    /// <param name="first">The number of the first of its two layers.</param>
    private sealed class WideMap(float half, float step, int shares, int first)
    {
        private Vector3 centre, nextCentre, nextFocus;
        private Matrix4x4 next;
        private int drawn, spare = first + 1;

        public float Half => half;
        public int Layer { get; private set; } = first;
        public Matrix4x4 Shown { get; private set; }
        public bool IsComplete => drawn == shares;

        public void Forget() => Shown = default;

        public Vector3 CentreOf(Vector3 focus, Vector3 ahead) => focus + ahead * half * 0.5f;

        /// <summary>Whether the camera is so far from the middle that a new map is needed at once.</summary>
        public bool IsLost(Vector3 middle) => Shown == default || Vector3.DistanceSquared(middle, centre) > half * half / 4;

        public bool IsOld(Vector3 sun, Vector3 middle, int texels) => At(sun, middle, texels) != Shown;

        public ShadowShare Whole(Vector3 sun, Vector3 middle, Vector3 focus, int texels, uint[] targets)
        {
            (Shown, centre) = (At(sun, middle, texels), middle);
            return new(targets[Layer], Shown, focus, 4 * half / texels);
        }

        public void Begin(Vector3 sun, Vector3 middle, Vector3 focus, int texels) =>
            (next, nextCentre, nextFocus, drawn) = (At(sun, middle, texels), middle, focus, 0);

        public ShadowShare Share(int texels, uint[] targets) => new(targets[spare], next, nextFocus, 4 * half / texels, drawn++, shares);

        public void Switch() => (Shown, centre, Layer, spare) = (next, nextCentre, spare, Layer);

        private Matrix4x4 At(Vector3 sun, Vector3 middle, int texels) => Camera.FromSun(sun, middle, half, step * half / texels);
    }

    public uint NearTarget => targets[0];

    /// <summary>How a point on the nearest map is converted to the two wider ones, by an offset and a factor, and the layers of both.</summary>
    public (Vector4 Wide, Vector4 Far, Vector4 Layers) FromNearest(in Matrix4x4 near) =>
        (FromNearest(near, wide.Shown, Near / wide.Half), FromNearest(near, far.Shown, Near / far.Half), new(wide.Layer, far.Layer, 0, 0));

    /// <summary>The direction to the sun for which the shadows were drawn last.</summary>
    public Vector3 Sun { get; private set; }

    /// <summary>Whether a new wider map is being drawn.</summary>
    public bool IsBehind { get; private set; }

    /// <summary>Draws all maps anew for the next picture.</summary>
    public void Forget()
    {
        wide.Forget();
        far.Forget();
    }

    public void Bind(int side)
    {
        if (texels != side) Create(side);
        gl.ActiveTexture(TextureUnit.Texture0 + TextureUnits.Shadow);
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
    }

    /// <summary>The view of the sun for the nearest map.</summary>
    public Matrix4x4 NearAt(Vector3 focus, Vector3 ahead) => Camera.FromSun(Sun, focus + ahead * Near * 0.6f, Near, 2 * Near / texels);

    /// <summary>Only remembers the direction to the sun, for pictures without the scenery.</summary>
    public void Follow(Vector3 toSun)
    {
        if (HasMoved(toSun, Sun)) Sun = toSun;
    }

    /// <summary>Updates the wider maps for the sun and the camera.</summary>
    public void Follow(Vector3 toSun, Vector3 focus, Vector3 ahead)
    {
        var (middle, farMiddle) = (wide.CentreOf(focus, ahead), far.CentreOf(focus, ahead));
        if (far.IsLost(farMiddle) || Vector3.DistanceSquared(toSun, sun) > Leap * Leap)
        {
            if (HasMoved(toSun, sun)) sun = toSun;
            inWork = null;
            draw(far.Whole(sun, farMiddle, focus, texels, targets));
            if (wide.IsOld(sun, middle, texels)) draw(wide.Whole(sun, middle, focus, texels, targets));
        }
        else if (wide.IsLost(middle))
        {
            if (inWork == wide) inWork = null;
            draw(wide.Whole(sun, middle, focus, texels, targets));
        }
        else Work();
        Sun = sun;
        IsBehind = inWork is not null || wide.IsOld(sun, middle, texels) || far.IsOld(sun, farMiddle, texels);

        void Work()
        {
            if (inWork is null)
            {
                (isSunNew, nextSun) = HasMoved(toSun, sun) ? (true, toSun) : (false, sun);
                var (isOld, isFarOld) = (wide.IsOld(sun, middle, texels), far.IsOld(sun, farMiddle, texels));
                // The two maps take turns. Otherwise, only one of them would be updated while the camera keeps moving.
                if (isSunNew || isFarOld && (wasWide || !isOld)) (inWork = far).Begin(nextSun, farMiddle, focus, texels);
                else if (isOld) (inWork = wide).Begin(nextSun, middle, focus, texels);
                else return;
                wasWide = inWork == wide;
            }
            draw(inWork.Share(texels, targets));
            if (!inWork.IsComplete) return;
            if (isSunNew && inWork == far)
            {
                (inWork = wide).Begin(nextSun, middle, focus, texels);
                return;
            }
            if (isSunNew) far.Switch();
            inWork.Switch();
            (sun, inWork) = (nextSun, null);
        }
    }

    private static bool HasMoved(Vector3 toSun, Vector3 from) => Vector3.DistanceSquared(toSun, from) > Step * Step;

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
        texture = TextureUnits.CreateSmooth(gl, TextureUnits.Shadow, array); // with smooth comparison, each reading mixes the results of four texels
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
