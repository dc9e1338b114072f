using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The lessons for a new player, and the components that notice when he has understood them. The
/// texts name no keys. They are shown as pictures, which come from the controls.
/// </summary>
internal static class Lessons
{
    private const string Move = "Tutorial/Movement", Fight = "Tutorial/Fight", Shoot = "Tutorial/Shoot",
        Reload = "Tutorial/Reload", GetIn = "Tutorial/GetInCar", Drive = "Tutorial/Driving";
    private const string Pad = "Tutorial/JumpPad", Parachute = "Tutorial/Parachute", Glide = "Tutorial/Gliding";
    private const string Shop = "Tutorial/ShopButton", Abilities = "Shop/SelectAbilities", Buy = "Shop/Buy", Use = "Shop/Equip",
        Slot = "Shop/Abilities/SelectActiveAbility", Back = "Menu/ReturnToPlay", Kick = "Tutorial/KickAttack";

    /// <summary>The height on the screen at which keys are shown: 0 is the top, 1 the bottom. There is room for two lines over the player's head.</summary>
    private const float High = 0.2f;

    /// <summary>The lessons of the first quest. The quest starts each of them when it is needed.</summary>
    public static TutorialScenario FirstSteps => new()
    {
        ScenarioScene = SceneNames.TutorialMission,
        CanSkipped = true,
        IsGameTutorial = true,
        ScenarioElements =
        [
            Waits(Move, TutorialPointerType.ForMove, "Your car is leaving without you. Get to the kerb."),
            Waits(Fight, TutorialPointerType.ForFight, "He says it is his car now. Disagree."),
            Waits(Pad, TutorialPointerType.ForWay, "Your car is down on the coast road. The blue disc is quicker than the street."),
            // The player hangs in the air until he has read this.
            new() { UIElementKey = Parachute, PointerType = TutorialPointerType.ForParachute,
                DescriptionKey = "This is as high as it goes. Open the parachute.", WaitSidedRelease = true, PauseGame = true },
            Waits(Glide, TutorialPointerType.ForGliding, "It flies by itself. Blue is the way, yellow is money."),
            Waits(Glide, TutorialPointerType.ForGliding, "Your car stands where the hoops end."),
            Waits(Shoot, TutorialPointerType.ForShoot, "Two more of them, and a pistol on loan. Aim first."),
            Waits(Reload, TutorialPointerType.ForReload, "Back to your own. It is half empty: load it."),
            Waits(GetIn, TutorialPointerType.Default, "Your bag is in your own car. Get in."),
            // This lesson ends as soon as he drives. Otherwise he would be offered to skip the quest on the way.
            new() { UIElementKey = Drive, PointerType = TutorialPointerType.ForDriving, DescriptionKey = "The ferry waits for nobody. Follow the arrows." },
        ],
    };

    /// <summary>The lessons for buying the kick, putting it on and trying it out. Quests start them.</summary>
    public static CustomScenario[] Kicking =>
    [
        new()
        {
            CustomScenarioType = "BuyKickAbilityTutorial",
            ScenarioElements =
            [
                Shows(Shop, "There is a shop for every problem. This one is a door."),
                Shows(Abilities, "Doors are under Abilities."),
                Shows(Buy, "A kick. Free today: Jo feels bad about the door."),
                Shows(Slot, "Pick a key for it. You can change your mind."),
                Shows(Back, "Back to the door. It isn't expecting this."),
            ],
        },
        new()
        {
            CustomScenarioType = "EquipKickAbilityTutorial",
            ScenarioElements =
            [
                Shows(Shop, "You own a kick and keep it in the shop."),
                Shows(Abilities, "Doors are under Abilities."),
                Shows(Use, "Take it with you this time."),
                Shows(Slot, "Pick a key for it. You can change your mind."),
                Shows(Back, "Back to the door. It isn't expecting this."),
            ],
        },
        new() { CustomScenarioType = "KickNPCTutorial", ScenarioElements = [Kicks("Stand in front of somebody and kick him out of the queue.")] },
        new() { CustomScenarioType = "KickDoorTutorial", ScenarioElements = [Kicks("Stand in front of the door. It says push.")] },
    ];

