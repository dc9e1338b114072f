namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class DrivingShare : IShare
{
    /// <summary>So many cars of the city can smoke at once.</summary>
    private const int OthersThatSmoke = 4;

    public void AddTo(Scene scene) => scene.AddBeans("Tyres", o => o.Add(new VehicleEffectManager
    {
        tireEffectsControllerPlayer = o.Add("Player's tyres").Add(new TireEffectsController { grounds = TireGrounds.All, groundUnder = TireGrounds.Under }),
        tireEffectsControllers = [.. Enumerable.Range(0, OthersThatSmoke).Select(_ => o.Add("Tyres of another").Add(new TireEffectsController
        {
            effectType = VisualEffectType.VehicleTireSmokeNpc, grounds = TireGrounds.All, groundUnder = TireGrounds.Under,
        }))],
    }));
}
