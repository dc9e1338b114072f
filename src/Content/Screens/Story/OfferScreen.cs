using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Offers what the player can begin here, such as a game, with the key for it.</summary>
[Screen(SceneNames.Mission)]
internal static class OfferScreen
{
    /// <summary>Units from the lower edge of the screen to just above the row of keys.</summary>
    private const float AboveKeys = 116;

    /// <summary>In a window with fewer units than this, the longest offer would cover the right corner.</summary>
    private const float Narrow = 1900;

    public static Element Make()
    {
        var panel = new ActivityOfferPanel { button = new Button { Key = Controls.Begin, TakesFocus = false } };
        return Layers(
            Plate(Row(16, Key(Controls.Begin, Cap.Loud), Icon("quest", 34, Colours.Sun).Out(out panel.icon), Column(0,
                Text("", Letters.Label, Colours.Cream).Out(out panel.description),
                Text("", Letters.Small, Colours.Cream).Out(out panel.reason).Widest(620).Show(false))), Ends.Both)
                .With(panel.button).Enter(0).UnlessCovered(belongsToHud: true).At(0.5f, 1).Out(out panel.panel))
                .Named("Offer").With(panel).Out(out var place).Sized(size =>
            {
                // In a narrow window the offer is in the middle between the two corners.
                var (left, right) = size.X < Narrow ? (Space.Edge + BetweenCorners.Map, Space.Edge + BetweenCorners.Held) : (0, 0);
                place.Pad(left, 0, right, AboveKeys);
            });
    }
}
