/*
 * Sets up a sideways strip of five skills and a looped column of six goods, both of which snap to
 * the item in the middle. Selecting a skill and clicking a good write to one shared list, which
 * the tests read and empty with Take. Drag plays a mouse drag over several frames, and FromMiddle
 * measures how far a skill is from the middle of the strip.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>A strip of skills and an endless column of goods, to drag.</summary>
[Yard("Scrolls")]
public sealed class ScrollsYard : Yard
{
    private readonly List<string> done = [];
    private Canvas canvas = null!;
    private SelectingScroll strip = null!;
    private LoopedVerticalSelectingScroll column = null!;
    private Item[] items = null!;

    protected override void Build(Scene scene)
    {
        canvas = new Canvas();
        items = [.. new[] { "heart", "runner", "strength", "aim", "luck" }.Select(icon => new Item(icon, done))];
        scene.Add("Canvas", o => o.Add(canvas));
        canvas.Add(Layers(
            Element.New("Ground").On(static (pen, place) => pen.Plate(place, Colours.Raised, 0)),
            Element.New("Strip", new ScrollArea { IsHorizontal = true, Snaps = true }, strip = new SelectingScroll())
                .Add(Row(24, [.. items.Select(item => item.Face)])).Width(700).Height(160).At(0.3f, 0.5f),
            Element.New("Column", new ScrollArea { Snaps = true }, column = new LoopedVerticalSelectingScroll())
                .Add(Column(12, Goods("Shirts"), Goods("Trousers"), Goods("Shoes"), Goods("Caps"), Goods("Glasses"), Goods("Masks")))
                .Width(320).Height(340).At(0.85f, 0.5f)));
        // These are the items whose faces stand in the row above, in the same order.
        strip.SetItems(items);

        // The name is also what the test uses to find the good in the scene.
        Element Goods(string name) => Choice("shirt", name, () => done.Add(name)).Width(320);
    }

    [Fact]
    public void A_new_strip_shows_its_end_and_glides_back_and_a_drag_chooses_what_comes_to_the_middle()
    {
        // Setting the items anew starts the opening glide from its beginning: after one frame the
        // last item is near the middle, and two seconds later the first one is. The glide itself
        // must not report any choice.
        strip.ClearItems();
        strip.SetItems(items);
        World.Frame();
        Assert.True(FromMiddle(items[4]) < 60);
        Run(2);
        Assert.True(FromMiddle(items[0]) < 2);
        Assert.Empty(done);

        // The drag brings the second item closest, and the snap covers the rest of the way within
        // the second that follows.
        Drag("Strip", new(-120, 0));
        Run(1);
        Assert.True(FromMiddle(items[1]) < 2);
        Assert.Equal("heart- runner+!", Take());
        // Choosing from code reports the change without the "!", unlike the drag above, so it does
        // not count as a click.
        strip.SetSelectedItem(items[4]);
        Run(2);
        Assert.True(FromMiddle(items[4]) < 2);
        Assert.Equal("runner- luck+", Take());
    }

    [Fact]
    public void Letting_go_of_the_column_clicks_the_middle_one_and_it_has_no_end()
    {
        Run(0.1f);
        Drag("Column", new(0, -80));
        Assert.Equal("Masks", Take());
        column.Dragable = false;
        // The column cannot move now, but letting go still clicks the middle one, so "Masks" comes
        // a second time.
        Drag("Column", new(0, 80));
        Assert.Equal("Masks", Take());
        column.Dragable = true;

        var shoes = canvas.Object.Find("Shoes")!;
        column.SetSelectedItem(shoes.Need<Element>());
        Run(2);
        Assert.Equal(MiddleOf(canvas.Object.Find("Column")!).Y, MiddleOf(shoes).Y, 2f);
        column.Object.IsActive = false;
        column.Object.IsActive = true;
        Drag("Column", new(0, 80));
        Assert.Equal("Caps", Take());
    }

    private float FromMiddle(Item item) => Vector2.Distance(MiddleOf(item.Face.Object), MiddleOf(canvas.Object.Find("Strip")!));
    private static Vector2 MiddleOf(SceneObject o) => o.Need<Element>().Pixels is var (min, max) ? (min + max) / 2 : default;

    private void Drag(string name, Vector2 by)
    {
        var devices = World.Part<Input>();
        var from = MiddleOf(canvas.Object.Find(name)!);
        devices.MoveMouse(from);
        devices.Press(Keys.MouseLeft);
        // Goes the way in five equal parts with a frame before each, so the scroll sees a moving
        // pointer and not one jump; -120 becomes five steps of -24. The frame after the loop
        // delivers the last step before the button is released.
        for (var i = 1; i <= 5; i++)
        {
            World.Frame();
            devices.MoveMouse(from + by * canvas.ScaleFactor * i / 5);
        }
        World.Frame();
        devices.Release(Keys.MouseLeft);
        World.Frame();
    }

    private string Take()
    {
        // Entries are joined by spaces and the list is emptied, so each check sees just what came
        // since the one before.
        var all = string.Join(' ', done);
        done.Clear();
        return all;
    }

    /// <summary>
    /// A skill that reports to the yard: it holds the yard's own list, not a copy, so its entries
    /// stand among the others in the order they came.
    /// </summary>
    private sealed class Item : IScrollSelectable
    {
        private readonly string icon;
        private readonly List<string> done;
        private readonly Pictogram sign;

        public Item(string icon, List<string> done)
        {
            (this.icon, this.done) = (icon, done);
            Face = Icon(icon, 90, Colours.Quiet).Out(out sign).Pad(20).On(Colours.Plate);
        }

        public Element Face { get; }

        public void SetSelected(bool isSelected, bool callOnClick)
        {
            sign.Colour = isSelected ? Colours.Sun : Colours.Quiet;
            // Writes a short code: "heart-" for a skill that lost the choice, "runner+!" for one
            // chosen with a click and "luck+" for one chosen without.
            done.Add($"{icon}{(isSelected ? '+' : '-')}{(callOnClick ? "!" : "")}");
        }

        public Element GetTransform() => Face;
    }
}
