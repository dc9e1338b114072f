namespace Ostrel.Zelkor.Mission;

/// <summary>Changes from time to time how a passer-by walks. The animator has two sets of clips, and blends from one to the other.</summary>
internal struct PedestrianAnimatorHandler
{
    private const float minAnimChangeTime = 10, maxAnimChangeTime = 30, defaultWalkSpeed = 2;

    private static readonly int switchHash = Animator.Hash("Switch");

    private readonly Animator animator;
    private readonly AnimatorController? originalController;
    private readonly OverrideController overrideController;
    private readonly List<PedestrianAnimationSetInfo> animSet;
    private readonly ModelHelper currentModel;
    private readonly IPoolManager currentPoolmanager;
    private SceneObject? animationStuffObject;
    private bool isFirstSet, hasEmptyHands;
    private float nextAnimChangeTime;
    private int currentSetIndex = -1;

    /// <param name="clips">The clips are put into this controller. Nobody else may use it meanwhile.</param>
    /// <param name="hasEmptyHands">Whether he has lost the thing that he carried.</param>
    public PedestrianAnimatorHandler(Animator animator, OverrideController clips, List<PedestrianAnimationSetInfo> sets,
        ModelHelper model, IPoolManager pool, bool hasEmptyHands)
    {
        (this.animator, overrideController, animSet, currentModel, currentPoolmanager, this.hasEmptyHands) = (animator,
            clips, sets, model, pool, hasEmptyHands);
        originalController = animator.Controller;
        clips.Clear();
        animator.Controller = clips;
        if (sets.Count == 1) OverrideAnimations(sets[0]);
        animator.Advance(0);
    }

    public float WalkSpeed { get; private set; } = defaultWalkSpeed;
    public bool HasFreeHands => animationStuffObject is null;

    /// <summary>Keeps this set of animations until <see cref="Resume"/> is called.</summary>
    public void Keep(PedestrianAnimationSetInfo set)
    {
        nextAnimChangeTime = float.MaxValue;
        OverrideAnimations(set);
    }

    public void Resume()
    {
        nextAnimChangeTime = 0;
        if (animSet.Count == 1) OverrideAnimations(animSet[0]);
    }

    /// <summary>Call it every frame.</summary>
    public void DoUpdate()
    {
        if (animSet.Count < 2 || Time.Now < nextAnimChangeTime) return;
        nextAnimChangeTime = Time.Now + World.Current.Random.Range(minAnimChangeTime, maxAnimChangeTime);
        // Draws any set but the present one.
        var drawn = World.Current.Random.Range(0, currentSetIndex < 0 ? animSet.Count : animSet.Count - 1);
        currentSetIndex = currentSetIndex >= 0 && drawn >= currentSetIndex ? drawn + 1 : drawn;
        OverrideAnimations(animSet[currentSetIndex]);
    }

    /// <summary>Drops the thing that he carries, if it can fall.</summary>
    public CarriedThing? LetGo(Vector3 velocity)
    {
        if (animationStuffObject?.Get<CarriedThing>() is not { } thing) return null;
        (animationStuffObject, hasEmptyHands) = (null, true);
        thing.Fall(velocity);
        return thing;
    }

    /// <summary>Returns pooled things.</summary>
    public void Deinit()
    {
        ReleaseAnimationStuff();
        animator.Controller = originalController;
    }

    private void OverrideAnimations(PedestrianAnimationSetInfo set)
    {
        var (idle, walk) = isFirstSet ? ("Idle1", "Walk1") : ("Idle2", "Walk2");
        // Somebody who has dropped a thing gets no other one, and walks without the animation for it.
        var goesWithout = hasEmptyHands && set.StuffModel is not null;
        overrideController[idle] = goesWithout ? null : set.IdleClip;
        overrideController[walk] = goesWithout ? null : set.WalkClip;
        WalkSpeed = overrideController[walk]!.Speed.Length();
        animator.Fire(switchHash);
        isFirstSet = !isFirstSet;

        ReleaseAnimationStuff();
        if (goesWithout || set.StuffModel is not { } thing || currentModel.GetBoneTransform(set.PlaceHolder) is not { } bone) return;
        animationStuffObject = currentPoolmanager.GetFromPool(thing, bone.Position, bone.Rotation);
        animationStuffObject.SetParent(bone.Object);
        animationStuffObject.Transform.LocalRotation = Quaternion.Identity;
    }

    private void ReleaseAnimationStuff()
    {
        if (animationStuffObject is not null) currentPoolmanager.ReturnToPool(animationStuffObject);
        animationStuffObject = null;
    }
}
