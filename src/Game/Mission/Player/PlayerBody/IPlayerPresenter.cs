namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The player's body in the scene. Each kind of presenter moves it in another way. The player manager keeps exactly one current; ask it
/// again after a <see cref="PlayerPresenterChangeEvent"/>.
/// </summary>
public interface IPlayerPresenter : IWithID, ICollisionEnter, ISubBean
{
    /// <summary>Takes over a body model, where it stands.</summary>
    void Setup(int id, SceneObject playerObject, Skeleton avatar);

    /// <summary>Lets the body model go and switches itself off.</summary>
    void DeInit();

    PlayerModelType UsedModelType();

    /// <summary>The body gets its own copy of the controller, so that clips can be replaced in it.</summary>
    void SetAnimatorController(AnimatorController controller);

    Animator GetAnimator();

    /// <summary>What actors move and turn.</summary>
    Transform GetTransform();

    Transform GetTransformForEffects();
    Transform GetCameraTarget();
    NavAgent? GetNavMeshAgent();
    Body? GetRigidbody();
    Collider GetMainCollider();

    /// <summary>Null while no body model is taken over.</summary>
    PlayerModelHelper? GetModelHelper();

    /// <summary>Adds the body's colliders to the list, on request without those for flying and swimming.</summary>
    void GetPlayerColliders(List<Collider> colliders, bool exceptSpecificColliders);

    /// <summary>Poses hands and head from now on.</summary>
    void SetIKReactable(IIKReactable reactable);

    /// <summary>Where spent cartridges leave the weapon in the hand.</summary>
    Transform? GetSubShootVFXPoint();

    Transform? GetMuzzleTransform();

    /// <summary>The muzzle, moved along the body's forward axis until it is level with the body.</summary>
    Vector3 GetProjectionMuzzlePoint();

    Animator? GetWeaponAnimator();
    void GetBodyPartPosRot(HumanBone bone, out Vector3 position, out Quaternion rotation);

    /// <summary>Puts a weapon model into the hand, or empties the hand. The caller returns the former model to its pool.</summary>
    void SetWeaponModel(SceneObject? weapon);

    /// <summary>Dresses the body in these over its default clothes.</summary>
    void SetClothes(List<ClothesInfo> clothes);

    /// <summary>Shows or hides the weapon, also one that comes later.</summary>
    void ShowWeapon(bool visible);

    void ToggleHatAccessory(bool status);
    void ToggleBackpackAccessory(bool status);
    void ToggleSkateboardAccessory(bool status);
    void ToggleCloak(bool status);
    void ToggleActiveModel(bool status);

    /// <summary>Shows or hides the open canopy. If no model is given, the canopy is that of the parachute on the player's back.</summary>
    void ShowParachute(bool value, SceneObject? parachuteModel = null);
}

/// <summary>Which kind of body model a presenter works with.</summary>
public enum PlayerModelType
{
    None = 0,
    Simple = 10,
    Ragdoll = 20,
}

/// <summary>A body model to choose from.</summary>
public sealed record PlayerModel(PlayerModelType Type, Template Prefab);

/// <summary>Poses hands, feet and head when a layer of the animator asks for it.</summary>
public interface IIKReactable
{
    void ProcessPlayerAnimatorIK(int layerIndex);
}

/// <summary>The points that hands, feet, knees and elbows hold on to. Any of them may be missing.</summary>
public sealed class HumanoidIKFollowTargets
{
    public Transform? LeftHand, RightHand, LeftFoot, RightFoot, LeftKnee, RightKnee, LeftElbow, RightElbow;

    /// <summary>Moves the limbs to these points, in the animator's solving pass.</summary>
    /// <param name="share">How much the limbs follow the points. At 0 the clips move them.</param>
    /// <param name="ofRightHand">A factor on <paramref name="share"/> for the right hand.</param>
    public void Lead(Animator animator, float share, float ofRightHand = 1, bool withLegs = true)
    {
        Pin(Limb.RightHand, RightHand, share * ofRightHand);
        Pin(Limb.LeftHand, LeftHand, share);
        if (withLegs)
        {
            Pin(Limb.RightFoot, RightFoot, share);
            Pin(Limb.LeftFoot, LeftFoot, share);
            Hint(Limb.LeftFoot, LeftKnee, share);
            Hint(Limb.RightFoot, RightKnee, share);
        }
        Hint(Limb.LeftHand, LeftElbow, share);
        Hint(Limb.RightHand, RightElbow, share * ofRightHand);

        void Pin(Limb limb, Transform? target, float weight)
        {
            if (target.IsAlive) animator.Reach(limb, target.Position, target.Rotation, weight);
        }

        void Hint(Limb limb, Transform? target, float weight)
        {
            if (target.IsAlive) animator.Bend(limb, target.Position, weight);
        }
    }
}

/// <summary>Tells where hands and feet go on a thing that the player wears, such as a jetpack.</summary>
public sealed class IKHolder : Component
{
    internal HumanoidIKFollowTargets followTargets = null!;

    /// <summary>Shown only while somebody holds on to the thing.</summary>
    internal SceneObject arms = null!;

    public HumanoidIKFollowTargets FollowTargets => followTargets;

    public void Unfold(bool isHeld) => arms.IsActive = isHeld;

    protected override void OnCheck() => Require(followTargets is not null && arms is not null);
}
