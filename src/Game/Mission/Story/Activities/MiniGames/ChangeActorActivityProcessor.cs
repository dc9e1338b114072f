namespace Ostrel.Zelkor.Mission;

/// <summary>Hands the player to the actor of its kind, and pays when he has won. All places of the kind share stars and count.</summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerActivityManager), typeof(IPreferenceManager))]
public abstract class ChangeActorActivityProcessor<TObject> : AdditionalActivityProcessor<TObject> where TObject : class, IAdditionalActivityObject
{
    private const string BestStarsKey = QuestsKeysContainer.BestStars;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;

    private IAdditionalActivityActor<TObject>? currentActivityActor;

    /// <summary>Where this one has sent the player last.</summary>
    private TObject? launched;

    /// <summary>How often he has won is saved under it.</summary>
    protected abstract string ActivitySaveKey { get; }

    private int BestStars
    {
        get => preferenceManager.LoadValue(BestStarsKey + ActivitySaveKey, 0);
        set => preferenceManager.SaveValue(BestStarsKey + ActivitySaveKey, value);
    }

    private int RepeatCount
    {
        get => preferenceManager.LoadValue(ActivitySaveKey, 0);
        set => preferenceManager.SaveValue(ActivitySaveKey, value);
    }

    public override void PostResolved()
    {
        base.PostResolved();
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(OnActorChange, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(ActivitySaveKey.Length > 0);

    protected override bool ObjectCanBeActivated(TObject activityObject) =>
        currentActorProcessor.GetCurrentActor() is IAvailableToAdditionalActivity actor && actor.CanLaunchAdditionalActivity(activityObject, activityObject.DefaultParameters);

    protected override void ObjectHasBeenActivated(TObject activityObject)
    {
        if (currentActorProcessor.GetCurrentActor() is not IAvailableToAdditionalActivity actor) return;
        launched = activityObject;
        actor.LaunchAdditionalActivity(activityObject, activityObject.DefaultParameters);
    }

    /// <summary>What else follows from it, won or lost.</summary>
    protected abstract void FinishActivity(TObject activityObject, bool successResult, int score);

    private void OnActorChange(PlayerActorEventParametrs parametrs)
    {
        currentActivityActor?.RemoveListener<ActivityActorFinishEvent>(OnFinish, EventContextType.Scene);
        currentActivityActor = currentActorProcessor.GetCurrentActor() as IAdditionalActivityActor<TObject>;
        currentActivityActor?.AddListener<ActivityActorFinishEvent>(OnFinish, EventContextType.Scene);
    }

    private void OnFinish(ActivityActorFinishData data)
    {
        if (launched is not { } activityObject || data.ActivityObject != activityObject) return;
        FinishActivity(activityObject, data.Success, data.Score);
        if (!data.Success) return;
        var (repeatCount, stars) = (RepeatCount, BestStars);
        rewardManager.ShowAndGiveRewardContainer(activityObject.DefaultParameters.RewardContainer, repeatCount, ref stars, data.Score);
        (BestStars, RepeatCount) = (stars, repeatCount + 1);
    }
}
