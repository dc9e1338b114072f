namespace Ostrel.Zelkor.Mission;

/// <summary>Stands on a part of an entity and passes on what collides with it. Parts of one entity may touch each other.</summary>
public sealed class CollisionEnterRouter : Behaviour, IContactListener, ICollisionEnter
{
    /// <summary>Mind the first letter: it is Cyrillic.</summary>
    public ICollisionEnter? СollisionEnterReciever { get; set; }

    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    public void OnCollisionEnter(Contact collision)
    {
        if (collision.OtherRoot != Object.Root) СollisionEnterReciever?.OnCollisionEnter(collision);
    }
}
