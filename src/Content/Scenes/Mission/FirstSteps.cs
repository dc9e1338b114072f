namespace Ostrel.Zelkor.Content;

/// <summary>Nobody asks whoever is here for the first time: his car is just being stolen.</summary>
[Share(SceneNames.TutorialMission)]
file sealed class FirstSteps : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First quest", new OnlyQuest { questId = OneTicketOut.Story.Id });
}
