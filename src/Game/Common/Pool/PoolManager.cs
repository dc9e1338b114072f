namespace Ostrel.Zelkor.Common;

[PostResolveDependency(typeof(IQualityManager))]
public sealed class PoolManager : Behaviour, IPoolManager, IPostResolved
{
    private const int SavePreinitCoef = 2;
    private const int FirstCount = 2;
    private const int FillCount = 3;

    /// <summary>Where copies wait, and where they appear when no place is given.</summary>
    internal Vector3 createPoint;

    /// <summary>The copies that are made in advance. At lower quality there are fewer.</summary>
    internal PreinitInfo[] preinitConfig = [];

    [Inject] private IQualityManager qualityManager = null!;

    private readonly Dictionary<string, PoolConfig> poolConfigsByName = [];
    private readonly Dictionary<SceneObject, PooledItem> itemsInUse = [];
    private readonly List<PoolConfig> fillRequests = [];
    private readonly PoolEventProcessor eventProcessor = new();
    private SlowUpdateProc? autoFillUpdateProc;
    private int lastUse;

    public void PostResolved()
    {
        autoFillUpdateProc = new SlowUpdateProc(Fill, 0.6f);
        if (preinitConfig.Length == 0) return;
        var levels = qualityManager.GetConfigsCount();
        var divisor = levels < 0 ? SavePreinitCoef : levels + 1;
        if (qualityManager.GetCurrentConfigIndex() is >= 0 and var level) divisor /= level + 1;
        foreach (var (prefab, count) in preinitConfig) InitPoolingPrefab(prefab, Math.Max(count / Math.Max(1, divisor), 1));
    }

    public void InitPoolingPrefab(Template template, int initialCount)
    {
        if (initialCount <= 0 || poolConfigsByName.ContainsKey(template.Name)) return;
        if (template.Name.Contains("(Clone)")) throw new ArgumentException("Prefab based objects are only allowed");
        var wrapper = Object.Add(template.Name + "_Pool", o => o.IsActive = false);
        wrapper.Transform.Position = createPoint;
        var config = new PoolConfig(template, wrapper);
        for (var i = 0; i < initialCount; i++) Create(config);
        poolConfigsByName[template.Name] = config;
    }

    public T GetFromPool<T>(Template template) where T : class => GetFromPool<T>(template, createPoint, Quaternion.Identity);
    public T GetFromPool<T>(Template template, Vector3 position, Quaternion rotation) where T : class => GetFromPool(template, position, rotation).Need<T>();
    public SceneObject GetFromPool(Template template) => GetFromPool(template, createPoint, Quaternion.Identity);

    public SceneObject GetFromPool(Template template, Vector3 position, Quaternion rotation)
    {
        InitPoolingPrefab(template, FirstCount);
        return GetFromPoolNotInitable(template.Name, position, rotation);
    }

    public bool ReturnToPool(Component? objComponent) => ReturnToPool(objComponent?.Object);

    public bool ReturnToPool(SceneObject? obj)
    {
        if (obj is null) return false;
        if (!itemsInUse.ContainsKey(obj)) return obj.IsInside(Object);
        eventProcessor.Invoke(obj);
        // One of the callbacks may have returned it already.
        if (!itemsInUse.Remove(obj, out var item)) return true;
        var config = item.Config;
        config.ItemsInUse--;
        obj.IsActive = false;
        foreach (var part in item.Initables) part.DeInit();
        if (!obj.IsAlive) return true;
        config.Vacant.Add(item);
        obj.SetParent(config.Wrapper, keepWorldPose: obj.Get<Element>() is null);
        obj.Transform.Position = createPoint;
        return true;
    }

    public bool ReturnToPoolWithDelay(Component? objComponent, float timeDelay) => ReturnToPoolWithDelay(objComponent?.Object, timeDelay);

    public bool ReturnToPoolWithDelay(SceneObject? obj, float timeDelay)
    {
        if (obj is null || !itemsInUse.TryGetValue(obj, out var item)) return false;
        var use = item.Use;
        After(timeDelay, () =>
        {
            if (item.Use == use) ReturnToPool(obj);
        });
        return true;
    }

