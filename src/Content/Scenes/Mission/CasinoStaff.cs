namespace Ostrel.Zelkor.Content;

/// <summary>In the casino there are no quests, for what they need stands in the city, and no view of the street.</summary>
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
