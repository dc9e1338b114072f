/*
 * Chooses, among the injected mini-game actors, the one whose launcher accepts a given place and
 * its settings. The manager only finds the launcher; its caller then calls Play on it. The
 * launcher turns that untyped call into the actor's typed one, after checking both arguments
 * against its type parameters.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class AdditionalActivityActorManager : Behaviour, IAdditionalActivityActorManager
{
    [Inject] private IAdditionalActivityActor[] actors = null!;

    public bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher)
    {
        // If several actors accept the pair, the first in the array wins; if none does, launcher
        // is null and the result is false.
        launcher = Array.Find(actors, actor => actor.Launcher.Validate(activityObject, parameters))?.Launcher;
        return launcher is not null;
    }
}

public sealed class AdditionalActivityActorLauncher<TO, TS>(IAdditionalActivityActor<TO, TS> activityActor) : IAdditionalActivityActorLauncher
    where TO : class, IAdditionalActivityObject where TS : class, IAdditionalActivityParameters
{
    public bool Validate(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters) => activityObject is TO && parameters is TS;

    public void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
    {
        if (activityObject is not TO place) throw new ArgumentException("Wrong type", activityObject.ToString());
        if (parameters is not TS settings) throw new ArgumentException("Wrong type", parameters.ToString());
        activityActor.Play(place, settings);
    }
}
