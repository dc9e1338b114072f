namespace Ostrel.Zelkor.Content;

/// <summary>In the casino nobody offers a quest: what it needs stands in the city. Nobody sees the street from there either.</summary>
[Share(SceneNames.CasinoMission)]
file sealed class CasinoStaff : IShare
{
    public void AddTo(Scene scene)
    {
        var quests = scene.Find<QuestManager>(inactive: true)!;
        (quests.questLinesList, quests.questActorSpawns, quests.defaultWeaponQuest) = (new(), [], null);
        scene.Find<TrafficManager>(inactive: true)!.IsEnabled = false;
        scene.Find<PedestrianManager>(inactive: true)!.IsEnabled = false;
    }
}