    public bool AddBeforeReturnEvent(SceneObject? obj, Action<SceneObject> poolEvent)
    {
        if (obj is null || !itemsInUse.ContainsKey(obj)) return false;
        eventProcessor.Add(obj, poolEvent);
        return true;
    }

    public Template? PrefabOf(SceneObject? obj) => obj is not null && itemsInUse.TryGetValue(obj, out var item) ? item.Config.Prefab : null;

    internal SceneObject GetFromPoolNotInitable(string pool, Vector3 position, Quaternion rotation)
    {
        if (!poolConfigsByName.TryGetValue(pool, out var config)) throw NoSuchPool(pool);
        if (config.Vacant.Count == 0 && !Grow(config))
        {
            ForgetDestroyed();
            if (!Grow(config)) throw NoSuchPool(pool);
        }
        var item = config.Vacant[^1];
        config.Vacant.RemoveAt(config.Vacant.Count - 1);
        var taken = item.Object;
        taken.SetParent(null, keepWorldPose: taken.Get<Element>() is null);
        taken.Transform.Place(position, rotation);
        item.Use = ++lastUse;
        itemsInUse[taken] = item;
        if (config.Vacant.Count == 0 && config.ToFillCount == 0)
        {
            config.ToFillCount = FillCount;
            fillRequests.Add(config);
        }
        config.ItemsInUse++;
        taken.IsActive = true;
        foreach (var part in item.Initables) part.Init();
        return taken;
    }

    protected override void OnFrame() => autoFillUpdateProc?.ProceedOnFixedUpdate(Time.Delta);

    /// <summary>Makes new copies for pools that ran out, one at a time.</summary>
    private void Fill()
    {
        if (fillRequests is not [var config, ..]) return;
        if (Grow(config) && --config.ToFillCount > 0) return;
        fillRequests.RemoveAt(0);
        // A pool that has reached its limit is tried again after the others.
        if (config.ToFillCount > 0) fillRequests.Add(config);
    }

    private bool Grow(PoolConfig config)
    {
        if (config.ItemsInUse + config.Vacant.Count >= config.MaximumCount) return false;
        Create(config);
        return true;
    }

    private void Create(PoolConfig config)
    {
        // Its parent is inactive, so nothing on the copy runs before its first use.
        var made = config.Prefab.Create(createPoint, Quaternion.Identity, config.Wrapper);
        made.IsActive = false;
        config.Vacant.Add(new PooledItem(made, config));
    }

    /// <summary>
    /// Copies can be destroyed while they are in use, mostly with the scene that they were put into. These must not count as in use for
    /// ever.
    /// </summary>
    private void ForgetDestroyed()
    {
        foreach (var (obj, item) in itemsInUse)
        {
            if (obj.IsAlive) continue;
            item.Config.ItemsInUse--;
            itemsInUse.Remove(obj);
        }
    }

    private InvalidOperationException NoSuchPool(string pool) => new($"No such pool named {pool} and quality {qualityManager.GetConfigsCount()}");

    private sealed class PoolConfig(Template prefab, SceneObject wrapper)
    {
        public Template Prefab => prefab;
        public SceneObject Wrapper => wrapper;
        public int MaximumCount => 200;
        public int ItemsInUse { get; set; }

        /// <summary>How many copies are still to be made since the pool ran out.</summary>
        public int ToFillCount { get; set; }
        public List<PooledItem> Vacant { get; } = [];
    }

    private sealed class PooledItem(SceneObject obj, PoolConfig config)
    {
        public SceneObject Object => obj;
        public PoolConfig Config => config;
        public IInitable[] Initables { get; } = [.. obj.FindAll<IInitable>(inactive: true)];

        /// <summary>Counts how often the copy was taken, so that a delayed return cannot end a later use.</summary>
        public int Use { get; set; }
    }
}

/// <summary>A template, and the number of copies that are made of it in advance at the highest quality.</summary>
public readonly record struct PreinitInfo(Template Prefab, int Count);
