namespace Ostrel.Zelkor.Content;

/// <summary>Plays the sounds of opening and closing the map, and of going back.</summary>
internal sealed class PageSigns : Behaviour, IBean
{
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private IView? page;

    /// <summary>The music behind a page. The shop and the casino games have their own.</summary>
    public static string MusicOf(IView? page) => page switch
    {
        IShopView => "Music/Shop",
        GamblesView or TableView or WheelOfFortuneView => "Music/Casino",
        _ => SoundType.MenuMusic,
    };

    protected override void OnFrame()
    {
        var now = panelManager.GetCurrentOpenedContentView();
        if (now is not null && !now.IsActive()) now = null;
        if (now == page) return;
        var before = page;
        page = now;
        if (now is IMapView) soundManager.PlayOneShotUI("UI/MapOpens");
        else if (before is IMapView) soundManager.PlayOneShotUI("UI/MapCloses");
        else if (before is not null && World.Part<Input>().IsHeld(Keys.Escape)) soundManager.PlayOneShotUI("UI/Back");
    }
}
