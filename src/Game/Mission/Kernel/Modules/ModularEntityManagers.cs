namespace Ostrel.Zelkor.Mission;

/// <summary>A manager that modules can follow.</summary>
public interface IModularEntityManager : IBean;

/// <summary>Tells when it takes an entity under its control and when it gives it up.</summary>
public interface IModularEntityManager<T> : IModularEntityManager, IEventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<T>>;

/// <summary>Adds something to the managers of one kind of entity.</summary>
public interface IEntityManagerModule : IBean;

public interface IEntityManagerModule<in T> : IEntityManagerModule
{
    void AddEntity(T entity);
    void RemoveEntity(T entity);
}

public abstract class ModularEntityManagerEvent : BaseEvent;

public sealed class EntityControlAddedEvent : ModularEntityManagerEvent;

public sealed class EntityControlRemovedEvent : ModularEntityManagerEvent;

public readonly record struct ModularEntityManagerEventInfo<T>(T Entity);

/// <summary>Finds the modules of a manager.</summary>
public interface IModuleSorter : IBean
{
    /// <summary>The first module of this kind, or none.</summary>
    T? GetModule<T>(IModularEntityManager modularEntityManager) where T : class;
}
