/*
 * Holds the mesh of a balloon and the template that builds a whole one around it. The template
 * creates the skin, shreds, sound and rope and hands them to a Ballon through its fields.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Party balloons that lift cars, together with the people in them.</summary>
internal static class Balloons
{
    private static readonly Model balloon = Model.Make("balloon", s =>
    {
        s.Paints(0xFF5A6E);
        // The profile starts at the knot, at y = -0.98, and is widest at 0.95, which is y = -0.03.
        // So the belly lies around the origin, where the collider with its radius of 0.75 expects
        // it.
        s.Lathe(V(0, -0.98f, 0), Vector3.UnitY, 14, _ => Paint,
            (0, 0.10f), (0.07f, 0.035f), (0.12f, 0.12f), (0.30f, 0.36f), (0.58f, 0.62f), (0.95f, 0.76f),
            (1.28f, 0.74f), (1.56f, 0.56f), (1.74f, 0.30f), (1.80f, 0.01f));
        // reflections of the sun
        s.At(Matrix4x4.CreateRotationX(-0.5f) * Matrix4x4.CreateRotationY(0.7f), () =>
            s.Lathe(V(0, 0.08f, 0.70f), Vector3.UnitZ, 7, White, (0, 0.13f), (0.06f, 0.09f), (0.075f, 0.01f)));
    });

    public static readonly Template Balloon = new("Balloon", o =>
    {
        o.Layer = GameLayers.Balloons;
        o.Add(new SphereCollider { Radius = 0.75f });
        o.Add(new Hittable());
        o.Add(new Ballon
        {
            skin = o.Add("Skin").Add(new MeshView { Shape = balloon.Shape }),
            shreds = o.Add("Shreds").Add(Effects.Leaves(26, 0xFFC020)),
            bang = o.Add(new SoundSource { Clip = Audio.Effect("balloon.burst"), Style = SoundSources.OfHits }),
            ropeRenderer = o.Add("Rope").Add(Line()),
            colours = [0xFF5A6E, 0xFFC23A, 0x2FB8AC, 0x4B9BF0, 0xB37BF0, 0xFF8A3A],
        });
    });

    /// <summary>
    /// Each call makes a new view, so a caller can change its rope without changing others.
    /// </summary>
    public static LineView Line() => new() { StartWidth = 0.03f, EndWidth = 0.03f, StartColour = new Colour(0xF4EDE1), EndColour = new Colour(0xF4EDE1) };
}
