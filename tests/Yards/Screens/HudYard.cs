/*
 * Fills the whole heads-up display with sample values and checks how it behaves when crowded.
 * Build makes the foot panel, the vehicle panels and the common screen and leaves their views
 * inactive; the constructor then opens two of them and writes values into the displays. Play turns
 * through the content panels and sends messages for whoever watches, while the tests drive the
 * same hud and onFoot directly. They look at places on the screen, the life of messages, key
 * hints, memory and draw calls.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The heads-up display on a street that does not exist, with everything it can show.</summary>
[Yard("Hud")]
public sealed class HudYard : Yard
{
    /// <summary>
    /// Build assigns these three while the base constructor runs. Field initialisers come before
    /// that in C#, so the null here does not overwrite them, and the constructor body below can
    /// already use them.
    /// </summary>
    private Canvas canvas = null!;
    private CommonGameView hud = null!;
    private DefaultView onFoot = null!;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("Inputs", new InputManager(), Controls.Hands, new PoolManager());
        canvas = new Canvas();
        scene.AddBeans("Screen", o =>
        {
            o.Add(canvas);
            o.Add(new PanelManager());
            // The foot panel comes first because the common screen is made with its Reload
            // element.
            canvas.Add(FootPanel.Make(out onFoot));
            foreach (var panel in VehiclePanels.All) canvas.Add(panel);
            canvas.Add(HudScreen.Make(onFoot.Reload));
            hud = o.Find<CommonGameView>(inactive: true)!;
            // Runs after all panels are on the canvas, so that none is left open; the constructor
            // and Play open what they need.
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
        });
        scene.AddBeans("Controllers", new CommonGameUIController { type = "Currency/Money" },
            new DefaultUIController { interactButtonSprites = VehiclePanels.InteractSigns });
    }

    public HudYard()
    {
        hud.Open();
        onFoot.Open();
        onFoot.ChangeRightControlPanel(RightControllPanelType.Walking);
        // A tuple assignment goes from left to right, so Max is 100 before Value becomes 72. Keep
        // that order in the other bars too.
        Set<PlayerHPSliderDisplay>(display => (display.slider.Max, display.slider.Value) = (100, 72));
        Set<PlayerArmorSliderDisplay>(display => { (display.slider.Max, display.slider.Value) = (100, 45); display.line!.Show(); });
        Set<PlayerStaminaSliderDisplay>(display => { (display.slider.Max, display.slider.Value) = (100, 88); display.blinker.Element.Show(false); });
        Set<PlayerWeaponDisplay>(display =>
        {
            foreach (var part in display.ammoParts) part.Show();
            display.weaponImage.Element.Show();
            display.weaponImage.Icon = Icons.Find("pistol");
            display.loadedText.Write(12);
            display.carriedText.Write(84);
        });
        Set<AmountDisplay>(display => { display.amountText.Value = "48.25K"; display.line?.Show(); });
        Set<PlayerPoliceAggroDisplay>(display =>
        {
            display.plate!.Show();
            for (var i = 0; i < 2; i++) display.policeAggroObjects[i].policeAggroIcon.Show();
        });
        World.Frame();

        void Set<T>(Action<T> show) where T : class
        {
            // Reaches inactive panels as well, and every display of the type, so a bar that exists
            // on several panels shows the same value on each.
            foreach (var display in canvas.Object.FindAll<T>(inactive: true)) show(display);
        }
    }

    /// <summary>A panel a second.</summary>
    protected override void Play()
    {
        var panels = canvas.Object.FindAll<BaseView>(inactive: true).FindAll(view => view.GetViewType() == ViewType.Content);
        // The whole seconds choose the panel: with five panels, 7.3 seconds gives 7 % 5, the
        // third. The check for IsActive keeps the setup below from running again in each frame of
        // that second.
        var panel = panels[(int)Time.Now % panels.Count];
        if (!panel.IsActive())
        {
            panel.Open();
            if (panel is VehicleBaseView vehicle)
            {
                vehicle.MainShootButtonToggle(true);
                vehicle.SecondShootButtonToggle(true);
                vehicle.CrossHairToggle(true);
                vehicle.SecondShootCooldownToggle(0.6f);
                vehicle.SetHaveBeaconLight(true);
            }
        }
        // Happens once, on the fifth frame, while the messages below repeat: money at frames 20,
        // 90 and 160, weapons at 50, 120 and 190.
        if (Time.Frame == 5) ShowAll();
        if (Time.Frame % 70 == 20) hud.CreateInGameMessage("+250 Parcel delivered", MessageType.Money, Icons.Find("cash"), 65);
        if (Time.Frame % 70 == 50) hud.CreateInGameMessage("Pistol", MessageType.Weapon, Icons.Find("pistol"), 65);
    }

    /// <summary>What quests, fights and races bring.</summary>
    private void ShowAll()
    {
        hud.ShowQuestTimer(true);
        hud.SetQuestTimer(83.6f);
        hud.ToggleQuestZoneWarning(true);
        hud.SetQuestZoneTimer(14.9f);
        hud.ActivateRacePanel(true);
        hud.DisplayPlayerPlace("2 / 8");
        hud.DisplayRaceTime("01:12");
        hud.SetQuestDistanceViewSlider(new() { MaxValue = 100, CurrentValue = 80 });
        hud.ShowTeammateHP(true);
        hud.SetTeammateHP(40, 100);
        hud.OpenPhonePanel(null, "Ana");
        hud.SetBossHealthSlider(true, 640, 1000);
        hud.OpenBrawlScorePanel(true, 10);
        hud.ShowBrawlMessage("Window smasher");
        hud.ChangeBrawlScore(420, 10, 1900);
        hud.SetBrawlSliderValue(6);
        hud.SetAmmoOfferButtonState(true);
        hud.SetAmmoOfferPrice(180, null);
        foreach (var offer in (Element[])[hud.mapButton, hud.shopButtonGO, hud.levelUpButton, hud.bribeButton, hud.freeGemsButton]) offer.Show();
        hud.SetDiscountItems(3);
        // The position is in canvas units, not shares, so the share of 0.6 is multiplied by the
        // canvas size first.
        hud.SetDefaultMarkPosition(new(canvas.Screen * new Vector2(0.6f, 0.6f), 0));
        hud.SetDefaultMarkDistanceText("240 M");
        onFoot.SetWeaponHeat(0.8f, 0.6f, true, "Double damage");
        onFoot.ControllHitMark(true, 1, true);
        onFoot.SetCrosshairScatter(0.5f);
    }

    [Fact]
    public void A_goal_beyond_the_edge_is_read_beside_the_panels()
    {
        // A four-digit distance makes the mark wide, which is the harder case for keeping it clear
        // of the panels.
        hud.SetDefaultMarkDistanceText("1240 M");
        var mark = hud.markObject.Object.Children[0].Need<Element>();
        Element[] panels = [onFoot.Object.Find("Keys")!.Need<Element>(), hud.Object.Find("Map")!.Need<Element>(), hud.Object.Find("Vitals")!.Need<Element>(), hud.Object.Find("Wealth")!.Need<Element>()];
        // A panel without a real size would pass the overlap check below without proving anything.
        Assert.All(panels, static panel => Assert.True(panel.Size.X > 60));
        // Walks the mark along the top and bottom edges, where the panels are, in steps of a
        // twenty-fifth of the width. Each step gets 0.05 seconds to settle before it is measured.
        for (var x = 0.04f; x < 1; x += 0.04f)
            foreach (var y in (float[])[45, canvas.Screen.Y - 45])
            {
                hud.SetDefaultMarkPosition(new(canvas.Screen.X * x, y, 0));
                hud.SetDefaultMarkTurn(TurnSide.Either);
                Run(0.05f);
                var (min, max) = mark.Pixels;
                // Two boxes are apart if one ends before the other begins on at least one axis;
                // touching edges count as apart.
                Assert.All(panels, panel => Assert.True(panel.Pixels.Max.X <= min.X || panel.Pixels.Min.X >= max.X || panel.Pixels.Max.Y <= min.Y || panel.Pixels.Min.Y >= max.Y,
                    $"At {x:0.00}, {y} it lies on {panel.Object.Name}: {min}-{max}, {panel.Pixels}"));
                Assert.True(min.X >= 0 && max.X <= canvas.Screen.X && min.Y >= 0 && max.Y <= canvas.Screen.Y, $"At {x:0.00}, {y} it leaves the screen: {min}-{max}");
            }
    }

    [Fact]
    public void What_does_not_change_costs_nothing()
    {
        // Lets first-time work such as caches and compiled methods finish before memory is
        // counted.
        Run(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++)
        {
            onFoot.ChangeRightControlPanel(RightControllPanelType.Walking);
            World.Frame();
        }
        // The limit is for all 200 frames together. The smallest object takes 24 bytes on a 64-bit
        // runtime, so a single one per frame would already come to 4800.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
    }

    [Fact]
    public void News_come_one_after_the_other_and_too_many_are_dropped()
    {
        // All 60 arrive within one frame, which is more than can wait. The first 51, 0 to 50, must
        // be shown at some time, and 51 to 59 are lost.
        for (var i = 0; i < 60; i++) hud.CreateInGameMessage($"{i}", MessageType.Undefined, null, 0);
        var seen = new HashSet<string>();
        for (var second = 0; second < 45; second++)
        {
            // Looks once a second, so a message has to stay long enough to be met by one of the
            // looks, and at most four may stand at once.
            Run(1);
            var now = canvas.Object.FindAll<InGameMessage>();
            Assert.InRange(now.Count, 0, 4);
            seen.UnionWith(now.Select(message => message.messageText.Value));
        }
        // Sorted as numbers, since as text "10" would come before "2". The sorting also means that
        // the order of appearance is not checked here.
        Assert.Equal(Enumerable.Range(0, 51).Select(i => $"{i}"), seen.OrderBy(int.Parse));
    }

    [Fact]
    public void News_never_lie_on_each_other()
    {
        for (var i = 0; i < 4; i++) hud.CreateInGameMessage($"+{i}", MessageType.Money, Icons.Find("cash"), 65);
        for (var frame = 0; frame < 600; frame++)
        {
            World.Frame();
            var seen = canvas.Object.FindAll<InGameMessage>().Select(static message => message.messageBody.Pixels).OrderBy(static place => place.Min.Y).ToArray();
            // Sorted from top to bottom, comparing neighbours is enough. They may overlap by less
            // than one pixel, which leaves room for rounding while they move.
            for (var i = 1; i < seen.Length; i++) Assert.True(seen[i].Min.Y > seen[i - 1].Max.Y - 1, $"{frame}: {seen[i - 1]} and {seen[i]}");
        }
    }

    /// <summary>The plates of earlier messages are used again.</summary>
    [Fact]
    public void Every_find_is_named_and_counted()
    {
        for (var found = 1; found < 4; found++)
        {
            hud.CreateInGameMessage("Hooks", MessageType.Collect, null, 65);
            hud.CreateInGameMessage($"{found}/8", MessageType.Collect, Icons.Find("magnet"), 65);
            // Text and icon state are kept as a pair, so a reused plate that still has the magnet
            // of the round before would show up as ("Hooks", true).
            var seen = new HashSet<(string, bool)>();
            // Ten seconds must also be enough for both messages to go: a "1/8" that was still
            // there in the next round would be one entry too many.
            for (var left = 10f; left > 0; left -= 0.1f)
            {
                Run(0.1f);
                seen.UnionWith(canvas.Object.FindAll<InGameMessage>().Select(static message => (message.messageText.Value, message.messageIcon.Object.IsActive)));
            }
            Assert.Equal([("Hooks", false), ($"{found}/8", true)], seen);
        }
    }

    /// <summary>Whoever overlooks a request has a quest that seems stuck, and whoever can still read it need not be told.</summary>
    [Theory]
    [InlineData(MessageType.SitInCar), InlineData(MessageType.Chase)]
    public void A_request_is_repeated_when_it_has_gone(MessageType type)
    {
        var told = 0;
        for (var (seconds, before) = (0f, 0); seconds < 20; seconds += 0.1f)
        {
            // The same request is sent ten times a second, yet no second copy may appear while the
            // first is up.
            hud.CreateInGameMessage("On foot, please", type, null, 65);
            Run(0.1f);
            var now = canvas.Object.FindAll<InGameMessage>().Count;
            Assert.InRange(now, 0, 1);
            // Counts the moments when a message appears: counts of 0, 1, 1, 0, 1 make two. Over 20
            // seconds it must come back, but not so often that it flickers.
            if (now > before) told++;
            before = now;
        }
        Assert.InRange(told, 3, 8);
    }

    [Fact]
    public void Keys_keep_out_of_the_corners_and_the_last_come_up_when_the_first_are_known()
    {
        var input = World.Part<Input>();
        Element keys = Find("Keys"), jump = keys.Object.Find("Jump")!.Need<Element>(), sprint = keys.Object.Find("Sprint")!.Need<Element>();
        foreach (var (width, height) in ((int, int)[])[(1024, 768), (1280, 720), (1920, 1080), (2560, 1080)])
        {
            World.Part<Canvases>().Resize(width, height);
            Press(Keys.F12);
            Assert.True(keys.Pixels.Min.X > Find("Map").Pixels.Max.X, $"The keys lie on the map at {width}.");
            Assert.True(keys.Pixels.Max.X < Find("In hand").Pixels.Min.X, $"The keys lie on the weapon at {width}.");
            // Below a width of 1280 the hint for jumping may fold away; from there on it has to be
            // readable.
            Assert.True(IsSaid(jump) || width < 1280, $"There is no room at {width}.");
        }
        World.Part<Canvases>().Resize(1024, 768);
        Press(Keys.F12);
        // On the narrow screen the sprint hint has no room at first. Using W and Space six times
        // each makes their hints give way, and then it unfolds.
        Assert.False(IsSaid(sprint));
        for (var i = 0; i < 6; i++)
        {
            Press(Keys.W);
            Press(Keys.Space);
        }
        Run(0.5f);
        Assert.True(IsSaid(sprint));

        // The key works without its hint.
        static bool IsSaid(Element reminder) => reminder.Size.X > 10;

        // Looks on the foot panel first and then on the common screen, so a name that both have
        // means the one on foot.
        Element Find(string name) => onFoot.Object.Find(name)?.Get<Element>() ?? hud.Object.Find(name)!.Need<Element>();

        void Press(Keys key)
        {
            // The key stays down for 0.1 seconds and up for as long, so that each press is seen as
            // a separate one.
            input.Press(key);
            Run(0.1f);
            input.Release(key);
            Run(0.1f);
        }
    }

    [Fact]
    public void It_is_painted_in_few_calls_at_any_size()
    {
        var canvases = World.Part<Canvases>();
        canvases.PaintsUnseen = true;
        for (var i = 0; i < 5; i++) hud.CreateInGameMessage($"+{i}", MessageType.Money, Icons.Find("cash"), 65);
        foreach (var (width, height) in ((int, int)[])[(640, 360), (1280, 720), (2560, 1080), (1440, 1080)])
        {
            canvases.Resize(width, height);
            Run(0.5f);
            // The lower limit of 1 matters as much as the upper: 0 would mean that nothing was
            // painted and the count proved nothing.
            Assert.InRange(canvases.Cost.DrawCalls, 1, 20);
        }
    }
}
