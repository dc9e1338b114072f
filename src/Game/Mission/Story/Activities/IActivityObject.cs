namespace Ostrel.Zelkor.Mission;

/// <summary>A place in the city where the player can begin something.</summary>
public interface IActivityObject
{
    /// <summary>Where the sign of the place stands.</summary>
    Vector3 ActivityPosition { get; }

    /// <summary>The area in which the activity is offered.</summary>
    ITopology ActivateArea { get; }
    Template VisualPrefab { get; }

    /// <summary>Whether the activity begins without a question.</summary>
    bool DontShowStartOffer { get; }
    ActivityOffer OfferDescription { get; }
}

/// <summary>A place where the player begins a small game with controls of its own.</summary>
public interface IAdditionalActivityObject : IActivityObject
{
    Vector3 Position { get; }
    IAdditionalActivityParameters DefaultParameters { get; }
}

/// <summary>The settings of one run of an activity.</summary>
public interface IAdditionalActivityParameters
{
    IRewardContainer RewardContainer { get; }
}

public abstract class ActivityObject : Component, IActivityObject
{
    internal Transform activityPosition = null!;
    internal Template visualPrefab = null!;
    internal ActivityOffer offerDescription = null!;

    /// <summary>In metres.</summary>
    internal float activateRadius = 2;

    private Sphere? activateArea;

    public Vector3 ActivityPosition => activityPosition.Position;
    public ITopology ActivateArea => activateArea ??= new(Transform.Position, activateRadius);
    public Template VisualPrefab => visualPrefab;
    public bool DontShowStartOffer => false;
    public ActivityOffer OfferDescription => offerDescription;

    protected override void OnCheck() =>
        Require(activityPosition is not null && visualPrefab is not null && offerDescription is not null && activateRadius > 0);
}
