/*
 * Describes a bus shelter, whose body is only its rear wall.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A shelter at the kerb.</summary>
file sealed class BusStop() : StreetThing("BusStop", Drawn(static () => Props.BusStop, reach: 220, farFrom: 45))
{
    public override void AddBody(SceneObject o, PDOPart part)
    {
        // Lies 0.5 behind the origin and is 0.3 deep, which leaves the waiting area free.
        o.Add(new BoxCollider { Size = new(3.1f, 2.5f, 0.3f), Center = new(0, 1.27f, -0.5f) });
        Simple(o, part, 320, 2500);
        Burst(o, new(0, 1.2f, 0), VisualEffectType.Garbage, "Environment/GlassHit");
    }
}
