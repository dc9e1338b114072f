using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

public interface IAtmObject : IAdditionalActivityObject
{
    bool TryGetPdo([NotNullWhen(true)] out PseudoDynamicObject? pdo);

    /// <summary>A quest goes on here: it can be tried again at once.</summary>
    bool IsAwaited => false;
}

/// <summary>Plays the hacking of a cash machine.</summary>
public interface IAtmHackingActor : IAdditionalActivityActor<IAtmObject, AtmParameters>;

/// <summary>Before a cash machine.</summary>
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
