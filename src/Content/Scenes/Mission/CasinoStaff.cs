namespace Ostrel.Zelkor.Content;

/// <summary>Switches off quests and the view of the street in the casino, because both need the city.</summary>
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
