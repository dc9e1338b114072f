namespace Ostrel.Zelkor.Mission;

/// <summary>Hears what collides with the parts of an entity.</summary>
public interface ICollisionEnter
{
    void OnCollisionEnter(Contact collision);
}
