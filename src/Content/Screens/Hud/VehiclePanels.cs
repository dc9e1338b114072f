using SkiaSharp;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The controls of everything that is driven, flown or ridden: hints for keys, and sticks or buttons for fingers.</summary>
internal static class VehiclePanels
{
    public static readonly InteractSprite[] InteractSigns =
        [new(InteractButtonType.Car, Icons.Find("car")), new(InteractButtonType.SkateBoard, Icons.Find("board"))];

    public static Element[] All => [Car(), Tank(), Mech(), Helicopter(), Aircraft(), Skateboard(), Selfie()];

    private const string PutAway = "Put the board away";

    /// <summary>The speed upwards of a car's jump, in m/s. With a slower one the wheels stay on the ground.</summary>
    private const float
        Lifts = 2.2f, // the hint for jumping appears above this
        HardlyLifts = 1.9f; // it disappears below this

    /// <summary>A ring that shows how far a gun has reloaded.</summary>
    private static readonly Picture ring = Picture.Draw(128, 128, static canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 10, Color = new SKColor(0xFF, 0xC8, 0x3D) };
        canvas.DrawCircle(64, 64, 56, paint);
    });

    private static Element Car()
    {
        var view = new CarView();
        view.vehicleControlPanels =
        [
            new(VehiclePrototype.Car, Icons.Find("car"), Row(0, Drives(), Jumps())),
            new(VehiclePrototype.Moto, Icons.Find("bicycle"),
                Row(0, Drives(), Jumps(), Reminder("On one wheel", Keys.LeftControl, Keys.LeftShift))),
            new(VehiclePrototype.Bicycle, Icons.Find("bicycle"),
                Row(0, Drives(), Jumps(), Reminder("On one wheel", Keys.LeftControl, Keys.LeftShift))),
            new(VehiclePrototype.Ship, Icons.Find("boat"), Row(0, Drives())),
        ];
        var panel = Driven(view, "car", [.. view.vehicleControlPanels.Select(static panel => panel.Panel)]);
        view.sign = view.interactButton.Object.Find<Pictogram>(inactive: true)!;
        return Lessons.InCar(panel);
    }

    private static Element Tank() => Driven(new TankView(), "tank", Drives());
    private static Element Mech() => Driven(new MechView(), "tank", Drives());
    private static Element Helicopter() =>
        Flown(new AirView(), "helicopter", Reminder("Rise and sink", Keys.Space, Keys.LeftControl), Drives("Fly where you look"));

    private static Element Aircraft()
    {
        var word = Reminder("Take off", Caps([Keys.Space, Keys.S]), Keys.S);
        return Flown(new AircraftView(), "plane", word, Drives("Steer"), Reminder("Faster and slower", Keys.Space, Keys.LeftControl))
            .With(new WhileOfUse { Word = word, IsOfUse = static (actors, _) => actors.GetCurrentActor()?.IsOnGround() == true });
    }

    private static Element Skateboard()
    {
        var view = new SkateboardView();
        var look = LookPad(out var pad);
        return Panel(look, view, Cross().Out(out view.crossHair).Show(false), MoveStick(), null,
            LeaveBy("board", PutAway, out view.interactButton, out var word).With(new Nearby { Word = word }),
            Drives("Steer"),
            Reminder("Jump", InputType.Jump),
            Reminder("Shoot", InputType.Shoot, new InputShootButton { TouchPad = pad, Key = Controls.KeyOf(InputType.Shoot) })
                .Out(out view.shootButton).Show(false));
    }

    private static Element Selfie() => Panel(LookPad(out _), new SelfieStickView(), null, null, null,
        Offer("Take the picture", InputType.DoSelfie), Offer("Put the stick away", InputType.SelfieStick));

    /// <summary>The hint for steering. Each kind of vehicle has its own, so that a player who knows how to drive a car still sees it in a boat.</summary>
    private static Element Drives(string action = "Drive") => Reminder(action, Controls.ToMove);

    /// <summary>The hint for jumping. Heavy cars must be fast for a jump that lifts them off the ground.</summary>
    private static Element Jumps()
    {
        var word = KeyWord("Jump", InputType.VehicleJump);
        return Reminder(new InputButton { Type = InputType.VehicleJump, RaiseOnUp = true, Key = Controls.KeyOf(InputType.VehicleJump) }, word)
            .With(new WhileOfUse
            {
                Word = word,
                IsOfUse = static (actors, isShown) => actors.GetCurrentActor() is ICarPlayerActor car && car.JumpSpeed > (isShown ? HardlyLifts : Lifts),
            });
    }

    private static Element Driven(DrivingView view, string icon, params ReadOnlySpan<Element?> more)
    {
        view.controllPanels =
        [
            new(UIVehicleControlType.Joystick, MoveStick()),
            new(UIVehicleControlType.Buttons, Row(16, Pedal("back", InputType.HorizontalMove, -1), Pedal("forward", InputType.HorizontalMove, 1), Gap(64),
                Pedal("down", InputType.VerticalMove, -1), Pedal("up", InputType.VerticalMove, 1)).ForFingers()),
            new(UIVehicleControlType.Pad, MoveStick(360)),
        ];
        var station = new Button { Key = Controls.NextStation, TakesFocus = false };
        station.Clicked += view.NextStation;
        var radio = Row(12,
            Icon("music", 24, Colours.Quiet),
            Element.New("Station", new Image { KeepsAspect = true }).Width(30).Height(30).Out(out view.radioIcon),
            Note("").Out(out view.radioName),
            Key(Controls.NextStation))
            .Pad(22, 12).On(static (pen, place) => pen.Sign(place, Colours.Plate, Ends.Left)).Named("Radio").With(station)
            .With(new ButtonClickSound { sound = SoundType.RadioTune }).Out(out view.radioPanel);
        return Armed(view, icon, Layers([.. view.controllPanels.Select(static panel => panel.Panel)]), radio, more);
    }

    /// <summary>A panel for aircraft. The most important hints come first, because a narrow window omits the last ones.</summary>
    private static Element Flown(VehicleBaseView view, string icon, params ReadOnlySpan<Element?> hints) => Armed(view, icon, MoveStick(), null, hints);

    /// <summary>A panel with buttons for guns. They are only shown in vehicles with guns.</summary>
    private static Element Armed(VehicleBaseView view, string icon, Element stick, Element? beside, params ReadOnlySpan<Element?> hints)
    {
        view.crossHair = Cross().Show(false).Object;
        var guns = Row(12,
            Gun(InputType.Shoot, out view.mainShootButton, out view.mainShootButtonIcon, out view.mainCooldownIcon),
            Gun(InputType.Fire2, out view.secondShootButton, out view.secondButtonIcon, out view.secondCooldownIcon));
        var lights = new InputSwitchButton { Type = InputType.VehicleBeaconLights, RaiseOnUp = true, Key = Controls.KeyOf(InputType.VehicleBeaconLights) };
        var beacons = Row(12, Key(Controls.CapOf(InputType.VehicleBeaconLights)), Layers(
            Icon("bolt", 26, Colours.Sun).Out(out lights.enable).Show(false), Icon("bolt", 26, Colours.Quiet).Out(out lights.disable)), Note("Beacons"))
            .Pad(16, 0).With(new Button { TakesFocus = false }).With(lights).Show(false);
        view.beaconLightsButton = lights;
        return Panel(LookPad(out _), view, view.crossHair.Need<Element>(), stick, Column(12, Fit.End, guns, beside),
            [LeaveBy(icon, "Get out", out view.interactButton, out var word).With(new WayOut { Word = word }), .. hints, beacons]);
    }

    private static Element Panel(Element look, BaseView view, Element? sight, Element? stick, Element? corner, params ReadOnlySpan<Element?> hints) => Layers(
        look, sight?.At(0.5f, 0.5f),
        Layers(
            stick?.At(0.22f, 1),
            // This is above the player's weapon and supplies, which are in the same corner.
            corner?.At(1, 0.72f),
            KeyPlate(hints).UnlessCovered()).Pad(Space.Edge, 40).Widest(2240)).Named(view.GetType().Name).With(view);

    private static Element LeaveBy(string icon, string action, out Button button, out Text word) =>
        Row(12, Key(Controls.CapOf(InputType.Interact), Cap.Loud), Icon(icon, 32, Colours.Cream), Text(action, Letters.Label, Colours.Cream).Out(out word))
            .Pad(16, 0).Named("Interact").Plays(InputType.Interact).Out(out button);

    private static Element Gun(InputType input, out SceneObject button, out Pictogram icon, out Image cooldown)
    {
        var tile = Column(6, Fit.Middle,
            Layers(Icon("bullets", 44, Colours.Cream).Out(out icon).At(0.5f, 0.5f),
                Element.New("Ready", new Image { Picture = ring, Filling = Filling.Round, Filled = 0 }).Out(out cooldown))
                .Width(76).Height(76),
            Key(Controls.CapOf(input))).Pad(10).On(Colours.Plate).Plays(input).Show(false);
        button = tile.Object;
        return tile;
    }

    /// <summary>One gets out of a car, but off a motorcycle.</summary>
    private sealed class WayOut : Behaviour, IBean
    {
        internal required Text Word;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private ILocalizationManager localizationManager = null!;

        protected override void OnFrame() => Word.Value = localizationManager.Translate(actors.IsCurrentActorHasVehicle(out var rider)
            && rider.GetVehiclePrototype() is VehiclePrototype.Moto or VehiclePrototype.Bicycle ? "Get off" : "Get out");
    }

    /// <summary>Beside a vehicle, the key that puts the board away means the vehicle.</summary>
    private sealed class Nearby : Behaviour, IBean
    {
        internal required Text Word;

        [Inject] private IVehicleEntrance vehicleEntrance = null!;
        [Inject] private IVehicleManager[] vehicleManagers = null!;
        [Inject] private ILocalizationManager localizationManager = null!;

        protected override void OnFrame() => Word.Value = localizationManager.Translate(
            vehicleEntrance.TryFindVehicle(out var id) && vehicleManagers.InfoOf(id) is { } info ? FootPanel.WayInto(info) : PutAway);
    }

    /// <summary>Shows a hint only while its keys have an effect.</summary>
    private sealed class WhileOfUse : Behaviour, IBean
    {
        internal required Element Word;

        /// <summary>Whether the keys have an effect. The flag tells whether the hint is shown, so that it does not flicker at a limit.</summary>
        internal required Func<ICurrentActorProcessor, bool, bool> IsOfUse;

        [Inject] private ICurrentActorProcessor actors = null!;

        private bool isShown;

        protected override void OnFrame() => Word.Show(isShown = IsOfUse(actors, isShown));
    }

    private static Element Pedal(string icon, InputType input, float way) =>
        Icon(icon, 64, Colours.Cream).Pad(22).On(Colours.Plate).With(new Button { TakesFocus = false })
            .With(new InputButton { Type = input, Sensitivity = way, RaiseOnUp = true });

    private static Element Cross() => Draw(44, 44, static (pen, place) =>
    {
        pen.Ring(place, Colours.Ink.Share(0.6f), 6);
        pen.Ring(place.Inset(1.5f), Colours.Cream, 3);
        pen.Plate(Area.Around(place.Middle, 5, 5), Colours.Cream, 2.5f);
    });
}
