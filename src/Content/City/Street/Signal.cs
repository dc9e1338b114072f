/*
 * Gives the traffic light a body like a post, which bullets only mark because its hold of 900
 * exceeds their 250.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A traffic light.</summary>
file sealed class Signal() : StreetThing("Signal", Drawn(static () => Props.TrafficLight, reach: 200, farFrom: 60, isTinted: true))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        Box(o, 0.24f, 4.9f, 0.24f);
        Simple(o, part, 170, 900, Pillar);
        // Must follow Simple, which adds the body that Burst looks up.
        Burst(o, new(0, 2.7f, 0.2f), VisualEffectType.ElectricSparks, SoundType.ElectricSpark, down: true);
    }
}
