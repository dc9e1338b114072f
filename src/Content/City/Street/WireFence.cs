/*
 * Describes a light fence without a shadow, which a bullet can push over because its hold is only
 * 160.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A piece of fence around works.</summary>
file sealed class WireFence() : StreetThing("WireFence", Drawn(static () => Props.WireFence, reach: 170, farFrom: 40, throwsShadow: false))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 2.5f, 2, 0.1f);
        Simple(o, part, 30, 160, Fence);
    }
}
