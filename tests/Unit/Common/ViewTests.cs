/*
 * Checks which view has the focus, how the interface is hidden and shown, and where the back key
 * goes. The constructor places five views, closed at first, beside the panel and back button
 * managers, and all five write into one list: plus for focus gained, minus for focus lost, "back"
 * for the key. Take reads and empties that list, so each assertion sees only what happened since
 * the one before.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class ViewTests
{
    private readonly List<string> calls = [];
    private readonly CommonWorld world;
    private readonly IPanelManager panels;
    private readonly Panel a, toolbar, b, c, banner;

    public ViewTests()
    {
        (a, toolbar, banner) = (new("A", ViewType.Content, calls), new("T", ViewType.Toolbar, calls), new("N", ViewType.Banner, calls));
        (b, c) = (new("B", ViewType.PopUp, calls), new("C", ViewType.PopUp, calls));
        // Each view sits on an inactive object of its own, so only Open can make it visible.
        world = new CommonWorld(scene =>
        {
            scene.AddBeans("Managers", new PanelManager(), new BackButtonManager());
            foreach (var view in (Panel[])[a, toolbar, b, c, banner]) scene.AddBeans("Views", o => o.Add("View", v => v.Add(view)).IsActive = false);
        });
        panels = world.Bean<IPanelManager>();
    }

    [Fact]
    public void Only_the_uppermost_has_the_focus()
    {
        a.Open();
        toolbar.Open();
        // Content and toolbar hold the focus together; they also lose and regain it together
        // around pop-ups.
        Assert.Equal("A+ T+", Take());
        b.Open();
        c.Open();
        Assert.Equal("A- T- B+ B- C+", Take());
        b.Open(); // comes to the top again
        Assert.Equal("C- B+", Take());
        b.Close();
        c.Close();
        // Closing B uncovers C, and closing C gives the focus back to the page and its toolbar.
        Assert.Equal("B- C+ C- A+ T+", Take());
        Assert.True(a is { Object.IsActiveInHierarchy: true } && !b.Object.IsActive && !b.IsActive());
        banner.Open();
        // A banner opens without taking the focus from anyone, and CloseAllPanels leaves it
        // standing.
        Assert.Equal("", Take());
        panels.CloseAllPanels();
        Assert.Equal((null, null, true), (panels.GetCurrentOpenedContentView(), panels.GetCurrentToolbarView(), banner.Object.IsActive));
    }

    [Fact]
    public void A_view_opened_twice_is_open()
    {
        a.Open();
        a.Open();
        Assert.True(a.IsActive() && a.Object.IsActive);
        Assert.Same(a, panels.GetCurrentOpenedContentView());
    }

    [Fact]
    public void Everybody_who_hid_the_interface_must_take_it_back()
    {
        var (one, other) = (new Hider(), new Hider());
        // Three calls hide the interface, one by this hider and two by the other, and it takes
        // three calls to bring it back. After two of them the page is still hidden.
        panels.HideUI(other); // before anything was opened
        a.Open();
        panels.HideUI(one);
        panels.HideUI(one);
        banner.Open();
        panels.UnhideUI(other);
        panels.UnhideUI(one);
        Assert.False(a.Object.IsActive);
        panels.UnhideUI(one);
        Assert.True(a.Object.IsActive);
        // The page opened while hidden appears afterwards, whereas the banner opened meanwhile
        // does not.
        Assert.False(banner.Object.IsActive);
    }

    [Fact]
    public void The_back_key_closes_what_is_uppermost_and_then_reaches_the_page()
    {
        a.Open();
        toolbar.Open();
        b.Open();
        c.Open();
        Take();
        Back();
        Back();
        // Two presses close the two pop-ups from the top down; only a third reaches the page.
        Assert.Equal("C- B+ B- A+ T+", Take());
        Back();
        Assert.Equal("A back", Take());
        a.Close();
        Take();
        Back();
        // With the page closed, the toolbar is next to receive the key.
        Assert.Equal("T back", Take());
    }

    [Fact]
    public void The_back_key_knows_of_a_mission_that_was_there_before_it()
    {
        var asked = new List<bool>();
        var begunInMission = new CommonWorld(scene =>
        {
            Mocks.ClearMocks();
            StandIn.Of<ILoadSceneManager>(("IsAnyMissionSceneLoaded", _ => true));
            scene.AddBeans("Managers", new PanelManager(), new BackButtonManager(), new Asked(asked));
        });
        begunInMission.Bean<Asked>().Open();
        begunInMission.Bean<IBackButtonManager>().BackButtonClicked();
        Assert.Equal([true], asked);
    }

    [Fact]
    public void A_view_that_is_gone_is_only_reported_when_it_is_closed()
    {
        a.Open();
        a.Object.Destroy();
        a.Close();
        // The error ends up among the crashes of the world; Close itself does not throw into the
        // caller.
        Assert.Equal("Panel this = NULL", Assert.Single(world.Crashes).Message);
    }

    /// <summary>
    /// Press and release both happen before the one frame, so even so short a tap has to be
    /// noticed.
    /// </summary>
    private void Back()
    {
        var devices = world.World.Part<Input>();
        devices.Press(Keys.Escape);
        devices.Release(Keys.Escape);
        world.World.Frame();
    }

    private string Take()
    {
        var all = string.Join(' ', calls);
        calls.Clear();
        return all;
    }

    private sealed class Hider : IUIHider;

    [PostResolveDependency]
    private sealed class Asked(List<bool> answers) : BaseView, IBackButtonListener
    {
        public override IUIController? GetCurrentController() => null;
        public override ViewType GetViewType() => ViewType.Content;
        public void BackButtonClicked(bool isSceneContext) => answers.Add(isSceneContext);
    }

    [PostResolveDependency]
    private sealed class Panel(string name, ViewType type, List<string> calls) : BaseView, IBackButtonListener, IUIController
    {
        public override IUIController GetCurrentController() => this;
        public override ViewType GetViewType() => type;

        /// <summary>
        /// Pop-ups answer the key by closing, which shows up as focus changes; the others only note
        /// that it reached them.
        /// </summary>
        public void BackButtonClicked(bool isSceneContext)
        {
            if (type is ViewType.PopUp) Close();
            else calls.Add($"{name} back");
        }

        public void OnOpen() { }
        public void OnClose() { }
        void IUIController.OnFocus() => calls.Add($"{name}+");
        void IUIController.OnFocusLost() => calls.Add($"{name}-");
    }
}
