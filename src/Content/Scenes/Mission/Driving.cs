/*
 * Adds one controller of tyre effects for the player's car and four for other cars, and hands them
 * all to one VehicleEffectManager. The others use a separate smoke effect for characters.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class DrivingShare : IShare
{
    /// <summary>How many cars besides the player's can make smoke at the same time.</summary>
    private const int OthersThatSmoke = 4;

    public void AddTo(Scene scene) => scene.AddBeans("Tyres", o =>
    {
        var own = o.Add("Player's tyres")
            .Add(new TireEffectsController { grounds = TireGrounds.All, groundUnder = TireGrounds.Under, water = TireGrounds.Water });
        // The noise goes on the same object as the player's controller and reads that controller,
        // so it has to be created first.
        own.Object.Add(new RollingNoise { tyres = own });
        // Each other car's controller gets a child object of its own, so their number is fixed
        // when the scene is built.
        o.Add(new VehicleEffectManager
        {
            tireEffectsControllerPlayer = own,
            tireEffectsControllers = [.. Enumerable.Range(0, OthersThatSmoke).Select(_ => o.Add("Tyres of another").Add(new TireEffectsController
            {
                effectType = VisualEffectType.VehicleTireSmokeNpc, grounds = TireGrounds.All,
                groundUnder = TireGrounds.Under, water = TireGrounds.Water,
            }))],
        });
    });
}
