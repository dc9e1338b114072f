namespace Ostrel.Zelkor.Common;

/// <summary>The channels of the player's input. Axes run from -1 to 1, buttons are 0 or 1.</summary>
public enum InputType
{
    None = -1,
    Jump = 0,

    /// <summary>The look axes: the wanted turning rate as a share of the fastest. Dragging to the right is negative.</summary>
    Horizontal = 1,
    Vertical = 2,
    HorizontalMove = 3,
    VerticalMove = 4,
    Shoot = 5,
    Sprint = 6,
    Aim = 7,
    Interact = 8,
    ChangeWeapon = 9,
    HorizontalScrollMap = 10,
    VerticalScrollMap = 11,
    MapZoom = 12,
    UseRepaitKit = 13,
    UseArmor = 14,
    UseMedKit = 15,
    Dive = 16,
    AerostatBind = 17,
    AerostatUnbind = 18,
    VerticalHelicopter = 19,
    Fire2 = 20,
    TouchPadPress = 21,
    Lean = 23,
    Parachute = 25,
    Ability1 = 26,
    Ability2 = 27,
    Ability3 = 28,
    VehicleJump = 29,
    MiniGameEnd = 30,
    SelfieStick = 31,
    DoSelfie = 32,
    WrapUpParachute = 33,
    UseStaminaKit = 34,
    HealTeamMate = 35,
    VehicleBeaconLights = 36,
}
