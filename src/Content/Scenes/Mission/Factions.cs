/*
 * Sets up how the factions stand to the player and to each other, and adds the managers of
 * battlefields, danger areas, closed areas and districts. The districts use the same
 * CityGrid.Sectors as the scene's other sector managers.
 */
using static Ostrel.Zelkor.Mission.FractionType;
using static Ostrel.Zelkor.Mission.Relation;

namespace Ostrel.Zelkor.Content;

/// <summary>Which factions are allies, and what happens when others meet.</summary>
[Share(SceneNames.Mission)]
file sealed class Factions : IShare
{
    /// <summary>
    /// Each pair of factions is written in one order only, such as Police and Gangster but not the
    /// reverse. Some pairs have no entry at all: Civilian and Police, for example, or Transformer
    /// and Undead.
    /// </summary>
    public void AddTo(Scene scene) => scene.AddBeans("Factions",
        new FractionManager
        {
            startPlayerRelations = [new(Civilian, 0), new(Police, 0), new(Gangster, -0.5f), new(Army, 0), new(Undead, -5), new(Transformer, -5)],
            npcRelations =
            [
                new(Police, Police, Friendly), new(Army, Army, Friendly), new(Gangster, Gangster, Friendly), new(Undead, Undead, Friendly),
                new(Transformer, Transformer, Friendly), new(Police, Army, Friendly), new(Police, Gangster, Hostile), new(Army, Gangster, Hostile),
                new(Undead, Civilian, Hostile), new(Undead, Police, Hostile), new(Undead, Gangster, Hostile), new(Undead, Army, Hostile),
                new(Transformer, Police, Hostile), new(Transformer, Army, Hostile),
            ],
        },
        new BattlefieldManager(),
        new DangerAreaManager(),
        new KeepOut(),
        new DistrictManager { sectorConfig = CityGrid.Sectors });
}
