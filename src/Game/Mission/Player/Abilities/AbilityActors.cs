namespace Ostrel.Zelkor.Mission;

/// <summary>The player is pulled along a rope.</summary>
public interface IRopeFlyActor : IPlayerActor, IAvailableToRopeShootActor
{
    void Play(RopeShootInfo shoot, bool isOnGround);

    /// <summary>Aims by itself and shoots the rope.</summary>
    void Play(bool isOnGround);

    RopeShootInfo GetCurrentShootInfo();

    /// <summary>Whether a rope shot now would lift the player on to something, instead of only pulling him to a wall.</summary>
    bool LeadsUp();

    void SetParameters(RopeAbilityParametrs? value);
    void StopProcess();
}

/// <summary>Where a rope shot would go.</summary>
/// <param name="TargetID">The object hooked; -1 for plain walls and ground, and when nothing was found.</param>
/// <param name="IsGround">The point lies on a surface that faces up.</param>
public readonly record struct RopeShootInfo(bool GotObject, int TargetID, bool IsGround, Vector3 RopeRayHitPosition, Vector3 HitObjectVelocity);

/// <summary>The player climbs a wall. It can only be started with parameters.</summary>
public interface IWallClimbPlayerActor : IPlayerActor
{
    void Play(WallClimbAbilityParameters parameters);
    void StopClimbing();
    void SetWallInfo(bool canClimb, Vector3 normal, float distanceToWall);
}

/// <summary>The player dives to the ground and hits it with a blast.</summary>
public interface IImpactLandingPlayerActor : IPlayerActor
{
    void SetExplosionType(ExplosionType exType);
}
