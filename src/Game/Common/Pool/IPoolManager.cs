namespace Ostrel.Zelkor.Common;

/// <summary>
/// Lends copies of templates and takes them back, instead of making and destroying them. A template's name names its pool.
/// Copies come active and without a parent; they go back inactive.
/// </summary>
public interface IPoolManager : IBean
{
    /// <summary>Makes copies in advance, once for each template.</summary>
    void InitPoolingPrefab(Template template, int initialCount);

    /// <summary>Takes a copy and returns the first component of this type on it.</summary>
    T GetFromPool<T>(Template template) where T : class;
    T GetFromPool<T>(Template template, Vector3 position, Quaternion rotation) where T : class;
    SceneObject GetFromPool(Template template);
    SceneObject GetFromPool(Template template, Vector3 position, Quaternion rotation);

    /// <summary>Returns an object to its pool. False if it did not come from a pool.</summary>
    bool ReturnToPool(Component? objComponent);
    bool ReturnToPool(SceneObject? obj);

    /// <summary>Returns the object after this many seconds of game time, unless it has been returned before.</summary>
    bool ReturnToPoolWithDelay(Component? objComponent, float timeDelay);
    bool ReturnToPoolWithDelay(SceneObject? obj, float timeDelay);

    /// <summary>Calls the action once, when the object next returns to its pool.</summary>
    bool AddBeforeReturnEvent(SceneObject? obj, Action<SceneObject> poolEvent);

    /// <summary>The template of an object that is in use.</summary>
    Template? PrefabOf(SceneObject? obj);
}

/// <summary>A component of a pooled object that is set up at each use and cleaned up after it.</summary>
public interface IInitable
{
    /// <summary>Called right after the object was handed out and activated.</summary>
    void Init();

    /// <summary>Called right after the returned object was deactivated.</summary>
    void DeInit();
}
