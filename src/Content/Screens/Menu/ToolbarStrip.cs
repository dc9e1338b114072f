using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The way back, at the foot of every menu page. The main menu has words of its own for it.</summary>
[Screen(SceneNames.Global, Order = 50)]
internal static class ToolbarStrip
{
    public static Element Make()
    {
        var view = new MenuToolbarView { musicOf = PageSigns.MusicOf };
        // As wide as the pages that it belongs to.
        return Layers(Layers(
            Row(32,
                Hint(Controls.FreeGems, "Gems for viewers").With(Press(Controls.FreeGems, view.WatchAdvertisement)).Out(out view.watchButton),
                Row(32,
                    Lessons.WayBack(MainMenu.InMissionOr(Hint(Controls.BackToGame, "Back to the game"), Hint(Controls.BackToGame, "Play"))
                        .With(Press(Controls.BackToGame, view.Continue)).Named("Continue"), view).Out(out view.continueButton),
                    // The back key finds its own way.
                    Hint("Esc", "Menu").With(Press(null, view.GoToMenu))).Height(34).Named("Menu").Out(out view.goToMenuButton),
                // Here the way back to the game leads into the quest.
                Prompt(Controls.BackToGame, "To the fight").With(Press(Controls.BackToGame, view.Ready)).Named("Ready").Out(out view.readyButton).Show(false),
                Hint("N", "Not now").With(Press("N", view.Cancel)).Named("Cancel").Out(out view.cancelButton).Show(false))
                .At(1, 1)).Pad(64, 40, 64, 36).Widest(1920)).Named("Toolbar").With(view);
    }
}
