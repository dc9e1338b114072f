/*
 * Adds three groups to the mission: the player's rig, the managers that combine meshes and draw
 * simple shadows on the city, and the experience with its levels and gains.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Player : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Player", PlayerRig.Add);
        scene.AddBeans("Bodies", new SkinnedMeshCombiner(),
            new FakeShadowManager { shadowPrefab = Shadows.Prefab, castMask = GameLayers.City, shadowsImage = [.. Shadows.All] });
        scene.AddBeans("Experience", new ExpManager { expToLevelCurve = Experience.Levels, expGainInfos = Experience.Gains });
    }
}
