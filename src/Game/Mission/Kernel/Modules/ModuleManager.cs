/*
 * Hands entities that managers take or give up to the modules for their type, and answers which
 * modules a manager has. PostResolved reads the entity types from the generic interfaces of
 * managers and modules and builds a ModuleMediator<T> for each. Mediators made for managers only
 * subscribe and fill moduleDictionary; those kept in the list each hold a module. Events pass
 * through Added or Removed to every listed mediator, which checks the type.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IModularEntityManager))]
public sealed class ModuleManager : Behaviour, IModuleSorter, IPostResolved
{
    [Inject] private IModularEntityManager[] modularEntityManagers = null!;
    [Inject] private IEntityManagerModule[] modules = null!;

    private readonly List<ModuleMediator> mediators = [];
    private readonly Dictionary<IModularEntityManager, List<IEntityManagerModule>> moduleDictionary = [];

    public void PostResolved()
    {
        ModuleExtension.ModuleSorter = this;
        // Only the first entity type of a manager counts, and a manager without one is skipped.
        // This mediator has no module, so it must stay out of the list, where AddEntity would need
        // one.
        foreach (var manager in modularEntityManagers)
            if (KindsOf(manager, typeof(IModularEntityManager<>)).FirstOrDefault() is { } kind) MediatorOf(kind).Follow(manager, this);
        // A module that handles two entity types gets two mediators, one for each interface.
        foreach (var module in modules)
            foreach (var kind in KindsOf(module, typeof(IEntityManagerModule<>)))
                mediators.Add(MediatorOf(kind, module));
    }

    /// <summary>Empty for a manager that nobody registered.</summary>
    public IReadOnlyList<IEntityManagerModule> GetModules(IModularEntityManager modularEntityManager) =>
        moduleDictionary.TryGetValue(modularEntityManager, out var found) ? found : [];

    /// <summary>
    /// T is the kind of module here, not of entity. The injected order decides which of several
    /// matches comes first.
    /// </summary>
    public T? GetModule<T>(IModularEntityManager modularEntityManager) where T : class
    {
        var modules = GetModules(modularEntityManager);
        for (var i = 0; i < modules.Count; i++)
            if (modules[i] is T found) return found;
        return null;
    }

    private static IEnumerable<Type> KindsOf(object bean, Type face) =>
        from type in bean.GetType().GetInterfaces()
        where type.IsGenericType && type.GetGenericTypeDefinition() == face
        select type.GenericTypeArguments[0];

    /// <summary>
    /// The entity type is known only at run time, hence the reflection. A null module is still
    /// passed as one argument, because its static type is not an object array.
    /// </summary>
    private static ModuleMediator MediatorOf(Type kind, IEntityManagerModule? module = null) =>
        (ModuleMediator)Activator.CreateInstance(typeof(ModuleMediator<>).MakeGenericType(kind), module)!;

    private void Added(object entity)
    {
        // The sending manager plays no part here: the entity's own type alone decides which
        // modules get it.
        foreach (var mediator in mediators) mediator.AddEntity(entity);
    }

    private void Removed(object entity)
    {
        foreach (var mediator in mediators) mediator.RemoveEntity(entity);
    }

    /// <summary>Knows the type of one kind of entity, so that the rest of the manager need not.</summary>
    private abstract class ModuleMediator
    {
        public abstract void AddEntity(object entity);
        public abstract void RemoveEntity(object entity);

        /// <summary>Listens to a manager of this kind, and lists the modules that suit it.</summary>
        public abstract void Follow(IModularEntityManager manager, ModuleManager owner);
    }

    private sealed class ModuleMediator<T>(IEntityManagerModule<T>? entityManagerModule) : ModuleMediator where T : notnull
    {
        public override void AddEntity(object entity)
        {
            if (entity is T own) entityManagerModule!.AddEntity(own);
        }

        public override void RemoveEntity(object entity)
        {
            if (entity is T own) entityManagerModule!.RemoveEntity(own);
        }

        public override void Follow(IModularEntityManager manager, ModuleManager owner)
        {
            // Cannot fail, since T was read from this manager's own interfaces.
            var modular = (IModularEntityManager<T>)manager;
            modular.AddListener<EntityControlAddedEvent>(change => owner.Added(change.Entity), EventContextType.Scene);
            modular.AddListener<EntityControlRemovedEvent>(change => owner.Removed(change.Entity), EventContextType.Scene);
            if (!owner.moduleDictionary.TryGetValue(manager, out var suited)) owner.moduleDictionary[manager] = suited = [];
            // The interface is contravariant, so a module for a base class also suits: where T is
            // Dog, a module for Animal is listed too.
            suited.AddRange(owner.modules.Where(module => module is IEntityManagerModule<T>));
        }
    }
}
