namespace Ostrel.Zelkor.Mission;

/// <summary>The player on foot. Most other actors end here.</summary>
public interface IDefaultPlayerActor : IPlayerActor, IAvailableToRopeShootActor, IAvailableGoToPointActor, ISubBean
{
    /// <param name="interpolate">Whether the camera glides to the body, and does not jump there.</param>
    void Play(bool interpolate);
}

public interface IFreeFallPlayerActor : IPlayerActor
{
    /// <summary>Hands the falling body, with its speed, to the impact landing.</summary>
    void StartImpactLanding();
}

public interface IParachutePlayerActor : IPlayerActor
{
    /// <summary>The parachute on the player's back, if there is one.</summary>
    ParachuteSupportInfo? GetCurrentParachute();

    /// <summary>
    /// A place to which the parachute glides by itself while the player does not steer. While it is set, no key makes
    /// the parachute dive or slow down.
    /// </summary>
    Vector3? Course { set; }

    /// <summary>A place to which the parachute leads while the player only holds W. It does not dive before it is above that place.</summary>
    Vector3? Goal { set; }

    /// <summary>Whether the goal is on the ground. Then the parachute goes there by the shortest way, also when no key is held.</summary>
    bool IsLanding { set; }

    /// <summary>Whether the parachute finds the way itself, because the player has not steered for a moment.</summary>
    bool IsLed { get; }
}

public interface IFlyPlayerActor : IPlayerActor, IAvailableToDefaultActor;

public interface ISkateBoardPlayerActor : IPlayerActor, IAvailableToDefaultActor;

public interface ISwimmingPlayerActor : IPlayerActor;

public interface ISelfieStickPlayerActor : IPlayerActor;

/// <summary>The player lies or flies limp, and stands up when the body has come to rest.</summary>
public interface IRagdollPlayerActor : IPlayerActor
{
    /// <param name="actorAfterStandUp">The actor that takes over when the player has stood up; the one on foot if none is given.</param>
    /// <param name="velocity">Given to the whole body.</param>
    void Play(IPlayerActor? actorAfterStandUp, Vector3 velocity);

    /// <summary>Whether the player was knocked down a moment ago. Then nobody strikes or shoots him, unless he goes on rolling about.</summary>
    bool IsHelpless { get; }

    /// <summary>Whether the player is alive and lies still, or is getting up.</summary>
    bool IsLying { get; }

    bool IsRagdollCanWakeUp();
    void RagdollEndStandUp();
    void RagdollFailWakeupAttempt();
}

/// <summary>Walks the player to a point by himself. It can only be started with a point.</summary>
public interface IGoToPointPlayerActor : IPlayerActor
{
    void Play(Transform point);
}
