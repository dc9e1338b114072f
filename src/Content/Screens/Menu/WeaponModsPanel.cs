/*
 * Builds the upgrade panel as one tree around a single WeaponModsView. Make creates the view
 * first; Line, Levels and Offer then put their elements, sliders and buttons into its fields while
 * the tree grows, and the view is attached to the root at the end. Texts start empty and the lines
 * hold no cells yet, so the view gets the cell template and the line holders. The painters read
 * the view, slider and helper each time they run.
 */
using System.Globalization;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The upgrades of a gun, which the player buys with points. Each line opens at a certain level of the gun.</summary>
[Screen(SceneNames.Global, Order = 60)]
internal static class WeaponModsPanel
{
    /// <summary>
    /// The three lines open at levels 1, 6 and 11. Cell is the side of a square in units: three
    /// cells with two gaps of 12 take 3 * 136 + 2 * 12 = 432, which is the Cell * 3 + 24 used
    /// below.
    /// </summary>
    private const int Lines = 3, LevelsPerLine = 5, Cell = 136;

    private static readonly Template cell = new("Modification", o =>
    {
        var button = new Button();
        var mod = new ModViewHelper { button = button };
        o.Add(new Stack());
        o.Add(mod);
        o.Add(Layers(
            Icon("bolt", 58, Colours.Cream).Out(out mod.icon).At(0.5f, 0.4f),
            Text("", Letters.Label, Colours.Cream, Fit.Middle).Out(out mod.progress).At(0.5f, 0.9f))
            .Width(Cell).Height(Cell).With(button).Out(out mod.iconBackground).On((pen, place) =>
            {
                pen.Plate(place, Colours.Cream.Share(button.IsHovered ? 0.14f : 0.07f));
                // The fill rises from the lower edge: a Share of 0.5 covers the lower 68 of the
                // 136 units.
                if (mod.Share > 0) pen.Plate(place with { Top = place.Bottom - place.Height * mod.Share }, mod.Colour.Share(0.28f));
                pen.Plate(place with { Top = place.Bottom - 6 }, mod.Colour, 3);
            }));
        // It stands outside of what is dimmed on a locked line.
        o.Add(Element.New("Frame").On(static (pen, place) => pen.Outline(place, Colours.Sun, 4)).Out(out mod.selection));
        // This must come after Out has set iconBackground. The plate depends on IsHovered, so a
        // new look of the button has to repaint it.
        button.Look(mod.iconBackground.Redraw);
    });

    public static Element Make()
    {
        // The arrays need their full length now, because Line stores into them by index while the
        // tree is being built.
        var view = new WeaponModsView
        {
            modViewHelperPrefab = cell, availableColors = [Colours.Sky, Colours.Sun, Colours.Coral],
            unavailableColor = Colours.Faint, plain = Colours.Cream, lacking = Colours.Coral,
            lineHolders = new Element[Lines], lineLabels = new Element[Lines],
        };
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(0,
                Row(24, Heading("").Out(out view.weaponNameField), Room(), Owned.Purse(outlivesScenes: true)),
                Gap(16),
                Row(16, Note("Level"), Text("", Letters.Number, Colours.Cream).Out(out view.levelField), Levels(view).Grow(),
                    Text("", Letters.Small, Colours.Quiet).Out(out view.experienceField),
                    Gap(16), Icon("rank", 30, Colours.Sky), Text("", Letters.Number, Colours.Sky).Out(out view.freePointsField), Note("points to spend")),
                Text("Practice adds nothing. Pearls buy the next level.", Letters.Small, Colours.Quiet).Out(out view.experienceHint),
                Gap(24),
                Row(32, Fit.Fill,
                    Column(12, [.. Enumerable.Range(0, Lines).Select(line => Line(view, line))]).Width(Cell * 3 + 24),
                    Column(0,
                        Heading("").Out(out view.modNameField), Gap(10),
                        Text("", Letters.Plain, Colours.Quiet).Out(out view.modDescriptionField), Room(),
                        Button("Improve", "Enter").Out(out view.upgradeButton), Gap(24),
                        Offer("Next level", "L", out view.buyLevelButton, out view.buyLevelCost), Gap(8),
                        Offer("One more point", "P", out view.buyPointButton, out view.buyPointsCost), Gap(8),
                        Offer("Begin anew", "R", out view.resetModsButton, out view.resetCost), Gap(8),
                        Button("Done", "Esc", view.Close)).Width(440)))).Width(980).At(0.5f, 0.48f).Enter(0)).Named("Upgrades").With(view);
    }

    /// <summary>
    /// Makes an empty row for the cells with a label of the same size over it, and stores both
    /// under the line's index. Chosen.Row counts cells from the left, so the frame for Row 2 begins
    /// 2 * 148 = 296 units in.
    /// </summary>
    private static Element Line(WeaponModsView view, int line)
    {
        view.lineHolders[line] = Row(12).Height(Cell);
        var label = Column(0, Fit.Middle, Icon("lock", 24, Colours.Cream), Text("Weapon level", Letters.Small, Colours.Cream, Fit.Middle),
            Text((line * LevelsPerLine + 1).ToString(CultureInfo.InvariantCulture), Letters.Number, Colours.Cream));
        view.lineLabels[line] = Row(0, Room(), label.Widest(Cell - 8), Room())
            .Width(Cell * 3 + 24).Height(Cell).On((pen, place) =>
            {
                pen.Plate(place, Colours.Ink.Share(0.82f));
                // The cells lie below it, so the frame of the chosen one is drawn again.
                if (view.Chosen.Line == line) pen.Outline(Area.Of(place.Left + view.Chosen.Row * (Cell + 12), place.Top, Cell, Cell), Colours.Sun, 4);
            });
        return Layers(view.lineHolders[line], view.lineLabels[line].At(0.5f, 0.5f));
    }

    private static Element Levels(WeaponModsView view)
    {
        var slider = view.levelSlider = new Slider { Step = 1, TakesFocus = false, IsInteractable = false };
        var track = Element.New("Levels").Height(12).With(slider).On((pen, place) =>
        {
            pen.Plate(place, Colours.Track, 6);
            if (slider.Share > 0) pen.Plate(place with { Right = place.Left + place.Width * slider.Share }, Colours.Cream, 6);
            for (var line = 1; line < Lines; line++)
                pen.Plate(Area.Of(place.Left + place.Width * (line * LevelsPerLine + 1) / MathF.Max(1, slider.Max) - 2, place.Top - 4, 4, 20),
                    Colours.Quiet, 2);
        });
        slider.Look(track.Redraw);
        return track;
    }

    /// <summary>
    /// Hands out the button and the price text inside it. No action is given here, so whoever takes
    /// the button must handle its clicks.
    /// </summary>
    private static Element Offer(string text, string key, out Button button, out Text price) =>
        Button(text, key, more: Row(8, Icon("pearl", 24, Colours.Sky), Text("", Letters.Label, Colours.Cream).Out(out price))).Out(out button);
}
