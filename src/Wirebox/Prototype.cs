namespace Ostrel.Wirebox;

/// <summary>A pooled object, with data that is kept for its next use.</summary>
internal sealed class Prototype
{
    public Prototype(SceneObject made, PoolConfig config)
    {
        var all = made.FindAll<IBean>(inactive: true);
        // Beans are sorted by class, and beans of one class by their order in the hierarchy. A bean that belongs to several classes is listed once.
        Beans = [.. config.IBeanComponents.SelectMany(type => all.Where(type.IsInstanceOfType)).Distinct()];
        foreach (var bean in Beans)
            foreach (var type in config.BeanTypes)
                if (type.IsInstanceOfType(bean)) LocalContext.Add(type, bean);
    }

    public IBean[] Beans { get; }
    public MultiMap<Type, IBean> LocalContext { get; } = new();

    /// <summary>Counts how often the object was taken from its pool. A delayed return checks this number, so that it does not end a later use.</summary>
    public int Use { get; set; }

    /// <summary>The last bean that can be found by exactly this type.</summary>
    public T? Find<T>() where T : class
    {
        if (!LocalContext.ContainsKey(typeof(T))) return null;
        for (var i = Beans.Length - 1; i >= 0; i--)
            if (Beans[i] is T found) return found;
        return null;
    }
}
