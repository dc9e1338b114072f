namespace Ostrel.Zelkor.Mission;

/// <summary>The body of any human character in the scene.</summary>
public interface IBaseNPCPresenter
{
    Animator GetAnimator();

    /// <summary>Where the character stands and which way it looks.</summary>
    Transform GetTransform();

    SceneObject GetModel();
    ModelHelper GetModelHelper();

    /// <summary>It lies or flies limp.</summary>
    bool IsRagdoll => false;
}

/// <summary>
/// A pooled body that carries the model of one character. The model moves on to another body when the character goes over from walking to lying or
/// sitting; the holder of the character takes care of both.
/// </summary>
public interface INPCPresenter : IBaseNPCPresenter, ICollisionEnter, IWithID
{
    /// <summary>Takes over a model from the pool, where it stands.</summary>
    void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount);

    /// <summary>Call it before the body goes back to its pool. The model stays the caller's.</summary>
    void DeInit();

    /// <summary>Exchanges the model for a new one in the same pose and clothes.</summary>
    void ChangePresenterModel(Template newModel, float freezeAmount);

    void PlaceWeaponInHand(NPCWeaponConfig weaponConfig);
    Collider GetMainCollider();

    /// <summary>False with empty hands, or with a weapon that does not shoot.</summary>
    bool GetWeaponMuzzle(out Transform? muzzle);

    /// <summary>Where shots and lines of fire begin: the muzzle, drawn back into the body so that no wall is between.</summary>
    bool GetMuzzleProjection(out Vector3 point);

    /// <summary>Where the character really is: a limp one lies where its hips are.</summary>
    Vector3 GetSourcePosition();

    Quaternion GetSourceRotation();
    SceneObject GetRootGameObject();
    void ToggleWeaponVisible(bool value);

    /// <summary>0 to 1: covers it with ice and slows it down.</summary>
    void SetFrozen(float value);
}
