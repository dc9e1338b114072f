namespace Ostrel.Zelkor.Common;

/// <summary>Two keys that push a channel to its ends, and two more that do the same.</summary>
/// <param name="Tap">
/// The least number of seconds for which a press keeps the channel at its end. Keys with this time work only while a button of their
/// channel is on the screen. A key that was held before counts as soon as the button appears.
/// </param>
public readonly record struct KeyAxis(InputType Type, Keys Less, Keys More, Keys OtherLess = Keys.None, Keys OtherMore = Keys.None, float Tap = 0);

/// <summary>
/// Lets keyboard and mouse do what the on-screen controls offer. A button that is hidden, covered or greyed out also switches its key off.
/// Where the player could look around with a touch pad, the mouse is captured and turns the view; everywhere else it is a pointer.
/// </summary>
public sealed class StandaloneInputsManager : Behaviour, IBean, IPostResolved
{
    /// <summary>Degrees that the view turns for one step of the mouse.</summary>
    internal float Sensivity;

    /// <summary>Degrees a second by which the view turns while a look channel is at -1 or 1.</summary>
    internal float FastestTurn;

    internal KeyAxis[] PlayAxes = [];
    internal KeyAxis[] MapAxes = [];

    /// <summary>How fast keys move the map, in screens a second.</summary>
    internal float MapSpeed;

    /// <summary>Frames of zooming for one notch of the wheel.</summary>
    internal float ZoomPerNotch;

    /// <summary>The keys for zooming, for players without a mouse wheel.</summary>
    internal KeyAxis ZoomKeys;

    /// <summary>While it is held, the mouse points and works the on-screen controls.</summary>
    internal Keys FreeMouse;

    [Inject] private IInputManager inputManager = null!;

    private readonly Dictionary<InputType, float> lastValues = [];
    private readonly List<InputButton> answering = [];
    private float zoomLeft, tappedAt, turned;
    private int step;

    /// <summary>1 or -1 if the wheel changes the weapon in this frame.</summary>
    private int notch;

    /// <summary>The player held the key for walking when he opened the map: it does not move the map.</summary>
    private bool isWalkingOn;

    /// <summary>
    /// The key with which the player has fired and that he has not let go since. It counts again after he has been knocked down, but not after a talk, a page
    /// or his death, which all stop or slow the time.
    /// </summary>
    private Keys trigger;

    /// <summary>False while the player uses a finger.</summary>
    private bool usesHands = true;

    public void PostResolved()
    {
        ChangeUseStandaloneInputsStatus(false);
        foreach (var type in Enum.GetValues<InputType>()) lastValues[type] = 0;
    }

    public void ChangeUseStandaloneInputsStatus(bool status) => inputManager.SetStandaloneInputsStatus(status);

    protected override void OnCheck() => Require(Sensivity > 0 && FastestTurn > 0);

    protected override void OnStep() => step++;

    protected override void OnEnable() => World.DevicesRead += TakeKeys;
    protected override void OnDisable() => World.DevicesRead -= TakeKeys;

    /// <summary>Read before the physics steps of this frame, which act on the keys.</summary>
    private void TakeKeys()
    {
        if (World.PartIfPresent<Input>() is not { } devices || World.PartIfPresent<Canvases>() is not { } canvases) return;
        var controls = World.Single<OnScreenControls>().All;
        var isPlaying = PadInReach(controls, canvases) is { activeInStandalone: false };
        FollowDevices(devices, controls);
        foreach (var axis in PlayAxes)
        {
            var isOffered = isPlaying && (axis.Tap == 0 || IsOffered(axis.Type, controls));
            var push = isOffered ? Push(axis, devices) : 0;
            if (axis.Tap > 0 && push != 0 && push != lastValues[axis.Type]) tappedAt = Time.Now;
            if (push != 0 || !isOffered || Time.Now >= tappedAt + axis.Tap) Write(axis.Type, push);
        }
        CountNotches(devices.Wheel);
        if (Time.Scale < 1 || !devices.IsHeld(trigger)) trigger = Keys.None;
        PressButtons(devices, controls, canvases);
    }

    protected override void OnFrame()
    {
        if (World.PartIfPresent<Input>() is not { } devices || World.PartIfPresent<Canvases>() is not { } canvases) return;
        var controls = World.Single<OnScreenControls>().All;
        var pad = PadInReach(controls, canvases);
        var isPlaying = pad is { activeInStandalone: false };
        devices.IsMouseCaptured = isPlaying && inputManager.GetStandaloneInputsStatus();

        Look(devices.IsMouseCaptured ? devices.MouseMoved : Vector2.Zero);
        var isOnMap = pad is { HorizontalType: InputType.HorizontalScrollMap };
        var isPushing = false;
        foreach (var axis in MapAxes) isPushing |= Push(axis, devices) != 0;
        isWalkingOn = isPushing && (isWalkingOn || !isOnMap);
        foreach (var axis in MapAxes) Write(axis.Type, isOnMap && !isWalkingOn ? Push(axis, devices) * MapSpeed * Time.UnscaledDelta : 0);
        Zoom(devices, controls, canvases);
    }

