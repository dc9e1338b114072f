namespace Ostrel.Zelkor.Mission;

/// <summary>Opens a game of the casino.</summary>
public sealed class RunMiniGameTask : InstantTask
{
    internal GambleType gameType;

    protected override void Do() => QuestReferences.CommonGameUIControllerInstance.OpenGambles(gameType);
}
