namespace Ostrel.Zelkor.Global;

/// <summary>A step through the door must not cost a quest, nor shake off the police.</summary>
public static class CasinoDoorman
{
    /// <summary>The word for those who have to stay outside.</summary>
    public static string? WhyNot => World.Current.Scenes.Find<IQuestManager>()?.HasQuest() == true ? "Casino/Busy"
        : World.Current.Scenes.Find<IPoliceManager>()?.CurrentCriminalStars() > 0 ? "Casino/Wanted" : null;
}
