/*
 * Lists the radio stations with their clips, and after them the extra lines from customInfos. Open
 * builds the list anew each time: Add creates one scene object from a template for each line, and
 * the InfoItem on it takes picture and text. The created objects are kept in allInfoItems, through
 * which Clear destroys them on the next Open or on Close.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A line of its own, or the heading of others.</summary>
public readonly record struct CustomInfo(Picture? Icon, string Text, bool IsTitle = false);

/// <summary>One line of the list.</summary>
public sealed class InfoItem : Behaviour
{
    internal Image titleImage = null!;
    internal Text titleText = null!;

    /// <summary>
    /// Hides whichever part has nothing to show. A clip, for example, comes with a null icon, so
    /// its line shows text alone.
    /// </summary>
    public void Init(Picture? icon, string title)
    {
        titleImage.Picture = icon;
        titleImage.Element.Show(icon is not null);
        titleText.Value = title;
        titleText.Element.Show(title != "");
    }

    protected override void OnCheck() => Require(titleImage is not null && titleText is not null);
}

/// <summary>The credits.</summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public sealed class InfoView : BaseView, IInfoView
{
    private const string TurnOff = "Turn off";

    internal Element contentTransform = null!;

    /// <summary>Templates with an <see cref="InfoItem"/>.</summary>
    internal Template titleInfoPrefab = null!, clipInfoPrefab = null!;
    internal CustomInfo[] customInfos = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<SceneObject> allInfoItems = [];

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public override void Open()
    {
        base.Open();
        // Without this, a second Open with no Close between would list everything twice.
        Clear();
        foreach (var station in databaseManager.GetAllInfoByType<RadioStationInfo>())
        {
            // A skipped station takes its clips with it, since they are added below in the same
            // pass.
            if (station.GetName() == TurnOff || station.GetRadioType() != RadioType.Radio) continue;
            Add(titleInfoPrefab, station.GetLogoSprite(), station.GetName());
            foreach (var clip in station.audioClips) Add(clipInfoPrefab, null, clip.Name);
        }
        foreach (var info in customInfos) Add(info.IsTitle ? titleInfoPrefab : clipInfoPrefab, info.Icon, localizationManager.Translate(info.Text));
        // The list may be empty, and then nothing takes the focus.
        allInfoItems.FirstOrDefault()?.Find<Control>()?.TakeFocus();
    }

    public override void Close()
    {
        base.Close();
        // The lines are destroyed here only while the view itself still lives.
        if (this.IsAlive) Clear();
    }

    protected override void OnCheck() => Require(contentTransform is not null && titleInfoPrefab is not null && clipInfoPrefab is not null);

    private void Add(Template template, Picture? icon, string text)
    {
        var line = template.Create(parent: contentTransform.Object);
        line.Find<InfoItem>(inactive: true)!.Init(icon, text);
        allInfoItems.Add(line);
    }

    private void Clear()
    {
        foreach (var line in allInfoItems) line.Destroy();
        allInfoItems.Clear();
    }
}
