namespace Ostrel.Zelkor.Content;

/// <summary>Finds the places of all quests before anybody plays, so that a slip in one of them is told at once.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class QuestPlaces : IPreparedShare
{
    public void Prepare()
    {
        foreach (var story in Lines.Stories) _ = story.Tasks.Sample;
    }

    public void AddTo(Scene scene) { }
}
