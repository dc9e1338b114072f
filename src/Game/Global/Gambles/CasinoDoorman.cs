namespace Ostrel.Zelkor.Global;

/// <summary>
/// Keeps the player out of the casino during a quest and while the police hunt him. If he went in, the quest would fail, and the hunt would end.
/// </summary>
public static class CasinoDoorman
{
    /// <summary>Key of the text that says why he has to stay outside; null if he may enter.</summary>
    public static string? WhyNot => World.Current.Scenes.Find<IQuestManager>()?.HasQuest() == true ? "Casino/Busy"
        : World.Current.Scenes.Find<IPoliceManager>()?.CurrentCriminalStars() > 0 ? "Casino/Wanted" : null;
}
