namespace Ostrel.Zelkor.Mission;

/// <summary>
/// How the effect of one key is shown: with which object, where, and for how long. Effects that share an instance key
/// share one object, which is moved and played anew.
/// </summary>
public abstract class BaseVFX
{
    private readonly Dictionary<int, VFXInstanceInfo> existingInstances = [];
    private readonly List<VFXInstanceInfo> stopList = [];
    private IPoolManager poolManager = null!;

    /// <summary>What the current call works on.</summary>
    protected VFXInstanceInfo InstanceInfo = null!;

    internal string effectType = VisualEffectType.None;
    internal int initPoolCount = 5;

    /// <summary>Whether all calls share one object.</summary>
    internal bool singleton;

    /// <summary>Whether a stopped object goes back to the pool.</summary>
    internal bool oneshot;

    /// <summary>Whether every call takes an object of its own.</summary>
    internal bool instantiate;

    /// <summary>Seconds after which it is stopped by itself; 0 or less for never.</summary>
    internal float lifeTime = -1;

    internal Template rendererControllerPrefab = null!;

    public string Type => effectType;
    public virtual bool NeedUpdate => lifeTime > 0;

    public void Init(IPoolManager pool)
    {
        poolManager = pool;
        pool.InitPoolingPrefab(rendererControllerPrefab, initPoolCount);
        existingInstances.Clear();
    }

    public void DeInit()
    {
        poolManager = null!;
        existingInstances.Clear();
    }

    public virtual void EmitEffect(VFXParameters parameters)
    {
        InstanceInfo = GetInstanceInfo(parameters);
        InstanceInfo.RendererController.Emit(parameters);
        InstanceInfo.StartTime = Time.Now;
    }

    public virtual void PlayEffect(VFXParameters parameters)
    {
        InstanceInfo = GetInstanceInfo(parameters);
        InstanceInfo.RendererController.Play(parameters);
        InstanceInfo.StartTime = Time.Now;
    }

    public virtual void StopEffect(VFXParameters parameters) => StopEffect(NumberOf(parameters.Identificator));

    public virtual void UpdateEffect()
    {
        foreach (var (number, info) in existingInstances)
        {
            if (!info.RendererController.IsAlive)
            {
                existingInstances.Remove(number);
                continue;
            }
            info.RendererController.UpdateProcess();
            if (Time.Now >= info.StartTime + lifeTime) stopList.Add(info);
        }
        foreach (var info in stopList) StopEffect(info.Number);
        stopList.Clear();
    }

    /// <summary>Finds the object of this caller, or takes a new one from the pool. An object that was destroyed with its parent is replaced.</summary>
    protected VFXInstanceInfo GetInstanceInfo(VFXParameters parameters)
    {
        if (instantiate || !existingInstances.TryGetValue(NumberOf(parameters.Identificator), out var info)) return CreateVFXInstance(parameters);
        if (info.RendererController.IsAlive) return info;
        existingInstances.Remove(info.Number);
        return CreateVFXInstance(parameters);
    }

    protected virtual VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var controller = poolManager.GetFromPool<BaseVFXRendererController>(rendererControllerPrefab);
        var info = new VFXInstanceInfo(NumberOf(instantiate ? controller.Object.Id : parameters.Identificator), controller);
        existingInstances[info.Number] = info;
        return info;
    }

    /// <summary>Lets an object go with a parent. A parent that goes back to its pool does not take the effect along.</summary>
    protected void Attach(VFXInstanceInfo info, Transform? parent, Vector3 offset)
    {
        info.RendererController.AttachTo(parent, offset);
        for (var above = parent?.Object; above is not null; above = above.Parent) poolManager.AddBeforeReturnEvent(above, GiveBackFrom);
    }

    private void GiveBackFrom(SceneObject leaving)
    {
        foreach (var (number, info) in existingInstances)
        {
            var controller = info.RendererController;
            if (controller.IsAlive && !controller.Object.IsInside(leaving)) continue;
            existingInstances.Remove(number);
            if (!controller.IsAlive) continue;
            controller.Stop();
            poolManager.ReturnToPool(controller);
        }
    }

    private int NumberOf(int identificator) => singleton ? 0 : identificator;

    private void StopEffect(int number)
    {
        if (!existingInstances.TryGetValue(number, out var info)) return;
        if (!info.RendererController.IsAlive)
        {
            existingInstances.Remove(number);
            return;
        }
        info.RendererController.Stop();
        if (!oneshot) return;
        existingInstances.Remove(number);
        poolManager.ReturnToPool(info.RendererController);
    }
}

/// <summary>One object that shows an effect.</summary>
public sealed class VFXInstanceInfo(int number, BaseVFXRendererController rendererController)
{
    /// <summary>The number by which its effect finds it again.</summary>
    public int Number => number;
    public BaseVFXRendererController RendererController => rendererController;

    /// <summary>When it was last emitted or played.</summary>
    public float StartTime { get; set; } = -1;
}
