namespace Ostrel.Zelkor.Content;

/// <summary>On the first visit to the city there is only one quest, the theft of the player's car.</summary>
[Share(SceneNames.TutorialMission)]
file sealed class FirstSteps : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First quest", new OnlyQuest { questId = OneTicketOut.Story.Id });
}
