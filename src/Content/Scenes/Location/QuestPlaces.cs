namespace Ostrel.Zelkor.Content;

/// <summary>Calculates the places of all quests while the game loads, so that mistakes are reported at once.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class QuestPlaces : IPreparedShare
{
    public void Prepare()
    {
        foreach (var story in Lines.Stories) _ = story.Tasks.Sample;
    }

    public void AddTo(Scene scene) { }
}
