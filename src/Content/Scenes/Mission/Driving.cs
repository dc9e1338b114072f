namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class DrivingShare : IShare
{
    /// <summary>How many cars besides the player's can make smoke at the same time.</summary>
    private const int OthersThatSmoke = 4;

    /// <summary>Tyres smoke above this slip. It is high enough that strong cars do not smoke each time they pull away.</summary>
    private const float Smoky = 0.35f;

    public void AddTo(Scene scene) => scene.AddBeans("Tyres", o =>
    {
        var own = o.Add("Player's tyres")
            .Add(new TireEffectsController { smokesFrom = Smoky, grounds = TireGrounds.All, groundUnder = TireGrounds.Under, water = TireGrounds.Water });
        own.Object.Add(new RollingNoise { tyres = own });
        o.Add(new VehicleEffectManager
        {
            tireEffectsControllerPlayer = own,
            tireEffectsControllers = [.. Enumerable.Range(0, OthersThatSmoke).Select(_ => o.Add("Tyres of another").Add(new TireEffectsController
            {
                effectType = VisualEffectType.VehicleTireSmokeNpc, smokesFrom = Smoky, grounds = TireGrounds.All,
                groundUnder = TireGrounds.Under, water = TireGrounds.Water,
            }))],
        });
    });
}
