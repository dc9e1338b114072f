using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The keys for going back, at the bottom of every page but the main menu.</summary>
[Screen(SceneNames.Global, Order = 50)]
internal static class ToolbarStrip
{
    public static Element Make()
    {
        var view = new MenuToolbarView { musicOf = PageSigns.MusicOf };
        // The strip is as wide as the pages.
        return Layers(Layers(
            Row(32,
                Hint(Controls.FreeGems, "Gems for viewers").With(Press(Controls.FreeGems, view.WatchAdvertisement)).Out(out view.watchButton),
                Row(32,
                    Lessons.WayBack(MainMenu.InMissionOr(Hint(Controls.BackToGame, "Back to the game"), Hint(Controls.BackToGame, "Play"))
                        .With(Press(Controls.BackToGame, view.Continue)).Named("Continue"), view).Out(out view.continueButton),
                    // This only shows the key. The pages themselves react to it.
                    Hint("Esc", "Menu").With(Press(null, view.GoToMenu))).Height(34).Named("Menu").Out(out view.goToMenuButton),
                // Before a fight, this key leads into the quest and not back to the game.
                Prompt(Controls.BackToGame, "To the fight").With(Press(Controls.BackToGame, view.Ready)).Named("Ready").Out(out view.readyButton).Show(false),
                Hint("N", "Not now").With(Press("N", view.Cancel)).Named("Cancel").Out(out view.cancelButton).Show(false))
                .At(1, 1), Shortcuts(view.continueButton)).Pad(64, 40, 64, 36).Widest(1920)).Named("Toolbar").With(view);
    }

    /// <summary>The pages of map, shop and skills can be reached from each other by their keys.</summary>
    private static Element Shortcuts(Element wayBack)
    {
        var ways = new Ways { WayBack = wayBack };
        return Layers(Way(Controls.Map, ways.ToMap, out ways.Map), Way(Controls.Shop, ways.ToShop, out ways.Shop),
            Way(Controls.LevelUp, ways.ToSkills, out ways.Skills)).Width(1).Height(1).At(0, 1).With(ways);

        static Element Way(string key, Action taken, out Element way) => Element.New(key).With(Press(key, taken)).Out(out way).Show(false);
    }

    private sealed class Ways : Behaviour, IBean
    {
        internal required Element WayBack;
        internal Element Map = null!, Shop = null!, Skills = null!;

        [Inject] private IPanelManager panelManager = null!;
        [Inject] private IMapManager mapManager = null!;
        [Inject] private IMapView mapView = null!;
        [Inject] private IShopView shopView = null!;
        [Inject] private ISkillView skillView = null!;

        public void ToMap() => mapView.Open();
        public void ToShop() => shopView.Open();
        public void ToSkills() => skillView.Open();

        protected override void OnFrame()
        {
            var page = panelManager.GetCurrentOpenedContentView();
            var leads = page is IMapView or IShopView or ISkillView && mapManager.IsHaveMap() && WayBack.Object.IsActive;
            // The page that is open has no shortcut here, because its key closes it.
            Map.Show(leads && page is not IMapView);
            Shop.Show(leads && page is not IShopView);
            Skills.Show(leads && page is not ISkillView);
        }
    }
}
