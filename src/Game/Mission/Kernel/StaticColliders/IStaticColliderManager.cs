namespace Ostrel.Zelkor.Mission;

/// <summary>Tells walls and ground from everything that may move or vanish.</summary>
public interface IStaticColliderManager : IBean
{
    bool ColliderIsStatic(Collider collider);
}
