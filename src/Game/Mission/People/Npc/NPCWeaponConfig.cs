namespace Ostrel.Zelkor.Mission;

/// <summary>A weapon that somebody other than the player uses, with its ammunition and the state of its reload.</summary>
public class NPCWeaponConfig
{
    public required IWeapon Weapon { get; init; }

    /// <summary>How the hand holds it.</summary>
    public Vector3 PositionOffset { get; init; }

    public Quaternion RotationOffset { get; init; } = Quaternion.Identity;

    /// <summary>Cartridges in reserve.</summary>
    public int ExistingAmmo { get; set; }

    /// <summary>Cartridges in the clip.</summary>
    public int CartridgeAmmo { get; set; }

    public float LastShootTime { get; set; }

    /// <summary>The animation of reloading is playing.</summary>
    public bool RechargeInProgress { get; set; }

    /// <summary>−1 while the weapon is not being reloaded.</summary>
    public float RechargeStartTime { get; set; } = -1;

    /// <summary>Shots per second.</summary>
    public float ShootSpeed { get; init; }

    /// <summary>Reloads per second.</summary>
    public float ReloadSpeed { get; init; }

    public bool ChangeWeaponInProgress { get; set; }

    /// <summary>−1 while the weapon is not being changed.</summary>
    public float ChangeWeaponStartTime { get; set; } = -1;
}
