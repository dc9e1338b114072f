namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Starts the mini-game that belongs to this kind of place, and pays the player when he has won. All places of one kind share the count of
/// wins and the stars.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerActivityManager), typeof(IPreferenceManager))]
public abstract class ChangeActorActivityProcessor<TObject> : AdditionalActivityProcessor<TObject> where TObject : class, IAdditionalActivityObject
{
    private const string BestStarsKey = QuestsKeysContainer.BestStars;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;

    private IAdditionalActivityActor<TObject>? currentActivityActor;

    /// <summary>The place at which this processor last started a game.</summary>
    private TObject? launched;

    /// <summary>The key under which the number of wins is saved.</summary>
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
        currentActorProcessor.GetCurrentActor() is IAvailableToAdditionalActivity actor
        && actor.CanLaunchAdditionalActivity(activityObject, activityObject.DefaultParameters);

    protected override void ObjectHasBeenActivated(TObject activityObject)
    {
        if (currentActorProcessor.GetCurrentActor() is not IAvailableToAdditionalActivity actor) return;
        launched = activityObject;
        actor.LaunchAdditionalActivity(activityObject, activityObject.DefaultParameters);
    }

    /// <summary>Called at the end of a game, for everything but the reward.</summary>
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
