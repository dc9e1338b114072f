namespace Ostrel.Zelkor.Global;

/// <summary>Keeps the player out of the casino during a quest, which would fail, and during a hunt by the police, which would end.</summary>
public static class CasinoDoorman
{
    /// <summary>Key of the text that says why he has to stay outside; null if he may enter.</summary>
    public static string? WhyNot => World.Current.Scenes.Find<IQuestManager>()?.HasQuest() == true ? "Casino/Busy"
        : World.Current.Scenes.Find<IPoliceManager>()?.CurrentCriminalStars() > 0 ? "Casino/Wanted" : null;
}
