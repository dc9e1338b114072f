namespace Ostrel.Zelkor.Mission;

/// <summary>Hears what its entities collide with. Each other entity is reported only once in a physics step.</summary>
public interface ICollisionEnterManager : IDialableManager
{
    /// <param name="otherID">-1 for things without an id.</param>
    void CollisionEnter(int ownerID, int otherID, Contact collision);
}

/// <summary>Owns things that can be shot at, burnt or run over.</summary>
public interface IHitReceiverManager : IDialableManager
{
    void Hit(HitParams hitParams);

    /// <summary>Whether a hit mark should be shown, because the target is alive and will survive the hit.</summary>
    bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir);
}

/// <summary>Owns things that can be hit by hand.</summary>
public interface IMeleeHitReceiverManager : IDialableManager
{
    void HitMelee(HitParams hitParams);
}

/// <summary>Owns things that balloons can be tied to.</summary>
public interface IAerostatAttacherManager : IDialableManager
{
    void AttachAerostat(int targetID, Vector3 worldAttachPoint);
}

public interface IEntityProcessor
{
    EntityType GetTargetType();
}

/// <summary>Owns things that may stand in the way of a scene that is about to be played.</summary>
public interface IDynamicObjectHolder : IDialableManager
{
    void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius);
}

/// <summary>Owns things that move: others ride along on them, or aim at them.</summary>
public interface IMovingObjectHolder : IDialableManager
{
    Vector3 GetPointVelocity(int idObject, Vector3 worldPos);
}
