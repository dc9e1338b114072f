/*
 * Constant ids for usable items, which share the prefix "Item/" so that they read as paths.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>The ids of the items that the player can use.</summary>
public static class UsableType
{
    public const string SmallMedkit = "Item/SmallMedkit";
    public const string Armor = "Item/Armor";
    public const string RepairKit = "Item/RepairKit";
    public const string StaminaKit = "Item/StaminaKit";
    public const string ControllableParachute = "Item/Parachute/Controllable";
    public const string InfantryParachute = "Item/Parachute/Infantry";
    public const string GliderParachute = "Item/Parachute/Glider";
    /// <summary>
    /// Has the same prefix as the parachutes, so a test for "Item/Parachute/" matches it too.
    /// </summary>
    public const string Jetpack = "Item/Parachute/Jetpack";
}
