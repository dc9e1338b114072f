namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Vehicles : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Vehicle controls", new VehicleGlobalControlManager
    {
        wheelCastMask = GameLayers.City | GameLayers.Vehicles,
        groundMask = GameLayers.City,
    });
}
