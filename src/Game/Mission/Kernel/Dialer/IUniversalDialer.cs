namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the manager that owns a runtime id, so that anything can do something to any entity.</summary>
public interface IUniversalDialer : IBean
{
    /// <summary>
    /// The manager that owns the id. If the entity is gone, it is an object that takes the call and does nothing. Dial again for every
    /// interaction, because an entity may disappear at any time.
    /// </summary>
    /// <typeparam name="T"><see cref="IDialableManager"/> or one of the interfaces for what can be done to entities.</typeparam>
    /// <param name="checkChildId">Whether the manager of a car is also found by the people who sit in the car.</param>
    T Dial<T>(int checkId, bool checkChildId = false) where T : class;
}

/// <summary>A manager that owns entities with runtime ids.</summary>
public interface IDialableManager : IBean, ICheckID;

/// <summary>What kind of thing a manager owns.</summary>
public enum EntityType
{
    NPC = 0,
    Vehicle = 1,
    PDO = 2,
    Boss = 3,
}
