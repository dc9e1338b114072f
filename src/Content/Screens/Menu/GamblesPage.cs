using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The games of Casino Tramonto, side by side like cards.</summary>
[Screen(SceneNames.Global)]
internal static class GamblesPage
{
    public static Element Make()
    {
        var view = new GamblesView();
        return Layers(
            Felt.Ground(),
            Page("Casino Tramonto", Row(0, Room(), Owned.Purse(outlivesScenes: true)),
                Column(0, Room(), Row(32,
                    Game("cherry", "Slot machine", "Three reels, one crank.", GambleType.SlotMachine, isFirst: true),
                    Game("spade", "Black jack", "You against the bank, up to 21.", GambleType.BlackJack),
                    Game("club", "Video poker", "Five cards. Keep the good ones.", GambleType.Poker),
                    Game("star", "Wheel of fortune", "Free, once a day.", GambleType.WheelOfFortune)).Widest(4 * 350 + 3 * 32), Room()),
                Hint("Left+Right", "Choose"), Hint("Enter", "Sit down"))).Named("Casino").With(view);

        Element Game(string icon, string name, string about, GambleType type, bool isFirst = false)
        {
            var button = new Button { IsFirst = isFirst };
            view.buttons[type] = button;
            button.Clicked += () => view.Play(type);
            var tile = Column(18,
                    Icon(icon, 44, Colours.Ink).Fit(Fit.Start), Room(),
                    Icon(icon, 170, Colours.Ink).Out(out Pictogram sign).Fit(Fit.Middle), Room(),
                    Text(name, Letters.Heading, Colours.Ink), Text(about, Letters.Small, Colours.Ink.Share(0.75f)))
                .Pad(30, 28).Grow().Height(500).Named(name).With(button).On((pen, place) =>
                {
                    pen.Shadow(place, Colours.Ink.Share(0.45f), 22, 26);
                    pen.Plate(place, button.IsFocused ? Colours.Sun : Colours.Cream, 22);
                    pen.Facet(place, Colours.Ink.Share(0.05f), 22);
                });
            button.Look(() =>
            {
                tile.Nudge(0, button.IsFocused ? 26 : 0);
                sign.Colour = type is GambleType.SlotMachine or GambleType.WheelOfFortune && !button.IsFocused ? new(0xD8432B) : Colours.Ink;
            });
            return tile;
        }
    }
}
