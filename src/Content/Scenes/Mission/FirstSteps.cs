namespace Ostrel.Zelkor.Content;

/// <summary>On the first visit nothing is offered: his car is just being stolen.</summary>
[Share(SceneNames.TutorialMission)]
file sealed class FirstSteps : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("First quest", new OnlyQuest { questId = OneTicketOut.Story.Id });
}
