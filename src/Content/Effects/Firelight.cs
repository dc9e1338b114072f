/*
 * Keeps a light above a burning emitter: it is made once in the fire's own colour, then follows
 * the number of live flames in each late frame.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The light of something that burns. The more flames there are, the brighter it is.</summary>
internal sealed class Firelight : Behaviour
{
    private const float Brightness = 0.05f, Least = 0.6f, Brightest = 2.5f;

    private LightView light = null!;

    internal required ParticleView Fire;

    protected override void OnCreate()
    {
        var colour = Fire.Fading?[0.4f] ?? Vector4.One;
        light = Object.Add(new LightView { Colour = new(colour.X, colour.Y, colour.Z), Range = 4 + Fire.Size.Y * 5, Flicker = 0.3f, Brightness = 0 });
    }

    protected override void OnLateFrame()
    {
        var flames = Fire.Particles.Length;
        if (flames == 0 && light.Brightness == 0) return;
        // The last factor fades the light below six flames: with Size.Y at 1, three flames give
        // 0.75 * 0.5 = 0.375, and none give 0, which lets the early return take over.
        light.Brightness = MathF.Min(Brightest, Least + flames * Fire.Size.Y * Brightness) * MathF.Min(1, flames / 6f);
        if (flames > 0) Transform.Position = Fire.Transform.Position + new Vector3(0, 0.5f + Fire.Size.Y, 0);
    }
}
