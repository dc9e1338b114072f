/*
 * UniversalDialer shares one instance of this and returns it when no manager owns the dialled id,
 * so callers need no null check on the manager. Sharing works because the class holds no state and
 * gives neutral answers such as false, null, zero or a cleared list. Dial casts it to the
 * requested interface, so a new interface for dialling has to be added here too, or dialling a
 * vanished entity throws.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Stands for the owner of an entity that is gone. It takes every call and does nothing.</summary>
internal sealed class DialerNullWrapper : ICollisionEnterManager, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager,
    IAerostatAttacherManager, IBattlefieldReact, IKickableManager, IRopeDraggableManager, IDynamicObjectHolder, IJumperReactableManager,
    IStatusEffectReceiverManager, IEvadeCarCollision, IVoidZoneReactable, ITelekinesisReactable, IMovingObjectHolder
{
    public bool IsContainsParentId(int id) => false;

    /// <summary>
    /// Cleared because the caller's list may still hold ids from an earlier query.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    public void CollisionEnter(int ownerID, int otherID, Contact collision) { }
    public void Hit(HitParams hitParams) { }
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;
    public void HitMelee(HitParams hitParams) { }
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode) { }
    public void AttachAerostat(int targetID, Vector3 worldAttachPoint) { }
    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius) { }
    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir) { }
    /// <summary>
    /// EntityType has no value for nothing, so this answer does not reveal that the entity is gone.
    /// </summary>
    public EntityType GetTargetType() => EntityType.Vehicle;
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) { }
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius) { }
    public void ApplyJumperForce(int id, Vector3 force) { }
    public void UpdateStatusEffect(StatusEffectStuff stuff) { }
    public void RemoveStatusEffect(StatusEffectStuff stuff) { }
    public bool IsIgnoreStatusEffect(int id, string effectType) => true;
    public void JumpAside(int id) { }
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) { }
    public void Push(int id, Vector3 velocity) { }
    public bool Grab(int id, Vector3 velocity) => false;
    public void GrabEnd(int id) { }
    /// <summary>
    /// Callers still have to check this answer for null.
    /// </summary>
    public Transform? GetTransformForGrab(int id) => null;
    public Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => Vector3.Zero;
}
