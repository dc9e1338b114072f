/*
 * Keeps the places of one kind and registers with the player activity manager just those that pass
 * ObjectIsValidated, which is asked anew every frame while the processor is active. When the
 * manager reports that the player activated one of them, the subclass decides whether it may begin
 * and starts it. From then on ActivateProcessing runs each frame until it reports the finish.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the places of its kind while they can be used, and knows at which of them the player has begun.</summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerActivityManager))]
public abstract class AdditionalActivityProcessor<TObject> : Announcer<ActivityProcessorEvent, ActivityProcessorData>,
    IActivityProcessor<TObject>, IPostResolved where TObject : class, IActivityObject
{
    [Inject] private IPlayerActivityManager playerActivityManager = null!;

    private readonly List<TObject> additionalActivityObjects = [];

    /// <summary>The places that are offered now.</summary>
    private readonly HashSet<TObject> validatedList = [];

    private TObject? currentActivityObject;
    private bool activatedStatus = true;

    public virtual void PostResolved() => playerActivityManager.AddListener<PlayerActivityActivate>(OnActivate, EventContextType.Scene);

    public void AddObject(TObject activityObject)
    {
        additionalActivityObjects.Add(activityObject);
        // The handler runs before the first Validate, because a subclass may prepare here what its
        // ObjectIsValidated reads. TreadmillProcessor adds the dictionary entry that it then looks
        // up; in the other order the lookup would throw.
        AddObjectHandler(activityObject);
        if (activatedStatus) Validate(activityObject);
    }

    public void SetActiveProcessor(bool value)
    {
        if (value == activatedStatus) return;
        activatedStatus = value;
        for (var i = additionalActivityObjects.Count - 1; i >= 0; i--)
            if (value) Validate(additionalActivityObjects[i]);
            else Withdraw(additionalActivityObjects[i]);
    }

    protected override void OnFrame()
    {
        if (currentActivityObject is { } current)
        {
            ActivateProcessing(current, out var finish);
            if (finish)
            {
                currentActivityObject = null;
                Events.RaiseEvent<ActivityDeactivatedEvent>(default);
            }
        }
        if (!activatedStatus) return;
        for (var i = additionalActivityObjects.Count - 1; i >= 0; i--) Validate(additionalActivityObjects[i]);
    }

    /// <summary>Called in every frame after the player has begun there, until the activity finishes.</summary>
    protected virtual void ActivateProcessing(TObject activityObject, out bool finish) => finish = false;

    protected virtual void AddObjectHandler(TObject activityObject) { }
    protected virtual void FailedActivationAttempt(TObject activityObject) { }

    /// <summary>Whether the place can be offered now.</summary>
    protected abstract bool ObjectIsValidated(TObject activityObject);

    protected abstract bool ObjectCanBeActivated(TObject activityObject);
    protected abstract void ObjectHasBeenActivated(TObject activityObject);

    private void Validate(TObject activityObject)
    {
        // The set lets only changes through. Add is true just the first time, so a place that
        // stays valid is not registered again, which PlayerActivityManager would answer with an
        // exception. A treadmill that closes for 15 seconds is withdrawn once, and registered once
        // more when its time is up.
        if (!ObjectIsValidated(activityObject)) Withdraw(activityObject);
        else if (validatedList.Add(activityObject)) playerActivityManager.AddObject(activityObject);
    }

    private void Withdraw(TObject activityObject)
    {
        if (validatedList.Remove(activityObject)) playerActivityManager.RemoveObject(activityObject);
    }

    private void OnActivate(PlayerActivityData data)
    {
        // The event tells of places of other kinds and of other processors too, so those are
        // passed over here.
        if (data.ActivityObject is not TObject activityObject || !additionalActivityObjects.Contains(activityObject)) return;
        if (!ObjectCanBeActivated(activityObject))
        {
            FailedActivationAttempt(activityObject);
            return;
        }
        ObjectHasBeenActivated(activityObject);
        currentActivityObject = activityObject;
        Events.RaiseEvent<ActivityActivatedEvent>(default);
    }
}
