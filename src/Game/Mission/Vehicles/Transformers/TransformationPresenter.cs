/*
 * Plays a change of shape on a model that the caller lends, and reports through State how far it
 * has come. The caller runs Setup, may copy a robot's pose, and then writes a changing state,
 * which fires an animator trigger. OnFrame compares the tag of the running animation and moves
 * State on to Robot or Vehicle, which the caller has to poll. DeInit lets go of the model, and
 * Setup must come before the next use.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a robot car while it changes its shape, and says when it is done.</summary>
public interface ITransformationPresenter : ICollisionEnter, IWithID
{
    /// <summary>To begin a change, set this to one of the two changing states.</summary>
    TransformerState State { get; set; }

    SceneObject GetRootGameObject();
    void Setup(WireboxContext context, TransformerModelHelper model, Skeleton modelAvatar, int id);
    void DeInit();

    /// <summary>Takes over the pose in which the robot stands.</summary>
    void CopyRobotModel(ModelHelper robot);
}

public sealed class TransformationPresenter : Behaviour, ITransformationPresenter, IContactListener
{
    /// <summary>The tags of the animation's last states.</summary>
    public const string IsRobotTag = "IsRobot", IsVehicleTag = "IsVehicle";

    /// <summary>The triggers that begin a change.</summary>
    public const string ToRobotAnimation = "ToRobot", ToVehicleAnimation = "ToVehicle";

    /// <summary>
    /// Read only in Setup. When it is false, the model's routers get no receiver.
    /// </summary>
    internal bool useCollisionRouters = true;
    internal Animator animator = null!;

    private readonly int isRobotTagHash = Animator.Hash(IsRobotTag), isVehicleTagHash = Animator.Hash(IsVehicleTag);
    private readonly int toRobotAnimationHash = Animator.Hash(ToRobotAnimation), toVehicleAnimationHash = Animator.Hash(ToVehicleAnimation);
    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private TransformerModelHelper? modelHelper;
    private IUniversalDialer? universalDialer;
    private TransformerState currentState;

    /// <summary>
    /// Stays at -1 until Setup and again after DeInit, and contacts are dropped while it is
    /// negative.
    /// </summary>
    public int ID { get; private set; } = -1;

    public TransformerState State
    {
        get => currentState;
        set
        {
            // Writing None or the present state does nothing, so a repeated request does not fire
            // its trigger twice. Only Setup puts the state back to None.
            if (value == TransformerState.None || value == currentState) return;
            if (value == TransformerState.TransformationToVehicle && currentState != TransformerState.Vehicle) animator.Fire(toVehicleAnimationHash);
            if (value == TransformerState.TransformationToRobot && currentState != TransformerState.Robot) animator.Fire(toRobotAnimationHash);
            currentState = value;
        }
    }

    public SceneObject GetRootGameObject() => Object;

    /// <summary>
    /// Starting again from None lets a reused presenter accept the same change that it showed last
    /// time.
    /// </summary>
    public void Setup(WireboxContext context, TransformerModelHelper model, Skeleton modelAvatar, int id)
    {
        (modelHelper, ID, currentState) = (model, id, TransformerState.None);
        foreach (var body in model.Rigidbodies) body.IsContinuous = false;
        // The presenter moves to the model's place before it becomes the model's parent.
        Transform.Place(model.Transform.Position, model.Transform.Rotation);
        model.Object.SetParent(Object);
        universalDialer = context.GetBean<IUniversalDialer>();
        (animator.Speed, animator.Pace, animator.RootMotion) = (1, AnimatorPace.Frame, false);
        animator.Skeleton = modelAvatar;
        animator.Figure = model.Object;
        animator.Restart();
        foreach (var router in model.CollisionEnterRouters) router.СollisionEnterReciever = useCollisionRouters ? this : null;
    }

    public void DeInit()
    {
        ID = -1;
        // A trigger that was fired but not yet used up could otherwise start a change at the next
        // use.
        animator.Unfire(toRobotAnimationHash);
        animator.Unfire(toVehicleAnimationHash);
        // After a first DeInit there is no model left to unhook, so a second call ends here.
        if (modelHelper is null) return;
        foreach (var router in modelHelper.CollisionEnterRouters) router.СollisionEnterReciever = null;
        animator.Figure = Object;
        modelHelper = null;
    }

    /// <summary>
    /// Works only between Setup and DeInit, because there is no model at other times.
    /// </summary>
    public void CopyRobotModel(ModelHelper robot) => ModelUtils.CopyModelTransforms(robot, modelHelper!);

    public void OnCollisionEnter(Contact collision)
    {
        if (ID >= 0) collisionEnterFilter.Send(ID, collision.OtherRoot.IdOf(), collision, universalDialer!);
    }

    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    protected override void OnFrame()
    {
        // Only the end of the running change counts: during TransformationToRobot a tag of
        // IsVehicle is ignored, and IsRobot completes it.
        var tag = animator.State().TagHash;
        if (currentState == TransformerState.TransformationToVehicle && tag == isVehicleTagHash) currentState = TransformerState.Vehicle;
        else if (currentState == TransformerState.TransformationToRobot && tag == isRobotTagHash) currentState = TransformerState.Robot;
    }

    protected override void OnCheck() => Require(animator is not null);
}
