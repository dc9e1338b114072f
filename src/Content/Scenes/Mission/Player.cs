namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Player : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Player", PlayerRig.Add);
        scene.AddBeans("Bodies", new SkinnedMeshCombiner(), new FakeShadowManager { shadowPrefab = Shadows.Prefab, castMask = GameLayers.City, shadowsImage = [.. Shadows.All] });
        scene.AddBeans("Experience", new ExpManager
        {
            // Each level takes about 150 more than the one before.
            expToLevelCurve = Curve.Linear([.. Enumerable.Range(0, 100).Select(level => (level * (level + 3) * 75f, level + 1f))]),
            expGainInfos =
            [
                new() { eventType = ExperienceGainEventType.KillNpc, BaseExperience = 20, AdditionalExperiencePercent = 0.05f },
                new() { eventType = ExperienceGainEventType.DestroyVehicle, BaseExperience = 60, AdditionalExperiencePercent = 0.05f },
            ],
        });
    }
}
