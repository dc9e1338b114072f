namespace Ostrel.Zelkor.Global;

/// <summary>Keeps the player out of the casino during a quest, which he would lose, and while the police hunt him, whom he would shake off.</summary>
public static class CasinoDoorman
{
    /// <summary>Key of the text that says why he has to stay outside; none if he may enter.</summary>
    public static string? WhyNot => World.Current.Scenes.Find<IQuestManager>()?.HasQuest() == true ? "Casino/Busy"
        : World.Current.Scenes.Find<IPoliceManager>()?.CurrentCriminalStars() > 0 ? "Casino/Wanted" : null;
}
