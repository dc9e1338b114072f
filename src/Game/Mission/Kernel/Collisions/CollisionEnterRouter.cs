namespace Ostrel.Zelkor.Mission;

/// <summary>Stands on a part of an entity and passes on its collisions, except those with other parts of the same entity.</summary>
public sealed class CollisionEnterRouter : Behaviour, IContactListener, ICollisionEnter
{
    /// <summary>The first letter of the name is Cyrillic.</summary>
    public ICollisionEnter? СollisionEnterReciever { get; set; }

    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    public void OnCollisionEnter(Contact collision)
    {
        if (collision.OtherRoot != Object.Root) СollisionEnterReciever?.OnCollisionEnter(collision);
    }
}
