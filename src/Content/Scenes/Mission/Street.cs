namespace Ostrel.Zelkor.Content;

/// <summary>What stands in the streets, and how it comes and goes with the player.</summary>
[Share(SceneNames.Mission)]
file sealed class Street : IShare
{
    /// <summary>Takes the look of whatever gives way.</summary>
    private static readonly Template movingProp = new("Moving prop", o =>
    {
        o.Layer = GameLayers.Props;
        o.Add(new MeshView { Shape = Props.Crate.Shape });
    });

    public void AddTo(Scene scene) => scene.AddBeans("Street",
        new PDOManager { subRendererTemplate = movingProp },
        new StashManager(),
        new SemiStaticBatchingManager { config = CityGrid.Sectors },
        new CustomLodManager(),
        new JumperManager(),
        new StaticColliderManager(),
        new SpatialObjectManager());
}
