using static Ostrel.Zelkor.Mission.StatusEffectType;

namespace Ostrel.Zelkor.Content;

/// <summary>Whoever acts on his own in the city, and what befalls him.</summary>
[Share(SceneNames.Mission)]
file sealed class Npcs : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Npcs",
        new StatusEffectManager
        {
            statusEffectInteractionTable = new()
            {
                interactions = [new() { StatusEffectName = Flame, RemovableEffectNames = [Freeze] }, new() { StatusEffectName = Freeze, RemovableEffectNames = [Flame] }],
            },
        });
}
