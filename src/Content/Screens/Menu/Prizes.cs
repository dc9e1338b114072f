/*
 * Builds the tile for one prize and the panel that shows new rewards. View supplies a
 * RewardItemView with its pictures and colours, and Small ties such a view to the icon and label
 * it creates. Make gives its MenuRewardView the tile of RewardScreen and a row to hold the tiles,
 * while Cheer drives the Sparks that lie behind the panel.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Pictures of prizes, for pages and for the panel with a new reward.</summary>
[Screen(SceneNames.Global, Order = 90)]
internal static class Prizes
{
    public static readonly Template Small = new("Small prize", o =>
    {
        var view = View();
        o.Add(new Stack());
        o.Add(Row(10, Icon("gift", 34, Colours.Sun).Out(out view.icon), Text("", Letters.Label, Colours.Cream).Out(out view.amountLabel))
            .Pad(16, 8).Height(56).On(Colours.Cream.Share(0.08f)));
        o.Add(view);
    });

    public static RewardItemView View() => new() { gems = Icons.Find("pearl"), gemsColour = Colours.Sky, plainColour = Colours.Sun };

    public static Element Make()
    {
        // The view comes first because the tree below writes contentHolder into it and the button
        // calls its Close.
        var view = new MenuRewardView { itemViewPrefab = RewardScreen.Tile };
        var sparks = new Sparks(Icons.Find("star"), Colours.Sun, Colours.Sky, Colours.Cream);
        return Layers(
            RewardScreen.Dark(),
            Element.New("Sparks", sparks).Width(10).Height(10).At(0.5f, 0.42f).With(new Cheer { Sparks = sparks }),
            Panel(Column(0, Fit.Middle,
                Text("Yours", Letters.Title, Colours.Cream).Enter(0),
                Gap(40),
                Row(24).Out(out view.contentHolder).Enter(2),
                Gap(40),
                Button("Thank you", "Enter", view.Close).Width(320).Enter(4))).At(0.5f, 0.45f)).Named("Prizes").With(view);
    }

    /// <summary>Throws sparks whenever a prize appears.</summary>
    internal sealed class Cheer : Behaviour
    {
        internal required Sparks Sparks;

        protected override void OnEnable()
        {
            if (!Motion.IsOff) Run(Throw());
        }

        /// <summary>
        /// Waits before each of the eight calls, so Emit(3) first runs after 0.08 s and last after
        /// about 0.64 s.
        /// </summary>
        private IEnumerator<Wait> Throw()
        {
            for (var i = 0; i < 8; i++)
            {
                yield return Wait.RealSeconds(0.08f);
                Sparks.Emit(3);
            }
        }
    }
}
