namespace Ostrel.Zelkor.Common;

/// <summary>The hints that are shown once. Each name is also the preference that remembers it.</summary>
public static class TipType
{
    public const string FirstLevelUP = "GameTips/FirstLevelUP";
    public const string BribePolice = "GameTips/BribePolice";
    public const string Heal = "GameTips/Heal";
    public const string RedDots = "GameTips/RedDots";
    public const string Chest = "GameTips/Chest";
    public const string ZeroAmmo = "GameTips/ZeroAmmo";
}
