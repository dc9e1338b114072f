/*
 * Stacks a page and two windows to check which view has the keys and what Esc closes. Build makes
 * three Leaf views and hides them, and the constructor opens the page. Enter then leads from the
 * page to the offer and on to the price, whose own button closes it again. Each Leaf notes whether
 * it has focus, and the tests compare the three notes after every step.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>A page with two windows over it. Esc goes back one by one.</summary>
[Yard("Views")]
public sealed class ViewsYard : Yard
{
    private Leaf page = null!, offer = null!, price = null!;

    protected override void Build(Scene scene)
    {
        (page, offer, price) = (new(ViewType.Content), new(ViewType.PopUp), new(ViewType.PopUp));
        // The views have to exist before this, as the buttons below bind to the Open and Close of
        // the very objects held in the fields now.
        scene.AddBeans("Screen", o =>
        {
            o.Add(new PanelManager());
            var canvas = o.Add(new Canvas());
            canvas.Add(Layers(
                Element.New("Ground").On(static (pen, place) => pen.Plate(place, Colours.Raised, 0)),
                Page("Boat yard", Room(), Choices(4, Line("boat", "See the boat", offer)), Hint("Enter", "Open"), Hint("Esc", "Back"))).With(page));
            canvas.Add(Window("The boat leaves at seven.", Button("What does it cost?", "Enter", price.Open)).With(offer));
            canvas.Add(Window("More than you have.", Button("Then I swim.", "Enter", price.Close)).At(0.6f, 0.6f).With(price));
            foreach (var view in o.FindAll<Leaf>(inactive: true)) view.Object.IsActive = false;
        });
        scene.AddBeans("Managers", new BackButtonManager());
    }

    public ViewsYard()
    {
        page.Open();
        World.Frame();
    }

    [Fact]
    public void Keys_reach_the_uppermost_view_alone_and_esc_goes_back_one_by_one()
    {
        Tap(Keys.Enter);
        Assert.Equal((false, true, false), Focus);
        Tap(Keys.Enter);
        Assert.Equal((false, false, true), Focus);
        Tap(Keys.Escape);
        Assert.Equal((false, true, false), Focus);
        // From the offer, the first Enter opens the price and the second presses the button that
        // closes it. Escape therefore meets the offer and leads back to the page.
        Tap(Keys.Enter);
        Tap(Keys.Enter);
        Tap(Keys.Escape);
        Assert.Equal((true, false, false), Focus);
        Assert.True(page.Object.IsActiveInHierarchy && !offer.Object.IsActive && !price.Object.IsActive);
    }

    /// <summary>
    /// In the order page, offer, price; exactly one is expected to be true at each check.
    /// </summary>
    private (bool, bool, bool) Focus => (page.HasFocus, offer.HasFocus, price.HasFocus);

    private static Element Window(string text, Element button) =>
        Layers(QuestionDialog.Veil(), Panel(Column(32, Heading(text), button)).Width(560).At(0.5f, 0.5f)).Named(text);

    private static Element Line(string icon, string text, Leaf view)
    {
        var line = Choice(icon, text, view.Open);
        line.Object.Need<Button>().IsFirst = true;
        return line;
    }

    /// <summary>
    /// A view with no controller of its own, which does nothing but remember the last focus call it
    /// got.
    /// </summary>
    [PostResolveDependency]
    private sealed class Leaf(ViewType type) : BaseView
    {
        public bool HasFocus { get; private set; }

        public override IUIController? GetCurrentController() => null;
        public override ViewType GetViewType() => type;
        public override void OnFocus() => HasFocus = true;
        public override void OnFocusLost() => HasFocus = false;
    }
}
