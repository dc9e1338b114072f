using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The controls while the player is in no vehicle: keys with their hints, tiles and a stick for fingers.</summary>
internal static class FootPanel
{
    public static Element Make(out DefaultView panel)
    {
        var view = panel = new DefaultView { normalHitColor = Colours.Cream, criticalHitColor = Colours.Sun, touchPad = new PointerEvents() };
        var look = LookPad(out var pad).With(view.touchPad);
        var shoots = new List<InputShootButton>();
        var shared = KeyPlate(
            Reminder("Move", "W+A+S+D", Keys.W, Keys.A, Keys.S, Keys.D),
            Interact(view),
            Offer("Parachute", InputType.Parachute).Out(out view.parachuteButton),
            Offer("Fold the parachute", InputType.WrapUpParachute).Out(out view.wrapParachuteButton).Show(false),
            Offer("Tie", InputType.AerostatBind).Out(out view.aerostatBindButton).Show(false),
            Offer("Untie", InputType.AerostatUnbind).Out(out view.aerostatUnbindButton).Show(false),
            Offer("Jump out", InputType.Jump).Out(out view.jumpInWaterButton).Show(false),
            Panel(RightControllPanelType.Walking, true, Reminder("Jump", InputType.Jump), Shoots(), Reminder("Aim", InputType.Aim)),
            Panel(RightControllPanelType.Swimming, true, Reminder("Dive", "C", Keys.C)),
            Panel(RightControllPanelType.Underwater, true, Reminder("Surface", "Space", Keys.Space), Reminder("Dive", "C", Keys.C)),
            Panel(RightControllPanelType.Ragdoll, false),
            Panel(RightControllPanelType.Fly, true, Shoots(), Reminder("Aim", InputType.Aim)),
            Panel(RightControllPanelType.Parachute, false, Shoots(), Reminder("Aim", InputType.Aim)),
            Panel(RightControllPanelType.RopeFly, false),
            Reminder("Sprint", InputType.Sprint).Out(out view.sprintButton),
            Reminder("Grenade", InputType.Fire2).Out(out view.grenadeButon).Show(false),
            Reminder("Selfie", InputType.SelfieStick).Out(out view.selfieStickButton).Show(false));
        view.shootButtons = shoots;
        return Layers(
            look,
            Sight.Make(view).UnlessCovered(),
            Layers(
                MoveStick().At(0.22f, 1),
                Row(12, Fit.End, ActionTile("aim", InputType.Aim), ActionTile("runner", InputType.Sprint), ActionTile("leap", InputType.Jump),
                    Plate(Icon("fist", 60, Colours.Cream)).Fires(pad)).ForFingers().At(1, 0.62f),
                shared.UnlessCovered().Out(out var keys)).Pad(Space.Edge, 40).Widest(2240))
            // Between the lower corners, or above them where it is narrow.
            .Sized(size => keys.At(0.5f, size.X < 1850 ? 0.855f : 0.985f)).Named("On foot").With(view);

        Element Panel(RightControllPanelType type, bool canSprint, params ReadOnlySpan<Element?> hints)
        {
            var row = Row(0, hints).Named(type.ToString());
            view.rightControllPanels.Add(new RightControll { Type = type, Panel = row, SprintStatus = canSprint });
            return row;
        }

        Element Shoots()
        {
            var button = new InputShootButton { TouchPad = pad, Key = Controls.KeyOf(InputType.Shoot) };
            shoots.Add(button);
            return Reminder("Attack", InputType.Shoot, button);
        }
    }

    /// <summary>What stands before the player. Its icon says what it is.</summary>
    private static Element Interact(DefaultView view)
    {
        Element getIn = Text("Get in", Letters.Label, Colours.Cream), ride = Text("Ride", Letters.Label, Colours.Cream).Show(false);
        var offer = Row(12, Key(Controls.CapOf(InputType.Interact), Cap.Loud), Icon("car", 32, Colours.Cream).Out(out Pictogram sign), getIn, ride)
            .Pad(16, 0).Named("Interact").Plays(InputType.Interact).With(new Word { Sign = sign, GetIn = getIn, Ride = ride });
        view.interactButton = offer.Object.Need<Button>();
        return offer;
    }

    private sealed class Word : Behaviour
    {
        private static readonly Icon board = Icons.Find("board");

        internal required Pictogram Sign;
        internal required Element GetIn, Ride;

        protected override void OnFrame()
        {
            GetIn.Show(Sign.Icon != board);
            Ride.Show(Sign.Icon == board);
        }
    }
}
