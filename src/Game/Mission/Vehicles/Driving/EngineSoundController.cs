namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The sound of an engine. It stays with its vehicle when the owner changes. The player hears his own engine from inside, as several loops that follow
/// its speed; every other engine is one loop in the street. When he gets in or out, one fades into the other.
/// </summary>
public abstract class EngineSoundController : IDisposable
{
    private const float SmoothPlayerModSpeed = 0.15f, PlayerUpdateThreshold = 0.99f, NonPlayerUpdateThreshold = 0.01f;

    /// <summary>One sound replaces the other sooner than their place changes, so that two engines are not heard for long.</summary>
    private const float ReplacingSpeed = 0.6f;

    /// <summary>It has room for the sounds of most cars, so that it need not grow.</summary>
    private readonly List<int> registeredIds = new(4);
    private readonly ISoundManager soundManager;
    private Transform? target;
    private Vector3 lastNotNullTargetPosition;
    private bool playerModOn, changeMod, needOffPlayerMode, needOffNonPlayerMode, engineIsRunning;

    /// <summary>0 inside, 1 in the street: the place of all sounds, and the share of the one for the street.</summary>
    private float spatialBlend = 1, outside = 1;

    protected EngineSoundController(Transform? target, ISoundManager soundManager, bool playerModOn)
    {
        (this.soundManager, this.target) = (soundManager, target);
        SetPlayerMod(playerModOn, true);
    }

    /// <summary>The engine is under water, and silent.</summary>
    public bool EngineInwater { get; set; }

    /// <summary>Starts the engine. Nothing is heard before this is called once. With <paramref name="fast"/> the sound of starting is left out.</summary>
    public void EngineStartup(bool fast)
    {
        if (engineIsRunning) return;
        engineIsRunning = true;
        if (!fast) EngineStartupHandler();
    }

    /// <summary>Switches the engine off, as when somebody gets out.</summary>
    public void EngineStop()
    {
        if (!engineIsRunning) return;
        if (!EngineInwater) EngineStopHandler();
        engineIsRunning = needOffPlayerMode = needOffNonPlayerMode = false;
        PlayerUpdate(0, 0);
        NonPlayerUpdate(0, 0);
    }

    /// <summary>Whether the player sits inside.</summary>
    public void SetPlayerMod(bool value, bool fast)
    {
        if (fast)
        {
            changeMod = false;
            spatialBlend = outside = value ? 0 : 1;
            ApplyBlend();
        }
        else if (value != playerModOn) changeMod = true;
        playerModOn = value;
    }

    public void Update(float deltaTime)
    {
        if (!engineIsRunning) return;
        var wanted = playerModOn ? 0 : 1;
        if (changeMod)
        {
            spatialBlend = Maths.MoveTowards(spatialBlend, wanted, deltaTime * SmoothPlayerModSpeed);
            changeMod = spatialBlend != wanted;
            ApplyBlend();
        }
        outside = Maths.MoveTowards(outside, wanted, deltaTime * ReplacingSpeed);
        var heardInside = outside < PlayerUpdateThreshold;
        if (heardInside || needOffPlayerMode) PlayerUpdate(heardInside ? 1 - outside : 0, deltaTime);
        needOffPlayerMode = heardInside;
        var heardOutside = outside > NonPlayerUpdateThreshold;
        if (heardOutside || needOffNonPlayerMode) NonPlayerUpdate(heardOutside ? outside : 0, deltaTime);
        needOffNonPlayerMode = heardOutside;
    }

    /// <summary>Call it when the vehicle gets another body, or none for a while.</summary>
    public void SetTarget(Transform? newTarget)
    {
        if (newTarget == target) return;
        if (newTarget is null && target.IsAlive) lastNotNullTargetPosition = target.Position;
        target = newTarget;
        foreach (var id in registeredIds) soundManager.SetTarget(id, newTarget!);
    }

    public virtual void Dispose()
    {
        foreach (var id in registeredIds) soundManager.Stop(id);
        registeredIds.Clear();
        GC.SuppressFinalize(this);
    }

    protected virtual void EngineStartupHandler() { }
    protected virtual void EngineStopHandler() { }
    protected abstract void PlayerUpdate(float weight, float deltaTime);
    protected abstract void NonPlayerUpdate(float weight, float deltaTime);

    /// <summary>Where the vehicle is, if it has a body.</summary>
    protected Vector3? Place => target.IsAlive ? target.Position : null;

    /// <summary>Starts a sound at the vehicle; −1 when there is no room for another one.</summary>
    protected int Play(string sound)
    {
        for (var i = registeredIds.Count - 1; i >= 0; i--)
            if (!soundManager.IsPlaying(registeredIds[i])) registeredIds.RemoveAt(i);
        var id = target.IsAlive ? soundManager.Play(sound, target, 0) : soundManager.Play(sound, lastNotNullTargetPosition, 0);
        if (id < 0) return id;
        soundManager.SetSpatialBlend(id, spatialBlend);
        registeredIds.Add(id);
        return id;
    }

    protected bool IsPlaying(int id) => soundManager.IsPlaying(id);
    protected void SetParams(int id, float volume, float pitch) => soundManager.SetParams(id, volume, pitch);

    protected void Stop(int id)
    {
        soundManager.Stop(id);
        registeredIds.Remove(id);
    }

    private void ApplyBlend()
    {
        foreach (var id in registeredIds) soundManager.SetSpatialBlend(id, spatialBlend);
    }
}
