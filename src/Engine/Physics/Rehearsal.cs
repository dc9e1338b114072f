namespace Ostrel.Engine;

/// <summary>
/// Runs a small physics world on another thread while the game starts. The solver's code is
/// compiled at its first use, which would otherwise interrupt the game for 20 ms.
/// </summary>
public static class Rehearsal
{
    private const int Steps = 40;

    public static void Begin() => new Thread(Play) { IsBackground = true }.Start();

    private static void Play()
    {
        var world = new World();
        world.Add(new PhysicsPart());
        var scene = world.Scenes.Active;
        scene.Add("Floor", o => o.Add(new BoxCollider { Size = new(20, 1, 20) })).At(0, -0.5f, 0);
        var crate = scene.Add("Crate", o =>
        {
            o.Add(new BoxCollider());
            o.Add(new Body { IsContinuous = true, MaxDepenetrationSpeed = 3 });
        }).At(0, 0.6f, 1);
        scene.Add("Limb", o =>
        {
            o.Add(new CapsuleCollider { Radius = 0.1f, Height = 0.5f });
            o.Add(new Body());
            o.Add(new LimbJoint { To = crate.Need<Body>(), Anchor = new(0, -0.3f, 0), TwistAxis = Vector3.UnitY,
                SwingAxis = Vector3.UnitX, Twist = (-15, 15), Swing = (30, 30) });
        }).At(0, 1.5f, 1);
        var walker = scene.Add("Walker", o =>
        {
            o.Add(new CapsuleCollider { Radius = 0.3f, Height = 1.8f, Center = new(0, 0.9f, 0) });
            o.Add(new Body { Mass = 80, Frozen = Axes.Turn, IsContinuous = true });
            o.Add(new Walker());
        }).At(0, 0.05f, -0.5f).Need<Walker>();
        for (var i = 0; i < Steps; i++)
        {
            walker.Walk(new(0, 0, 4));
            world.Frame();
        }
        world.Close();
    }
}
