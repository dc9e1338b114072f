namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Tells the manager of an entity what the entity collides with. Each thing is reported only once in a physics step, however many of its
/// parts touch. Each entity has a filter of its own.
/// </summary>
public sealed class CollisionEnterFilter
{
    private readonly List<SceneObject> lastContacts = new(10);
    private readonly List<Collider> ignoreColliders = new(10);
    private float lastFixedTime = float.MinValue;

    /// <summary>The entity's own colliders whose contacts do not count.</summary>
    public void SetIgnoreColliders(IReadOnlyList<Collider>? cols)
    {
        ignoreColliders.Clear();
        foreach (var collider in cols ?? [])
            if (collider.IsAlive && !ignoreColliders.Contains(collider)) ignoreColliders.Add(collider);
    }

    public void Send(int ID, int otherID, Contact collision, IUniversalDialer universalDialer)
    {
        if (Time.Now > lastFixedTime)
        {
            lastFixedTime = Time.Now;
            lastContacts.Clear();
        }
        if (ignoreColliders.Contains(collision.Own) || lastContacts.Contains(collision.OtherRoot)) return;
        lastContacts.Add(collision.OtherRoot);
        universalDialer.Dial<ICollisionEnterManager>(ID).CollisionEnter(ID, otherID, collision);
    }
}
