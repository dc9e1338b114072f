/*
 * Shows one line per statistic, all made from one template and kept by type. CreatePanel must come
 * before UpdatePanel for a type, because an update looks the line up and throws if there is none.
 * RefreshView then writes the values again and moves the focus.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class GameStatisticsView : BaseView, IGameStatisticsView
{
    /// <summary>The template of a line. Each line gets its statistic by code.</summary>
    internal Template panelTemplate = null!;
    internal Element panelsRoot = null!;

    [Inject] private IGameStatisticsUIController controller = null!;

    private readonly Dictionary<GameStatisticsType, GameStatisticsViewPanel> panels = [];

    /// <summary>The line from which arrow keys lead on.</summary>
    internal GameStatisticsViewPanel? CurrentPanel { get; private set; }

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public void CreatePanel(GameStatisticsItemInfo info)
    {
        // A second call for a type changes nothing, not even the values on the line.
        if (panels.ContainsKey(info.Type)) return;
        var panel = panelTemplate.Create(parent: panelsRoot.Object).Need<GameStatisticsViewPanel>();
        panels[info.Type] = panel;
        panel.Show(info);
    }

    public void UpdatePanel(GameStatisticsItemInfo info) => panels[info.Type].Show(info);

    public void RefreshView()
    {
        foreach (var panel in panels.Values) panel.ShowValue();
        // Null while there are no lines; the focus then stays where it is.
        CurrentPanel = panels.Values.FirstOrDefault();
        CurrentPanel?.Object.Find<Button>()?.TakeFocus();
    }

    protected override void OnCheck() => Require(panelTemplate is not null && panelsRoot is not null);
}