    private static InputTouchPad? PadInReach(List<InputCaller> controls, Canvases canvases)
    {
        for (var i = controls.Count - 1; i >= 0; i--)
            if (controls[i] is InputTouchPad pad && canvases.Reaches(pad.Need<Element>())) return pad;
        return null;
    }

    /// <summary>A finger on the screen switches the touch controls on; a key or the mouse switches them off.</summary>
    private void FollowDevices(Input devices, List<InputCaller> controls)
    {
        if (devices.Fingers.Count > 0) usesHands = false;
        else if (HasUsedHands(devices)) usesHands = true;
        var status = usesHands && !devices.IsHeld(FreeMouse);
        if (status == inputManager.GetStandaloneInputsStatus()) return;
        // Controls let go of what was held before they fall silent.
        if (status)
            for (var i = controls.Count - 1; i >= 0; i--)
                if (controls[i].DisableInStandaloneInputs()) controls[i].ResetToDefaultState();
        ChangeUseStandaloneInputsStatus(status);
    }

    /// <summary>Whether a key or the mouse was used. A finger that leaves the screen does not count as the mouse.</summary>
    private static bool HasUsedHands(Input devices)
    {
        for (var i = 0; i < devices.Events.Count; i++)
            if (devices.Events[i].Kind is not (InputKind.Touch or InputKind.Drag or InputKind.Lift or InputKind.Leave)) return true;
        return false;
    }

    /// <summary>
    /// Uses the smoothed length of a frame, as the camera does, so that the same movement of the hand turns the view by the same angle at
    /// any frame rate.
    /// </summary>
    private void Look(Vector2 moved)
    {
        var seconds = Time.SmoothDelta > 0 ? MathF.Min(Time.SmoothDelta, 0.04f) : Time.UnscaledDelta;
        var turn = seconds > 0 ? moved * Sensivity / seconds / FastestTurn : Vector2.Zero;
        Write(InputType.Horizontal, -turn.X);
        Write(InputType.Vertical, -turn.Y);
    }

    private static bool IsOffered(InputType type, List<InputCaller> controls)
    {
        foreach (var control in controls)
            if (control is InputButton button && button.Type == type) return true;
        return false;
    }

    private static float Push(in KeyAxis axis, Input devices) =>
        (devices.IsHeld(axis.More) || devices.IsHeld(axis.OtherMore) ? 1 : 0) - (devices.IsHeld(axis.Less) || devices.IsHeld(axis.OtherLess) ? 1 : 0);

    private void Zoom(Input devices, List<InputCaller> controls, Canvases canvases)
    {
        var keys = Push(ZoomKeys, devices);
        if (devices.Wheel != 0 || keys != 0)
            foreach (var control in controls)
                if (control is PinchPad pad && canvases.Reaches(pad.Need<Element>()))
                    zoomLeft -= devices.Wheel * ZoomPerNotch + (zoomLeft == 0 ? keys * 0.4f : 0);
        var zoom = Maths.Clamp(zoomLeft, -1, 1);
        zoomLeft -= zoom;
        Write(InputType.MapZoom, zoom);
    }

    /// <summary>Touchpads and fine wheels turn by small parts of a notch, quick hands by several in one frame: these are used one by one.</summary>
    private void CountNotches(float parts)
    {
        if (parts * turned < 0) turned = 0;
        turned += parts;
        notch = MathF.Abs(turned) > 0.999f ? MathF.Sign(turned) : 0;
        turned -= notch;
    }

    private void PressButtons(Input devices, List<InputCaller> controls, Canvases canvases)
    {
        // A button may bring up others with the same key. This press is not meant for them.
        answering.Clear();
        foreach (var control in controls)
            if (control is InputButton button && (button.IsKeyDown || IsWanted(button, devices))) answering.Add(button);
        for (var i = answering.Count - 1; i >= 0; i--)
        {
            var button = answering[i];
            var canPress = button.CanPress && canvases.Reaches(button.Need<Element>());
            if (canPress && IsWanted(button, devices))
            {
                button.ReleaseKey();
                button.PressKey(step, isBackwards: TurnsBack(button, devices));
                if (button is InputShootButton) trigger = button.Key;
            }
            // The game acts on physics steps: the quickest click must last for one.
            if (!canPress || !devices.IsHeld(button.Key) && (step > button.KeyStep || Time.Scale == 0)) button.ReleaseKey();
        }
    }

    private bool IsWanted(InputButton button, Input devices) =>
        devices.IsPressed(button.Key)
        || !button.IsKeyDown && (button.TakesHeldKey && devices.IsHeld(button.Key)
            || button is InputShootButton && button.Key == trigger && trigger != Keys.None)
        || button.Type is InputType.ChangeWeapon && notch != 0;

    /// <summary>The wheel changes weapons in both directions.</summary>
    private bool TurnsBack(InputButton button, Input devices) =>
        button.Type is InputType.ChangeWeapon && notch > 0 && !devices.IsPressed(button.Key);

    /// <summary>Writes only changes, so that it does not overwrite what a finger writes.</summary>
    private void Write(InputType type, float value)
    {
        if (lastValues[type] == value) return;
        lastValues[type] = value;
        inputManager.RaiseInputEvent(type, value);
    }
}
