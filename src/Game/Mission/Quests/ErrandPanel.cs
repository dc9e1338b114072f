namespace Ostrel.Zelkor.Mission;

/// <summary>Always says what the running quest wants of the player.</summary>
public sealed class ErrandPanel : Behaviour, IBean
{
    internal Text questText = null!, errandText = null!;

    /// <summary>Shown while there is something to do.</summary>
    internal Element panel = null!;

    [Inject] private IQuestManager questManager = null!;

    protected override void OnCheck() => Require(questText is not null && errandText is not null && panel is not null);

    protected override void OnFrame()
    {
        var hasErrand = questManager.GetErrand(out var quest, out var errand);
        if (hasErrand) (questText.Value, errandText.Value) = (quest, errand);
        panel.Show(hasErrand);
    }
}
