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
        var words = new WeaponWords();
        var jump = KeyWord("Jump", InputType.Jump);
        var shared = KeyPlate(
            Reminder("Move", Controls.ToMove).Out(out var move),
            Interact(view, out var meant),
            Offer("Parachute", InputType.Parachute).Out(out view.parachuteButton),
            Row(0, Reminder("Steer", Keys.A, Keys.D), Reminder("Sink faster", Keys.W).Out(out view.sinkWord),
                Offer("Fold the parachute", InputType.WrapUpParachute)).Out(out view.wrapParachuteButton).Show(false),
            Offer("Tie it to yourself", InputType.AerostatBind).Out(out view.aerostatBindButton).Show(false),
            Offer("Tied to you: let go", InputType.AerostatUnbind).Out(out view.aerostatUnbindButton).Show(false),
            Offer("Jump out", InputType.Jump).Out(out view.jumpInWaterButton).Show(false),
            Panel(RightControllPanelType.Walking, true,
                Reminder(new InputButton { Type = InputType.Jump, RaiseOnUp = true, Key = Controls.KeyOf(InputType.Jump) }, jump),
                Shoots(KeyWord("Attack", InputType.Shoot)), Aims()).With(new OneMeaning { Word = jump, Instead = view.parachuteButton }),
            Panel(RightControllPanelType.Swimming, true, Dive()),
            Panel(RightControllPanelType.Underwater, true, Reminder("Surface", Key($"Hold {Controls.CapOf(Keys.Space)}"), Keys.Space), Dive()),
            Panel(RightControllPanelType.Ragdoll, false, Jetpack()),
            Panel(RightControllPanelType.Fly, true, Reminder("Fly where you look", Keys.W), Shoots(), Aims()),
            Panel(RightControllPanelType.Parachute, false, Shoots(), Aims()),
            Panel(RightControllPanelType.RopeFly, false, Reminder("Jump", InputType.Jump)),
            Reminder("Sprint", InputType.Sprint, new InputButton { Type = InputType.Sprint, RaiseOnUp = true,
                Key = Controls.KeyOf(InputType.Sprint), TakesHeldKey = true }).Out(out view.sprintButton),
            Reminder("Grenade", InputType.Fire2).Out(out view.grenadeButon).Show(false),
            Reminder("Selfie", InputType.SelfieStick).Out(out view.selfieStickButton).Show(false));
        shared.With(new OneMeaning { Word = move, Instead = view.wrapParachuteButton });
        shared.With(new Haste { Offer = view.interactButton });
        view.shootButtons = shoots;
        return Lessons.OnFoot(Layers(
            look,
            meant,
            Sight.Make(view).UnlessCovered(),
            Layers(
                MoveStick().At(0.22f, 1),
                Row(12, Fit.End, ActionTile("aim", InputType.Aim), ActionTile("runner", InputType.Sprint), ActionTile("leap", InputType.Jump),
                    Plate(Icon("fist", 60, Colours.Cream)).Fires(pad)).ForFingers().At(1, 0.62f),
                shared.UnlessCovered()).Pad(Space.Edge, 40).Widest(2240)).Named("On foot").With(view).With(words));

        Element Panel(RightControllPanelType type, bool canSprint, params ReadOnlySpan<Element?> hints)
        {
            var row = Row(0, hints).Named(type.ToString());
            view.rightControllPanels.Add(new RightControll { Type = type, Panel = row, SprintStatus = canSprint });
            return row;
        }

        Element Shoots(Element? strikes = null)
        {
            var button = new InputShootButton { TouchPad = pad, Key = Controls.KeyOf(InputType.Shoot) };
            shoots.Add(button);
            if (strikes is not null) words.Add(strikes, static type => type is WeaponType.Melee);
            return Reminder(button, strikes,
                words.Add(KeyWord("Shoot", InputType.Shoot), static type => type is not (WeaponType.Melee or WeaponType.Grenade or WeaponType.Kinetic)),
                words.Add(KeyWord("Throw", InputType.Shoot), static type => type is WeaponType.Grenade),
                words.Add(KeyWord("Lift and hurl", InputType.Shoot), static type => type is WeaponType.Kinetic));
        }

        // The hint is hidden while the player has no weapon, because the same key strikes then.
        Element Aims() => Reminder(new InputButton { Type = InputType.Aim, RaiseOnUp = true, Key = Controls.KeyOf(InputType.Aim), TakesHeldKey = true },
            words.Add(KeyWord("Aim", InputType.Aim), static type => type is not WeaponType.Melee));
    }

    private static Element Dive() => Reminder("Dive", Keys.C).With(new InputButton { Type = InputType.Dive, RaiseOnUp = true, Sensitivity = -1 });

    /// <summary>The offer to use what is before the player. Its icon shows what that is.</summary>
    /// <param name="meant">A second sign of the key, over the vehicle itself, because several vehicles may have the same name.</param>
    private static Element Interact(DefaultView view, out Element meant)
    {
        meant = Key(Controls.CapOf(InputType.Interact), Cap.OnPicture).Free().Show(false).Named("Meant");
        var ride = Text("Ride the board", Letters.Label, Colours.Cream).Show(false);
        var ownCar = Element.New("Own car").Show(false);
        var offer = Row(12, Key(Controls.CapOf(InputType.Interact), Cap.Loud), Icon("car", 32, Colours.Cream).Out(out Pictogram sign),
            Text("", Letters.Label, Colours.Cream).Out(out Text getIn), Note("").Out(out Text name), ride, ownCar)
            .Pad(16, 0).Named("Interact").Plays(InputType.Interact)
            .With(new Word { Sign = sign, GetIn = getIn, Name = name, Ride = ride, OwnCar = ownCar, Meant = meant });
        view.interactButton = offer.Object.Need<Button>();
        Lessons.GettingIn(offer, ownCar);
        return offer;
    }

    /// <summary>The hint for starting the jetpack, for a player who falls with one on his back.</summary>
    private static Element Jetpack()
    {
        var hints = Array.ConvertAll(AbilityManager.UsedInputs,
            static power => Row(12, Key(Controls.CapOf(power), Cap.Loud), Text("Start the jetpack", Letters.Label, Colours.Cream)).Pad(16, 0).Show(false));
        return Row(0, [.. hints]).Named("Jetpack").With(new Takeoff { Hints = hints });
    }

    private sealed class Takeoff : Behaviour, IBean
    {
        internal required Element[] Hints;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private IStatsManager statsManager = null!;

        protected override void OnFrame()
        {
            var canStart = actors.GetCurrentActor() is IFreeFallPlayerActor && statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0;
            for (var slot = 0; slot < Hints.Length; slot++)
                Hints[slot].Show(canStart && slotsManager.GetAbilityInSlot(slot)?.GetName() == AbilityNames.JetpackAbility);
        }
    }

    /// <summary>
    /// Makes the key for getting into a vehicle work even before the offer is shown. The offer is hidden while
    /// the player falls, lies or has just got up, and while a car drives towards him.
    /// </summary>
    private sealed class Haste : Behaviour, IBean
    {
        /// <summary>After the player has got up, the offer stays hidden for this many seconds.</summary>
        private const float Pause = 1.1f;

        internal required Button Offer;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IInputManager inputManager = null!;
        [Inject] private IVehicleEntrance vehicleEntrance = null!;

        private float upSince = float.NegativeInfinity;

        protected override void OnFrame()
        {
            var actor = actors.GetCurrentActor();
            var isUp = actor is not (IRagdollPlayerActor or IFreeFallPlayerActor or IGoToCarPlayerActor);
            if (!isUp) upSince = Time.Now;
            if (Offer.Object.IsActiveInHierarchy || Time.Scale == 0 || !World.Part<Input>().IsPressed(Controls.KeyOf(InputType.Interact))) return;
            // A player who is up presses it for nothing in two cases: he swims, drives or flies, or the offer of a vehicle in reach is hidden on
            // purpose, as for a moment after he has got out.
            if (isUp && (actor is not IDefaultPlayerActor || Time.Now > upSince + Pause && vehicleEntrance.TryFindVehicle(out _))) return;
            inputManager.RaiseInputEvent(InputType.Interact, 1f);
            inputManager.RaiseInputEvent(InputType.Interact, 0f);
        }
    }

    /// <summary>Hides the hint for jumping while its key opens the parachute instead.</summary>
    private sealed class OneMeaning : Behaviour
    {
        internal required Element Word, Instead;

        protected override void OnFrame() => Word.Show(!Instead.Object.IsActive);
    }

    /// <summary>What the key does at a vehicle.</summary>
    internal static string WayInto(VehicleInfo info) => info.Prototype is VehiclePrototype.Moto or VehiclePrototype.Bicycle ? "Get on" : "Get in";

    private sealed class Word : Behaviour, IBean
    {
        /// <summary>The height of the sign over a vehicle, in metres.</summary>
        private const float
            Above = 0.35f, // over its roof
            Highest = 2.4f; // over the ground; it is never higher

        private static readonly Icon board = Icons.Find("board");

        internal required Pictogram Sign;
        internal required Element Ride, OwnCar, Meant;
        internal required Text GetIn, Name;

        [Inject] private IVehicleEntrance vehicleEntrance = null!;
        [Inject] private IQuestManager questManager = null!;
        [Inject] private IVehicleManager[] vehicleManagers = null!;
        [Inject] private ILocalizationManager localizationManager = null!;
        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private ICameraManager cameraManager = null!;

        private int near;
        private bool isNear;

        protected override void OnFrame()
        {
            // While the player is getting into a vehicle, there is no offer for another one.
            var driver = actors.GetCurrentActor() as IGoToCarPlayerActor;
            isNear = driver is null && vehicleEntrance.TryFindVehicle(out near);
            var info = driver is not null ? driver.Vehicle : isNear ? vehicleManagers.InfoOf(near) : null;
            if (info is not null)
            {
                GetIn.Value = localizationManager.Translate(WayInto(info));
                Name.Value = localizationManager.Translate(info.TitleKey);
                if (Sign.Icon != board && info.Icon is { } sign) Sign.Icon = sign;
            }
            Name.Element.Show(info is not null && Sign.Icon != board);
            OwnCar.Show(questManager.HasQuest() && isNear && questManager.IsIDQuestVehicle(near));
            GetIn.Element.Show(Sign.Icon != board);
            Ride.Show(Sign.Icon == board);
        }

        protected override void OnLateFrame()
        {
            var roof = Vector3.Zero;
            var isSeen = isNear && Sign.Icon != board && TryFindRoof(out roof) && cameraManager.IsInCameraFrustrum(roof);
            Meant.Show(isSeen);
            if (isSeen) Meant.Transform.Position = cameraManager.WorldToScreenPoint(roof) with { Z = 0 };
        }

        protected override void OnDisable() => Meant.Show(false);

        private bool TryFindRoof(out Vector3 roof)
        {
            roof = default;
            foreach (var owner in vehicleManagers)
            {
                if (!owner.GetVehiclePositionAndRotation(near, out var place, out var turn) || owner.GetVehicleInfo(near) is not { } info) continue;
                roof = place + Vector3.UnitY * MathF.Min(info.VehicleDimensions.Y * MathF.Max(0.5f, Vector3.Transform(Vector3.UnitY, turn).Y) + Above, Highest);
                return true;
            }
            return false;
        }
    }
}

/// <summary>Shows each hint only with weapons that it applies to, and only while they can be used.</summary>
internal sealed class WeaponWords : Behaviour, IBean
{
    private readonly List<(Element Word, Func<WeaponType, bool> Fits)> words = [];

    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    public Element Add(Element word, Func<WeaponType, bool> fits)
    {
        words.Add((word, fits));
        return word;
    }

    protected override void OnFrame()
    {
        var type = inventoryManager.GetCurrentWeapon()?.WeaponType ?? WeaponType.Melee;
        var isOfUse = type == WeaponType.Melee || currentActorProcessor.CurrentActorCanShoot();
        foreach (var (word, fits) in words) word.Show(isOfUse && fits(type));
    }
}
