using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

public interface IAtmObject : IAdditionalActivityObject
{
    bool TryGetPdo([NotNullWhen(true)] out PseudoDynamicObject? pdo);

    /// <summary>Whether a quest needs this machine: then the player can try again at once.</summary>
    bool IsAwaited => false;
}

/// <summary>Plays the hacking of a cash machine.</summary>
public interface IAtmHackingActor : IAdditionalActivityActor<IAtmObject, AtmParameters>;

/// <summary>The place before a cash machine where the player can begin.</summary>
public sealed class AtmObject : ActivityObject, IAtmObject
{
    /// <summary>The machine itself.</summary>
    internal PseudoDynamicObject? pseudoDynamicObject;
    internal AtmParameters parameters = null!;

    public Vector3 Position => Transform.Position;
    public IAdditionalActivityParameters DefaultParameters => parameters;
    public bool IsAwaited { get; internal set; }

    public bool TryGetPdo([NotNullWhen(true)] out PseudoDynamicObject? pdo) => (pdo = pseudoDynamicObject) is not null;

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(parameters is not null);
    }
}
