namespace Ostrel.Zelkor.Content;

/// <summary>
/// Every key of the game. A key works while the on-screen control of its channel can be used. So controls that are never on the screen together may
/// share a key. Keys are named after their place on an American keyboard.
/// </summary>
public static class Controls
{
    /// <summary>The keys that do the same as buttons on the screen.</summary>
    private static readonly Dictionary<InputType, Keys> buttons = new()
    {
        [InputType.Shoot] = Keys.MouseLeft,
        [InputType.Aim] = Keys.MouseRight,
        [InputType.Fire2] = Keys.G,
        [InputType.Jump] = Keys.Space,
        [InputType.Sprint] = Keys.LeftShift,
        [InputType.Interact] = Keys.F,
        [InputType.ChangeWeapon] = Keys.X,
        [InputType.Ability1] = Keys.Digit1,
        [InputType.Ability2] = Keys.Digit2,
        [InputType.Ability3] = Keys.Digit3,
        [InputType.UseMedKit] = Keys.Digit5,
        [InputType.UseArmor] = Keys.Digit6,
        [InputType.UseStaminaKit] = Keys.Digit7,
        [InputType.UseRepaitKit] = Keys.Digit4,
        [InputType.HealTeamMate] = Keys.T,
        [InputType.Parachute] = Keys.Space,
        [InputType.WrapUpParachute] = Keys.F,
        [InputType.AerostatBind] = Keys.B,
        [InputType.AerostatUnbind] = Keys.B,
        [InputType.SelfieStick] = Keys.P,
        [InputType.DoSelfie] = Keys.MouseLeft,
        [InputType.VehicleJump] = Keys.Space,
        [InputType.VehicleBeaconLights] = Keys.L,
        [InputType.MiniGameEnd] = Keys.Backspace,
    };

    /// <summary>The caps of keys for buttons that have no channel. These keys are found by their letter, wherever a keyboard has it.</summary>
    public const string Begin = "E", Reload = "R", BuyAmmunition = "N", BackToGame = "P",
        AllWeapons = "Tab", Map = "M", Shop = "I", LevelUp = "K", FreeGems = "H", Bribe = "V",
        TakeCall = "Y", RefuseCall = "U", SkipQuest = "J";

    /// <summary>The cap of the key that is a Q on an American keyboard. On a French one it is an A, because the Q there steers to the left.</summary>
    public static string NextStation => CapOf(Keys.Q);

    /// <summary>The keys for walking, driving and flying, in the order in which hints show them.</summary>
    public static readonly Keys[] ToMove = [Keys.W, Keys.A, Keys.S, Keys.D];

    /// <summary>Walking, driving and flying.</summary>
    private static readonly KeyAxis[] moving =
    [
        new(InputType.HorizontalMove, Keys.A, Keys.D, Keys.Left, Keys.Right),
        new(InputType.VerticalMove, Keys.S, Keys.W, Keys.Down, Keys.Up),
        new(InputType.VerticalHelicopter, Keys.LeftControl, Keys.Space),
        new(InputType.Lean, Keys.LeftControl, Keys.LeftShift),
        new(InputType.Dive, Keys.C, Keys.Space, Keys.LeftControl, Tap: 0.8f),
    ];

    /// <summary>Scrolling the map.</summary>
    private static readonly KeyAxis[] onMap =
    [
        new(InputType.HorizontalScrollMap, Keys.A, Keys.D, Keys.Left, Keys.Right),
        new(InputType.VerticalScrollMap, Keys.S, Keys.W, Keys.Down, Keys.Up),
    ];

    /// <summary>
    /// Degrees a second that the view turns when a look channel is at its maximum. Nobody moves the mouse as fast. The look curves of the cameras are
    /// straight lines up to this speed, so that the view follows the mouse exactly.
    /// </summary>
    public const float FastestTurn = 7200;

    public static StandaloneInputsManager Hands => new()
    {
        Sensivity = 0.09f,
        FastestTurn = FastestTurn,
        PlayAxes = moving,
        MapAxes = onMap,
        MapSpeed = 0.6f,
        ZoomPerNotch = 5,
        ZoomKeys = new(InputType.MapZoom, Keys.Q, Keys.E, Keys.Q, Keys.E),
        FreeMouse = Keys.LeftAlt,
    };

    /// <summary>The key of a channel's button, or none.</summary>
    public static Keys KeyOf(InputType type) => buttons.GetValueOrDefault(type);

    /// <summary>The text on the cap of a channel's key.</summary>
    public static string CapOf(InputType type) => CapOf(KeyOf(type));

    public static string CapOf(Keys key) => key switch
    {
        Keys.MouseLeft => "Click",
        Keys.MouseRight => "Right click",
        Keys.LeftShift => "Shift",
        Keys.LeftControl => "Ctrl",
        Keys.LeftAlt => "Alt",
        _ => World.Current.PartIfPresent<Input>() is { } devices ? devices.NameOf(key) : GameWindow.NameOf(key),
    };
}
