/*
 * Builds the PickupManager and the templates for things that move: one is thrown out and bounces,
 * the other flies to a target. Both share the same look, trail and trigger ball, and differ in
 * gravity and in whether they collide.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Finds : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Pickups", PickupRig.Make());
}

/// <summary>The objects for things on the ground, and for things that are dropped.</summary>
public static class PickupRig
{
    /// <summary>A dropped thing, which flies in an arc and bounces off walls.</summary>
    private static readonly Template Thrown = new("Thrown pickup", o =>
    {
        Light(o);
        // This solid sphere is what bounces. The slightly larger one from Ball is a trigger, which
        // touches things but does not stop them.
        o.Add(new SphereCollider { Radius = 0.12f, Surface = new() { Bounce = 0.4f } });
        o.Add(new PickupFlyOut { rBody = Ball(o, falls: true), trailRenderer = Trail(o), groundLayerMask = GameLayers.City });
    });

    private static readonly Template Following = new("Following pickup", o =>
    {
        Light(o);
        // Without gravity and with only a trigger, it can fly straight to its target through
        // walls.
        o.Add(new PickupFlyTarget { rBody = Ball(o, falls: false), trailRenderer = Trail(o) });
    });

    /// <summary>
    /// Each call makes a new manager, but the templates are static and shared by all of them.
    /// </summary>
    public static PickupManager Make() => new() { pickThreshold = 2.5f, flyOutPrefab = Thrown, flyTargetPrefab = Following };

    private static Body Ball(SceneObject o, bool falls)
    {
        o.Add(new SphereCollider { Radius = 0.15f, IsTrigger = true });
        // Continuous collision keeps such a small, fast body from passing through a thin wall
        // between two physics steps.
        return o.Add(new Body { Mass = 1, HasGravity = falls, IsContinuous = true });
    }

    private static TrailView Trail(SceneObject o) => o.Add(new TrailView { Seconds = 0.35f, Width = 0.12f, Shines = true, Colour = new Colour(0xFFD35A) });

    private static void Light(SceneObject o)
    {
        o.Layer = GameLayers.Pickups;
        o.Add("Light").Add(new MeshView { Shape = Props.Find.Shape });
    }
}
