/*
 * Shows and tests ExplosionManager on eight crates in a ring. Build sets up the managers, the
 * crates and a wall; Play sets off a blast in the middle at intervals, and the test sets off its
 * own and looks at which crates moved.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A blast among crates, some of them behind a wall.</summary>
[Yard("Blast")]
public sealed class BlastYard : Yard
{
    private readonly List<Body> crates = [];
    private readonly ExplosionManager explosions = new()
    {
        explosionParametrs = Explosions.All, ignoredLayer = GameLayers.Sheltered, explosionLayerMask = GameLayers.Props, checkHidingLayerMask = GameLayers.City,
    };
    private float next = 1;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("Managers", new PoolManager(), new VFXManager { effects = Effects.All() }, explosions);
        for (var i = 0; i < 8; i++)
        {
            // Crate 0 stands at z = 3, right behind the wall, and crate 4 opposite at z = -3. The
            // way from the middle to crate 1 passes the wall at x = 1.8, beyond its half width of
            // 0.8.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            crates.Add(scene.Add("Crate", o =>
            {
                o.At(sin * 3, 0.5f, cos * 3).Turned(0, i * 45, 0).Draw(Props.Crate);
                o.Layer = GameLayers.Props;
                o.Add(new BoxCollider { Size = Vector3.One, Center = new(0, 0.5f, 0) });
                o.Add(new Body { Mass = 20 });
            }).Need<Body>());
        }
        scene.Add("Wall", o => o.At(0, 1.5f, 1.8f).Add(new BoxCollider { Size = new(1.6f, 3, 0.3f) }));
    }

    protected override void Play()
    {
        if (Time.Now < next) return;
        next += 4;
        explosions.InitExplosion(-1, ExplosionType.Car, new(0, 0.3f, 0));
    }

    [Fact]
    public void It_throws_what_is_near_spares_what_is_sheltered_or_left_out_and_leaves_no_layer_behind()
    {
        Run(1);
        var spared = crates[4].Object.FindAll<Collider>().ToArray();
        // Colliders listed twice must do no harm: crate 4 stays put and is on its old layer
        // afterwards.
        explosions.InitExplosion(-1, ExplosionType.Car, new(0, 0.3f, 0), [.. spared, .. spared]);
        Run(0.1f);
        Assert.Equal([true, false, false, false, true, false, false, false], crates.Select(crate => crate.Velocity.Length() < 0.5f));
        Assert.All(crates, crate => Assert.Equal(GameLayers.Props, crate.Object.Layer));
    }
}
