/*
 * Joins a pooled body, which has the animator and the navigation agent, to the model of one boss.
 * Setup takes the model as a child, points the animator at it and makes the model's collision
 * routers report here; OnCollisionEnter then passes those contacts on under the boss's id. DeInit
 * cuts the animator and the routers loose from each other's objects, after which the caller
 * returns model and body to their pools.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The body that shows a boss's model.</summary>
public interface IBossPresenter : IBaseNPCPresenter
{
    /// <summary>Takes over a model from the pool, where it stands.</summary>
    void Setup(WireboxContext context, SceneObject model, OverrideController animatorController, Skeleton avatar, int bossID);

    /// <summary>Call it before the body goes back to its pool. The caller has to return the model.</summary>
    void DeInit();

    NavAgent GetNavMeshAgent();
}

public sealed class BossPresenter : Behaviour, IBossPresenter, IWithID, ICollisionEnter
{
    internal BossSource? Source;
    internal Animator animator = null!;
    internal NavAgent navMeshAgent = null!;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private SceneObject? modelInstance;
    private ModelHelper? modelHelper;
    private IUniversalDialer universalDialer = null!;

    /// <summary>
    /// It is −1 while the body shows no boss.
    /// </summary>
    public int ID { get; private set; } = -1;

    public void Setup(WireboxContext context, SceneObject model, OverrideController animatorController, Skeleton avatar, int bossID)
    {
        (ID, universalDialer) = (bossID, context.GetBean<IUniversalDialer>());
        (modelInstance, modelHelper) = (model, model.Need<ModelHelper>());
        Source?.Init(bossID, Transform);
        Transform.Place(model.Transform.Position, model.Transform.Rotation);
        model.SetParent(Object);
        (animator.RootMotion, animator.Skeleton, animator.Figure, animator.Controller) = (false, avatar, model, animatorController);
        // Comes after the skeleton, figure and controller are set, so that the animator starts
        // with those of this boss.
        animator.Restart();
        foreach (var router in modelHelper.CollisionEnterRouters) router.СollisionEnterReciever = this;
    }

    /// <summary>
    /// Needs a Setup before it and cannot run twice in a row, because modelHelper is null
    /// afterwards. The routers are cleared so that the pooled model no longer reports its contacts
    /// to this body.
    /// </summary>
    public void DeInit()
    {
        ID = -1;
        animator.Figure = Object;
        foreach (var router in modelHelper!.CollisionEnterRouters) router.СollisionEnterReciever = null;
        (modelInstance, modelHelper) = (null, null);
    }

    public NavAgent GetNavMeshAgent() => navMeshAgent;
    public Animator GetAnimator() => animator;
    public Transform GetTransform() => Transform;
    public SceneObject GetModel() => modelInstance!;
    public ModelHelper GetModelHelper() => modelHelper!;

    public void OnCollisionEnter(Contact collision) => collisionEnterFilter.Send(ID, collision.OtherRoot.IdOf(), collision, universalDialer);
    protected override void OnCheck() => Require(animator is not null && navMeshAgent is not null);
}

public sealed class BossSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.Boss;
}
