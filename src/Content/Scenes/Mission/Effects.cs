/*
 * Adds the managers of visual effects and explosions. The explosion mask is a complement, so a new
 * layer is in it unless it is listed here. The city is left out of that mask and serves as cover
 * instead.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class EffectShare : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Effects",
        new VFXManager { effects = Effects.All() },
        new ExplosionManager
        {
            explosionParametrs = Explosions.All, ignoredLayer = GameLayers.Sheltered,
            explosionLayerMask = ~(GameLayers.Sheltered | GameLayers.Effects | GameLayers.Zones | GameLayers.Pickups | GameLayers.Sources | GameLayers.City),
            checkHidingLayerMask = GameLayers.City,
        });
}
