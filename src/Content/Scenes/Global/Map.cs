namespace Ostrel.Zelkor.Content;

/// <summary>The map and what the player does on it.</summary>
[Share(SceneNames.Global)]
file sealed class Map : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Map",
        new MapManager
        {
            mapSpritesPack = MapLooks.All, worldLayerMask = GameLayers.City, mapLayer = GameLayers.Map,
            mapCameraPrefab = MapModel.Camera, mapCirclePrefab = MapModel.Circle, defaultMapPrefab = MapModel.Nowhere,
        },
        new MapUIController());
}
