using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Plays a small game at one place of the city. The player does nothing else meanwhile.</summary>
public interface IAdditionalActivityActor : IPlayerActor
{
    /// <summary>Starts the game for callers that do not know its kind.</summary>
    IAdditionalActivityActorLauncher Launcher { get; }
}

public interface IAdditionalActivityActor<in TObject> : IAdditionalActivityActor, IEventController<ActivityActorFinishEvent, ActivityActorFinishData>
    where TObject : class, IAdditionalActivityObject;

public interface IAdditionalActivityActor<in TObject, in TSetting> : IAdditionalActivityActor<TObject>
    where TObject : class, IAdditionalActivityObject where TSetting : class, IAdditionalActivityParameters
{
    /// <summary>Fails while another actor runs.</summary>
    void Play(TObject activityObject, TSetting settings);
}

/// <summary>The game is over, won or lost. The actor is about to hand the player on.</summary>
public class ActivityActorFinishEvent : BaseEvent;

public readonly record struct ActivityActorFinishData(IAdditionalActivityObject ActivityObject, bool Success, int Score);

/// <summary>Finds the actor that can play an activity with this object and these settings.</summary>
public interface IAdditionalActivityActorManager : IBean
{
    bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher);
}

/// <summary>Starts the actor of one kind of activity.</summary>
public interface IAdditionalActivityActorLauncher
{
    bool Validate(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);

    /// <exception cref="ArgumentException">The arguments are of another kind.</exception>
    void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
