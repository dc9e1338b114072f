/*
 * Holds what changes while one spawned boss lives and dies, and ties a boss's weapon to its attack
 * settings.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The present state of a boss.</summary>
public sealed class BossStatus
{
    public required int BossID { get; init; }
    public required BossInfo BossInfo { get; init; }
    public float CurrentHP { get; set; }
    public bool IsDead { get; set; }
    /// <summary>
    /// The value of Time.Now at death; it has a meaning only once IsDead is true.
    /// </summary>
    public float DieTime { get; set; }
}

public sealed class BossWeaponConfig : NPCWeaponConfig
{
    public required BossInfo.BossWeaponSettings BossWeaponSettings { get; init; }
}
