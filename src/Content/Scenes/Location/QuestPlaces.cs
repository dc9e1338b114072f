namespace Ostrel.Zelkor.Content;

/// <summary>Finds the places of all quests while the game loads, so that a mistake in one of them is reported at once.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class QuestPlaces : IPreparedShare
{
    public void Prepare()
    {
        foreach (var story in Lines.Stories) _ = story.Tasks.Sample;
    }

    public void AddTo(Scene scene) { }
}
