namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the manager that owns a runtime id, so that anything can do something to any entity.</summary>
public interface IUniversalDialer : IBean
{
    /// <summary>
    /// The owner, or something that takes the call and does nothing: an entity may be gone at any time. Dial anew for
    /// every interaction.
    /// </summary>
    /// <typeparam name="T"><see cref="IDialableManager"/> or one of the interfaces for what can be done to entities.</typeparam>
    /// <param name="checkChildId">Also takes the manager of a car for the people who sit in it.</param>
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
