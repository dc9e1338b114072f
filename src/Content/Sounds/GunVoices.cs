namespace Ostrel.Zelkor.Content;

/// <summary>Which guns do not sound like others of their kind, and how each is loaded.</summary>
internal static class GunVoices
{
    /// <param name="model">The model of the gun.</param>
    /// <param name="ofKind">The sound of other guns of its kind.</param>
    public static string ShotOf(string model, string ofKind) => model switch
    {
        "revolver" => "Attack/Revolver/Normal",
        "machine pistol" or "drum gun" => "Attack/SMG/Normal",
        "sniper rifle" => "Attack/Sniper/Normal",
        "machine gun" => "Attack/MachineGun/Normal",
        _ => ofKind,
    };

    public static string ReloadOf(string model) => model switch
    {
        "revolver" => "Weapon/Reload/Revolver",
        "pump shotgun" or "double barrel" or "grenade launcher" => "Weapon/Reload/Shells",
        "field rifle" or "assault rifle" or "sniper rifle" or "machine gun" or "rotary gun" => "Weapon/Reload/Long",
        _ => SoundType.Reload,
    };
}
