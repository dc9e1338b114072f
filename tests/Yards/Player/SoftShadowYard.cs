/*
 * Asks the FakeShadowManager for a shadow on every frame and checks how dark the spot on the
 * ground becomes. Build makes the ground and the manager; each case tilts the ground, draws for 90
 * frames, then stops and expects the spot to disappear.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A spot of shadow under something that hovers over flat and tilted ground.</summary>
[Yard("Soft shadow")]
public sealed class SoftShadowYard : Yard
{
    private FakeShadowManager shadows = null!;
    private SceneObject ground = null!;

    protected override void Build(Scene scene)
    {
        // The slab hangs half its thickness below its parent, so tilting the parent turns the
        // ground about a point on its surface and leaves the height at the origin unchanged.
        ground = scene.Add("Ground", o => o.Add("Slab").At(0, -0.5f, 0).Add(new BoxCollider { Size = new(20, 1, 20) }));
        scene.AddBeans("World", new PoolManager());
        shadows = scene.AddBeans("Shadows", new FakeShadowManager { shadowPrefab = Shadows.Prefab, shadowsImage = [.. Shadows.All] }).Need<FakeShadowManager>();
    }

    [Theory]
    [InlineData(0, 0, 0.6f)]
    [InlineData(0.5f, 0, 0.5f)]
    [InlineData(0.9f, 0, 0.1f)]
    [InlineData(1.5f, 0, null)]
    [InlineData(0, 31.8f, 0.5f)]
    [InlineData(0, 50, 0f)]
    public void It_fades_with_height_and_slope_and_goes_when_nobody_draws_it(float height, float tilt, float? strength)
    {
        ground.Transform.Rotation = Maths.Euler(0, 0, tilt);
        for (var i = 0; i < 90; i++)
        {
            shadows.DrawShadow(1, new(new(0, height, 0), Quaternion.Identity, Vector3.UnitZ), new(default, Vector3.One, 0.6f, ShadowPrototype.Player));
            World.Frame();
        }
        var spot = Scene.Find<MeshView>()!;
        // A strength of null means the spot exists but is switched off, unlike 0, where it is on
        // and fully faded.
        Assert.Equal(strength, spot.IsEnabled ? MathF.Round(spot["Opacity"], 1) : null);
        Run(0.3f);
        Assert.Null(Scene.Find<MeshView>());
    }
}
