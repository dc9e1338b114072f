namespace Ostrel.Zelkor.Mission;

/// <summary>The body of any character in the scene.</summary>
public interface IBaseNPCPresenter
{
    Animator GetAnimator();

    /// <summary>The character's place, and the direction that it faces.</summary>
    Transform GetTransform();

    SceneObject GetModel();
    ModelHelper GetModelHelper();

    /// <summary>Whether the body is limp.</summary>
    bool IsRagdoll => false;
}

/// <summary>
/// A pooled body that carries a character's model. When the character begins to lie or to sit, its model moves on to another body. The manager of the
/// character takes care of both.
/// </summary>
public interface INPCPresenter : IBaseNPCPresenter, ICollisionEnter, IWithID
{
    /// <summary>Takes over a model from the pool, at its present place.</summary>
    void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount);

    /// <summary>Call it before the body goes back to its pool. The caller has to return the model.</summary>
    void DeInit();

    /// <summary>Replaces the model by another one in the same pose and clothes.</summary>
    void ChangePresenterModel(Template newModel, float freezeAmount);

    void PlaceWeaponInHand(NPCWeaponConfig weaponConfig);
    Collider GetMainCollider();

    /// <summary>False without a weapon, or with one that does not shoot.</summary>
    bool GetWeaponMuzzle(out Transform? muzzle);

    /// <summary>Where shots begin: the muzzle, but moved back to the body, so that a shot cannot begin behind a wall.</summary>
    bool GetMuzzleProjection(out Vector3 point);

    /// <summary>The character's true place. For a limp body it is that of the hips.</summary>
    Vector3 GetSourcePosition();

    Quaternion GetSourceRotation();
    SceneObject GetRootGameObject();
    void ToggleWeaponVisible(bool value);

    /// <summary>Covers the body with ice and slows it down, from 0 to 1.</summary>
    void SetFrozen(float value);
}