    public static Element OnFoot(Element panel) => panel
        .With(Uses(Move, 1, InputType.VerticalMove))
        .With(Uses(Fight, 0.4f, InputType.Shoot))
        // The player may still be striking when this lesson begins. So it only ends when he has held the key for a moment.
        .With(Uses(Shoot, 0.3f, InputType.Aim, InputType.Shoot))
        .With(new SimpleHintTutorialAgent { agentKey = Reload })
        .With(Uses(Pad, 2, InputType.VerticalMove))
        .With(new SimpleHintTutorialAgent { agentKey = Parachute })
        .With(new SimpleHintTutorialAgent { agentKey = Glide });

    /// <summary>The lesson about getting in. It is shown only beside the quest's car, so that the player does not take a wrong one.</summary>
    public static void GettingIn(Element offer, Element ownCar) => ownCar.With(new SimpleHintTutorialAgent { agentKey = GetIn, area = offer });

    public static Element InCar(Element panel) => panel.With(Uses(Drive, 1, InputType.VerticalMove));

    /// <summary>The lesson that leads into the shop.</summary>
    public static Element IntoShop(Element sign) => sign.With(new ClickTutorialAgent { agentKey = Shop, agentProcesedOnClick = true });

    /// <summary>The lesson about the key for kicking.</summary>
    public static Element Kicks(Element row, AbilityButton[] abilities) => row.With(new KickTutorialAgent
    {
        agentKey = Kick, button = () => abilities.Where(static ability => ability.ButtonImage.Icon == Icons.Find("kick"))
            .Select(static ability => ability.Button).FirstOrDefault(),
    });

    /// <summary>The lesson that leads to the shelf with abilities. Its own button lies over the sign of the shelf, and the next lesson opens the shelf.</summary>
    public static void OnShelf(Element sign, ItemTypeButton shelf) => sign.Add(Element.New("Lesson").With(new ClickTutorialAgent
    {
        agentKey = Abilities, isInGlobalContext = true, onlyTutorialButton = true, prepare = () => sign.Show(), isDone = () => shelf.IsSelected,
    }).Show(false));

    /// <summary>The lessons about buying the kick and putting it on.</summary>
    public static Element WithKick(Element buttons, ShopView shop)
    {
        return buttons.With(Comes(Buy, () => IsKick() && shop.itemInfoPanel.Info.IsPurchased, Take))
            .With(Comes(Use, () => IsKick() && (shop.itemInfoPanel.Info.IsEquiped || shop.equipAbilitiesPanel.Object.IsActive), Take));

        bool IsKick() => shop.itemInfoPanel.Info?.Name == AbilityNames.KickAbility;

        void Take()
        {
            shop.OnItemTypeButtonClick(ShopCategory.Abilities);
            shop.Look(AbilityNames.KickAbility);
        }
    }

    public static Element Slots(Element row, ShopView shop) =>
        row.With(Comes(Slot, () => shop.itemInfoPanel.Info is { Name: AbilityNames.KickAbility, IsEquiped: true }));

    public static Element WayBack(Element sign, IView menu) => sign.With(Comes(Back, () => !menu.IsActive()));

