using System.Collections;

namespace Ostrel.Wirebox;

/// <summary>A pooled object with everything that is kept from one use to the next.</summary>
internal sealed class Prototype
{
    public Prototype(SceneObject made, PoolConfig config)
    {
        var all = made.FindAll<IBean>(inactive: true);
        // Beans are grouped by class, and each group is in hierarchy order. A bean that belongs to several classes is listed once.
        Beans = [.. config.IBeanComponents.SelectMany(type => all.Where(type.IsInstanceOfType)).Distinct()];
        foreach (var bean in Beans)
            foreach (var type in config.BeanTypes)
                if (type.IsInstanceOfType(bean)) LocalContext.Add(type, bean);
    }

    public IBean[] Beans { get; }
    public MultiMap<Type, IBean> LocalContext { get; } = new();

    /// <summary>The collections that its fields held in the last use.</summary>
    public Dictionary<(object Bean, InjectField Field), IList> Collections { get; } = [];

    /// <summary>How often the object has left its pool. A delayed return compares this number, so that it does not end a later use.</summary>
    public int Use { get; set; }

    /// <summary>The last bean that is filed under exactly this type.</summary>
    public T? Find<T>() where T : class
    {
        if (!LocalContext.ContainsKey(typeof(T))) return null;
        for (var i = Beans.Length - 1; i >= 0; i--)
            if (Beans[i] is T found) return found;
        return null;
    }
}
