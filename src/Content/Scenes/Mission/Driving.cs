namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class DrivingShare : IShare
{
    /// <summary>Cars of the city, beside the player's, that can smoke at once.</summary>
    private const int OthersThatSmoke = 4;

    /// <summary>Strong cars always slip a little while they pull; only more than that is a show.</summary>
    private const float Smoky = 0.35f;

    public void AddTo(Scene scene) => scene.AddBeans("Tyres", o =>
    {
        var own = o.Add("Player's tyres").Add(new TireEffectsController { smokesFrom = Smoky, grounds = TireGrounds.All, groundUnder = TireGrounds.Under, water = TireGrounds.Water });
        own.Object.Add(new RollingNoise { tyres = own });
        o.Add(new VehicleEffectManager
        {
            tireEffectsControllerPlayer = own,
            tireEffectsControllers = [.. Enumerable.Range(0, OthersThatSmoke).Select(_ => o.Add("Tyres of another").Add(new TireEffectsController
            {
                effectType = VisualEffectType.VehicleTireSmokeNpc, smokesFrom = Smoky, grounds = TireGrounds.All, groundUnder = TireGrounds.Under, water = TireGrounds.Water,
            }))],
        });
    });
}
