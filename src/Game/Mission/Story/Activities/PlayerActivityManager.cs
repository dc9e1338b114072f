/*
 * Shows an offer while the player stands, not driving, in the area of a registered activity, and
 * raises PlayerActivityActivate when he accepts it. Each container ties an activity to its area
 * id, its pooled model and its current offer id, and the events of the tracker and the panel are
 * matched to containers by these ids. The field here remembers where he is, so that the offer can
 * come back when he leaves his car.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the activities of the place where the player stands. A driver gets no offers, because he would have to get out first.</summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerInAreaTracker), typeof(IActivityOfferPanel))]
public sealed class PlayerActivityManager : Announcer<PlayerActivityActivate, PlayerActivityData>, IPlayerActivityManager, IPostResolved
{
    private const int EmptyOfferId = -1;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerInAreaTracker playerInAreaTracker = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<ActivityObjectContainer> containers = [];
    private ActivityObjectContainer? here;
    private bool isDriving;

    public void PostResolved()
    {
        playerInAreaTracker.AddListener<PlayerEnterInArea>(OnEnter, EventContextType.Scene);
        playerInAreaTracker.AddListener<PlayerExitOutArea>(OnExit, EventContextType.Scene);
        activityOfferPanel.AddListener<AcceptOfferEvent>(OnAccept, EventContextType.Scene);
    }

    public void AddObject(IActivityObject activityObject)
    {
        if (Find(activityObject) is not null) throw new ArgumentException("This object is already contained.", activityObject.ToString());
        containers.Add(new(activityObject, playerInAreaTracker.AddInteraction(activityObject.ActivateArea),
            poolManager.GetFromPool(activityObject.VisualPrefab, activityObject.ActivityPosition, Quaternion.Identity)));
    }

    public void RemoveObject(IActivityObject activityObject)
    {
        if (Find(activityObject) is not { } container) return;
        HideOffer(container);
        // The tracker reports the exit from a removed area only at its next check, when OnExit no
        // longer finds the container. If here were not cleared now, OnFrame could offer a removed
        // place when he gets out of a car.
        if (here == container) here = null;
        playerInAreaTracker.RemoveInteraction(container.AreaId);
        poolManager.ReturnToPool(container.VisualModel);
        containers.Remove(container);
    }

    protected override void OnFrame()
    {
        if (playerManager.IsPlayerCarDrive() == isDriving) return;
        // This is kept up to date even when he is in no area, because OnEnter reads it later.
        isDriving = !isDriving;
        if (here is null) return;
        if (isDriving) HideOffer(here);
        else ShowOffer(here);
    }

    private void OnEnter(TrackData data)
    {
        if (containers.Find(container => container.AreaId == data.AreaId) is not { } entered) return;
        // Such a place begins on entry, without an offer. It is not stored in here, so OnFrame
        // does not offer it either.
        if (entered.ActivityObject.DontShowStartOffer)
        {
            Activate(entered);
            return;
        }
        here = entered;
        if (!isDriving) ShowOffer(entered);
    }

    private void OnExit(TrackData data)
    {
        if (containers.Find(container => container.AreaId == data.AreaId) is not { } left) return;
        HideOffer(left);
        if (here == left) here = null;
    }

    private void OnAccept(AcceptOfferData data)
    {
        if (containers.Find(container => container.OfferId == data.AcceptedOfferId) is { } accepted) Activate(accepted);
    }

    private void Activate(ActivityObjectContainer container) => Events.RaiseEvent<PlayerActivityActivate>(new(container.ActivityObject));

    /// <summary>
    /// Call it only while OfferId is empty. Otherwise the id of the offer on the panel is
    /// overwritten, and HideOffer can no longer remove it.
    /// </summary>
    private void ShowOffer(ActivityObjectContainer container) => container.OfferId = activityOfferPanel.Add(container.ActivityObject.OfferDescription);

    private void HideOffer(ActivityObjectContainer container)
    {
        // A second call does nothing: when he starts to drive, OnFrame hides the offer, and OnExit
        // later finds the id empty.
        if (container.OfferId != EmptyOfferId) activityOfferPanel.Remove(container.OfferId);
        container.OfferId = EmptyOfferId;
    }

    private ActivityObjectContainer? Find(IActivityObject activityObject) => containers.Find(container => container.ActivityObject == activityObject);

    private sealed class ActivityObjectContainer(IActivityObject activityObject, int areaId, SceneObject visualModel)
    {
        public IActivityObject ActivityObject => activityObject;
        public int AreaId => areaId;
        public SceneObject VisualModel => visualModel;
        public int OfferId { get; set; } = EmptyOfferId;
    }
}