    /// <summary>The layer with all lessons. Some point at an element of the screen, the others show keys.</summary>
    public static Element Overlay(TutorialView view)
    {
        view.pointers =
        [
            Frame(TutorialPointerType.Default),
            // A text above the key would cover those whom the player has to kick.
            Frame(TutorialPointerType.ForKick, isLevel: true),
            Teaches(TutorialPointerType.ForMove, float.PositiveInfinity, Controls.ToMove),
            Signs(TutorialPointerType.ForFight, float.PositiveInfinity,
                Row(28, Prompt(Controls.CapOf(InputType.Shoot), "Hold to keep hitting"), Prompt(Controls.CapOf(Keys.S), "Get back when his fist goes up"))),
            Teaches(TutorialPointerType.ForWay, 6, Controls.ToMove),
            Teaches(TutorialPointerType.ForParachute, float.PositiveInfinity, Controls.KeyOf(InputType.Parachute)),
            Teaches(TutorialPointerType.ForGliding, 5, Keys.A, Keys.D),
            Signs(TutorialPointerType.ForShoot, float.PositiveInfinity,
                Row(28, Prompt(Controls.CapOf(InputType.Aim), "Aim"), Prompt(Controls.CapOf(InputType.Shoot), "Shoot"))),
            Signs(TutorialPointerType.ForReload, float.PositiveInfinity, Row(8, Key(Controls.Reload, Cap.Loud))),
            Teaches(TutorialPointerType.ForDriving, 8, Controls.ToMove),
        ];
        return Layers(
            Layers([.. view.pointers.Select(static pointer => pointer.PointerPanel)]),
            Text("", Letters.Speech, Colours.Cream, Fit.Middle).Out(out view.descriptionText).Widest(760).Pad(28, 16)
                .On(Colours.Plate, Space.PanelCorner).Free().Out(out view.descriptionPanel),
            Draw(34, 20, static (pen, place) => pen.Icon(Icons.Find("down"), place.Middle, 30, Colours.Sun)).Free().Out(out view.descriptionArrow),
            // This is not the Enter key, because the player may still hold that key from the talk before.
            Column(8, Fit.End, Skip("Backspace", "No hints, thanks", out view.skipTutorialButton),
                Skip($"Hold {Controls.SkipQuest}", "Skip this quest, no reward", out view.gameTutorialSkipButton))
                .Out(out view.waysOut).At(1, 0).Pad(Space.Edge, 216, Space.Edge, 0)).Out(out view.overlay).Named("Lessons");
    }

    private static TutorialScenarioElement Waits(string agent, TutorialPointerType pointer, string text) =>
        new() { UIElementKey = agent, PointerType = pointer, DescriptionKey = text, WaitSidedRelease = true };

    private static TutorialScenarioElement Shows(string agent, string text) => new() { UIElementKey = agent, DescriptionKey = text };

    private static TutorialScenarioElement Kicks(string text) =>
        new() { UIElementKey = Kick, PointerType = TutorialPointerType.ForKick, DescriptionKey = text };

    /// <summary>A lesson in the menu, which goes on when the city's scenes end.</summary>
    private static OutcomeTutorialAgent Comes(string key, Func<bool> isDone, Action? prepare = null) =>
        new() { agentKey = key, isDone = isDone, prepare = prepare, isInGlobalContext = true };

    private static InputTutorialAgent Uses(string key, float seconds, params InputType[] inputs) =>
        new() { agentKey = key, trackTime = seconds, trackedInputs = inputs };

    private static TutorialView.Pointer Frame(TutorialPointerType type, bool isLevel = false)
    {
        var frame = Element.New("Frame").Free().On(static (pen, place) => pen.Outline(place.Inset(-8), Colours.Sun, 4, 14));
        return new() { PointerType = type, PointerPanel = Layers(frame), PointerImage = frame, PlaceForDescription = frame, IsLevel = isLevel };
    }

    private static TutorialView.Pointer Teaches(TutorialPointerType type, float seconds, params Keys[] keys) =>
        Signs(type, seconds, Caps(keys, Cap.Loud, 8));

    private static TutorialView.Pointer Signs(TutorialPointerType type, float seconds, Element keys)
    {
        keys.Pad(16, 10).On(Colours.Plate, Space.PanelCorner).At(0.5f, High);
        return new() { PointerType = type, PointerPanel = Layers(keys), PlaceForDescription = keys, Seconds = seconds };
    }

    private static Element Skip(string key, string text, out Button button)
    {
        button = new Button { Key = key.Replace("Hold ", ""), Hold = key.StartsWith("Hold ", StringComparison.Ordinal) ? Motion.Hold : 0, TakesFocus = false };
        return Row(12, Key(key), Note(text)).Pad(16, 10).On(Colours.Plate, Space.Corner).With(button);
    }
}
