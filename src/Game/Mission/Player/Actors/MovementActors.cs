namespace Ostrel.Zelkor.Mission;

/// <summary>On foot: the actor to which most others give the player back.</summary>
public interface IDefaultPlayerActor : IPlayerActor, IAvailableToRopeShootActor, IAvailableGoToPointActor, ISubBean
{
    /// <param name="interpolate">The camera glides to the body instead of jumping.</param>
    void Play(bool interpolate);

    /// <summary>There is a parachute on the body's back.</summary>
    bool HasParachute { get; }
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

    /// <summary>Until he lands no key makes it dive or slow down, and while he does not steer it glides there by itself.</summary>
    Vector3? Course { set; }

    /// <summary>Where holding W alone leads. It does not dive before he is above it.</summary>
    Vector3? Goal { set; }

    /// <summary>The goal is the ground: holding W, or letting go of the keys, leads there by the shortest way.</summary>
    bool IsLanding { set; }

    /// <summary>It finds the way: he has not steered for a moment.</summary>
    bool IsLed { get; }
}

public interface IFlyPlayerActor : IPlayerActor, IAvailableToDefaultActor;

public interface ISkateBoardPlayerActor : IPlayerActor, IAvailableToDefaultActor;

public interface ISwimmingPlayerActor : IPlayerActor;

public interface ISelfieStickPlayerActor : IPlayerActor;

/// <summary>The player lies or flies limp, and stands up when the body has come to rest.</summary>
public interface IRagdollPlayerActor : IPlayerActor
{
    /// <param name="actorAfterStandUp">The actor that takes over then; the on-foot actor when none is given.</param>
    /// <param name="velocity">Given to the whole body.</param>
    void Play(IPlayerActor? actorAfterStandUp, Vector3 velocity);

    /// <summary>He was knocked down a moment ago, and so is neither struck nor shot. If he goes on rolling about he is fair game again.</summary>
    bool IsHelpless { get; }

    /// <summary>Alive and at rest, or on his way to his feet.</summary>
    bool IsLying { get; }

    bool IsRagdollCanWakeUp();
    void RagdollEndStandUp();
    void RagdollFailWakeupAttempt();
}

/// <summary>Started only with a point: the plain start fails.</summary>
public interface IGoToPointPlayerActor : IPlayerActor
{
    void Play(Transform point);
}
