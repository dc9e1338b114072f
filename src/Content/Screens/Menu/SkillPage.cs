/*
 * Builds the skill page around one SkillView. Make creates a TypeButton for each entry of kinds
 * and puts it into the view before the layout; Kind then draws each as a line, and Info builds the
 * panel with the chosen skill and its Learn button. Pips serves both the tiles and that panel, so
 * progress has the same form in both. Clicks and keys call the view, and Kind recolours and
 * redraws its line when changed or Look calls back.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The skills of the player, those that he can learn next, and the player, who poses for them.</summary>
[Screen(SceneNames.Global)]
internal static class SkillPage
{
    /// <summary>
    /// Pips makes its arrays of this length, so a bar can show at most five steps.
    /// </summary>
    private const int Levels = 5;

    /// <summary>
    /// The place in this table links a category to its line: Make creates skillTypeButtons in this
    /// order and then pairs button i with icon and name i. To move a line, change the order here
    /// alone.
    /// </summary>
    private static readonly (ShopCategory Category, string Icon, string Name)[] kinds =
    [
        (ShopCategory.SkillPower, "heart", "Body"), (ShopCategory.SkillDefence, "armour", "Defence"), (ShopCategory.SkillStamina, "runner", "Breath"),
        (ShopCategory.SkillCarControl, "steering", "Driving"), (ShopCategory.SkillMeleeWeapon, "fist", "Close fights"),
        (ShopCategory.SkillPistols, "pistol", "Pistols"),
        (ShopCategory.SkillSubMachineGuns, "machine", "Machine pistols"), (ShopCategory.SkillShotguns, "shotgun", "Shotguns"),
        (ShopCategory.SkillRifles, "rifle", "Rifles"),
        (ShopCategory.SkillMachineGuns, "machine", "Machine guns"), (ShopCategory.SkillLaunchers, "launcher", "Launchers"),
        (ShopCategory.SkillUniqeGuns, "bolt", "Curiosities"),
    ];

    private static readonly Template tile = new("Skill", o =>
    {
        var button = new Button();
        var skill = new SkillViewButton { button = button };
        o.Add(new Stack());
        o.Add(Row(18,
                Icon("heart", 46, Colours.Cream).Out(out skill.image),
                Column(6, Text("", Letters.Label, Colours.Cream).Out(out skill.caption), Pips(26, 9, out skill.progress)).Grow())
            .Pad(20, 0).Height(98).With(button).With(skill).On((pen, place) =>
            {
                pen.Plate(place, Colours.Ink.Share(0.55f));
                pen.Plate(place, Colours.Cream.Share(skill.IsSelected ? 0.17f : button.IsHovered ? 0.12f : 0.06f));
                pen.Facet(place, Colours.Cream.Share(0.035f));
                if (skill.IsSelected) pen.Outline(place, Colours.Sun, 4);
            }));
    });

    public static Element Make()
    {
        var view = new SkillView { skillViewButtonPrefab = tile, playerMannequin = Mannequin.Double, activeColor = Colours.Sky, deactiveColor = Colours.Quiet };
        // Must come before the layout, where Kind takes view.skillTypeButtons[i].
        view.skillTypeButtons = [.. kinds.Select(static kind => new TypeButton { category = kind.Category, button = new Button { TakesFocus = false } })];
        return Layers(
            ShopPage.Shade(),
            Page("Skills",
                Row(32,
                    Row(12, Icon("rank", 32, Colours.Sky), Text("0", Letters.Number, Colours.Sky).Out(out view.spLabelActive), Note("points to spend")),
                    Room(),
                    Row(12, Note("Level"), Text("1", Letters.Number, Colours.Cream).Out(out view.levelLabel))),
                Row(24, Fit.Fill,
                    Column(2, [.. kinds.Select((kind, i) => Kind(view.skillTypeButtons[i], kind.Icon, kind.Name))]).Width(300),
                    Element.New("Strip", new ScrollArea { Snaps = true }, view.bottomScroll = new SelectingScroll())
                        .Add(Column(12).Out(out view.skillsContentPanel)).Width(430).Out(out var skills),
                    Element.New("Stage", new InputTouchPad { Sensitivity = 1, downAndUpInputType = InputType.TouchPadPress, activeInStandalone = true })
                        .Grow().Out(out view.playerviewRect),
                    Info(view).Out(out var info).Width(420)),
                Hint("Up+Down", "Choose"), Row(12, Row(4, Key("Q").With(Turn("Q", -1)), Key("E").With(Turn("E", 1))), Note("Other skills")),
                MainMenu.InMissionOr(Hint(Controls.LevelUp, "Close").With(Press(Controls.LevelUp, view.Play)), Gap(0))))
            .Named("Skills").With(view).Sized(size =>
            {
                // Both columns change at the same limit, and the stage between them grows into
                // what is left. At a width of 1599 they take 350 each, at 1600 they take 430 and
                // 420.
                var isNarrow = size.X < 1600;
                skills.Width(isNarrow ? 350 : 430);
                info.Width(isNarrow ? 350 : 420);
            });

        // Returns the bare button, because Make attaches it to a picture of the key that it has
        // just created. The way goes on to view.Turn, -1 for Q and 1 for E.
        Button Turn(string key, int way)
        {
            var button = new Button { Key = key, TakesFocus = false };
            button.Clicked += () => view.Turn(way);
            return button;
        }
    }

    private static Element Kind(TypeButton tab, string icon, string name)
    {
        var line = Row(14, Icon(icon, 26, Colours.Quiet).Out(out Pictogram sign), Text(name, Letters.Label, Colours.Quiet).Out(out Text text), Room())
            .Pad(16, 0, 20, 0).Height(54).Named(name).With(tab.button).With(tab)
            .On((pen, place) => pen.Sign(place, Colours.Cream.Share(tab.IsOpen ? 0.18f : tab.button.IsHovered ? 0.08f : 0), Ends.Right));
        tab.changed += Show;
        tab.button.Look(Show);
        return line;

        void Show()
        {
            sign.Colour = text.Colour = tab.IsOpen || tab.button.IsHovered ? Colours.Cream : Colours.Quiet;
            // The plate is painted from the same state, with 0.18 if open, 0.08 if hovered and
            // otherwise 0, so the new colours alone would leave the old plate in place.
            line.Redraw();
        }
    }

    private static Element Info(SkillView view)
    {
        // View and layout share this one object, whose fields the Out calls below fill. Both
        // nextPanel and fullPanel get a place, so the panel can switch between them without
        // building anything.
        var panel = view.skillInfoPanel = new SkillInfoPanel();
        return Panel(Column(0,
            Icon("heart", 84, Colours.Sun).Out(out panel.icon).Fit(Fit.Start),
            Gap(16),
            Heading("").Out(out panel.captionText),
            Gap(8),
            Text("", Letters.Plain, Colours.Quiet).Out(out panel.descrText),
            Gap(24),
            Row(12, Pips(34, 12, out panel.skillProgressBar), Room(), Text("", Letters.Label, Colours.Quiet).Out(out panel.levelText)),
            Gap(20), Rule(), Gap(20),
            Column(8,
                Row(12, Note("The next step brings"), Room(), Text("", Letters.Number, Colours.Quiet).Out(out panel.nowText),
                    Icon("forward", 20, Colours.Quiet),
                    Text("", Letters.Number, Colours.Sky).Out(out panel.nextText)),
                Row(12, Note("All steps"), Room(), Text("", Letters.Number, Colours.Quiet).Out(out panel.lastText))).Out(out panel.nextPanel),
            Row(12, Icon("check", 30, Colours.Sky), Text("Nothing more to learn here", Letters.Label, Colours.Cream)).Out(out panel.fullPanel),
            Room(),
            Row(10, Icon("rank", 34, Colours.Sky), Text("", Letters.Heading, Colours.Cream).Out(out panel.priceText), Note("points"))
                .Out(out panel.spCostPanel),
            Gap(14),
            Note("Points come with every level.").Out(out panel.lackPanel),
            Button("Learn", "Enter", view.OnSkillUpgrade).Out(out panel.buyButton))).With(panel);
    }

    private static Element Pips(float width, float height, out UpgradableValueProgressBar bar)
    {
        // Both sets are made before the row, because bar and row must hold the same elements: the
        // bar gets them as its icons, and the row gives them their places.
        Element[] on = [.. Enumerable.Range(0, Levels).Select(_ => Pip(Colours.Cream))], next = [.. Enumerable.Range(0, Levels).Select(_ => Pip(Colours.Sun))];
        bar = new UpgradableValueProgressBar { activeIcons = on, preActiveIcons = next };
        // Each place stacks three pips, with the track lowest and cream on top. If next[2] and
        // on[2] are both shown, the third pip looks cream; with next[2] alone it has the colour
        // Sun, and with neither the track remains.
        return Row(5, [.. Enumerable.Range(0, Levels).Select(i => Layers(Pip(Colours.Track), next[i], on[i]).Width(width).Height(height))]).With(bar);

        static Element Pip(Colour colour) => Element.New("Pip").On(colour, 3);
    }
}
