namespace Ostrel.Zelkor.Mission;

/// <summary>The places of one kind in a location. It can also be used as a container of plain <see cref="IActivityObject"/>s.</summary>
public interface IActivityContainer<out T> : IActivityContainer where T : class, IActivityObject
{
    IReadOnlyList<T> GetObjects { get; }
}

public interface IActivityContainer;

public abstract class ActivityContainer<T> : Component, IActivityContainer<T> where T : class, IActivityObject
{
    internal T[] objects = [];

    public IReadOnlyList<T> GetObjects => objects;
}

/// <summary>The cash machines of a location.</summary>
public sealed class AtmContainer : ActivityContainer<AtmObject>;

/// <summary>The treadmills of a location.</summary>
public sealed class TreadmillContainer : ActivityContainer<TreadmillObject>;
