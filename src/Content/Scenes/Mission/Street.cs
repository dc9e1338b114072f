namespace Ostrel.Zelkor.Content;

/// <summary>The things in the streets, which are shown while the player is near.</summary>
[Share(SceneNames.Mission)]
file sealed class Street : IShare
{
    /// <summary>A thing that has been knocked over. It looks like the piece of the scenery that it replaces.</summary>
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
