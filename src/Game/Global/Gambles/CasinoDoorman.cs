namespace Ostrel.Zelkor.Global;

/// <summary>Nobody loses a quest or his pursuers by a step through a door.</summary>
public static class CasinoDoorman
{
    /// <summary>The word for those who have to stay outside.</summary>
    public static string? WhyNot => World.Current.Scenes.Find<IQuestManager>()?.HasQuest() == true ? "Casino/Busy"
        : World.Current.Scenes.Find<IPoliceManager>()?.CurrentCriminalStars() > 0 ? "Casino/Wanted" : null;
}
