using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>What others fire that takes its time to arrive.</summary>
internal static class Missiles
{
    private static readonly Model warhead = Model.Make("warhead", s =>
        s.Lathe(V(0, 0, -0.24f), Vector3.UnitZ, 8, band => band switch { 0 => Glow(0xFFC25A), 1 => Steel, 2 => 0x6F7F55u, _ => Brass },
            (0, 0.030f), (0.05f, 0.045f), (0.10f, 0.052f), (0.34f, 0.052f), (0.50f, 0.006f)));

    private static readonly Model gob = Model.Make("gob", s =>
        s.Lathe(V(0, 0, -0.12f), Vector3.UnitZ, 7, band => band < 2 ? Glow(0x9BE84A) : Glow(0x6BC44A), (0, 0.010f), (0.08f, 0.055f), (0.16f, 0.085f), (0.24f, 0.020f)));

    public static readonly Template Rocket = new("Rocket", o => Build(o, warhead, 0.06f, new Rocket { speed = 24, type = ExplosionType.NPCLauncherRocket }));

    /// <summary>Slow enough to step aside.</summary>
    public static readonly Template Spit = new("Spit", o => Build(o, gob, 0.08f, new Rocket { speed = 11, type = ExplosionType.AcidPuddle }));

    private static void Build(SceneObject o, Model model, float radius, Projectile projectile)
    {
        o.Layer = GameLayers.Projectiles;
        o.Add(new MeshView { Shape = model.Shape });
        o.Add(new Body { Mass = 2, HasGravity = false, IsContinuous = true });
        o.Add(new SphereCollider { Radius = radius });
        o.Add(projectile);
    }
}
