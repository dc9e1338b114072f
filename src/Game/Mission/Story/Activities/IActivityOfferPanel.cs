namespace Ostrel.Zelkor.Mission;

/// <summary>Offers what can be begun here, one thing at a time.</summary>
public interface IActivityOfferPanel : IBean, IEventController<AcceptOfferEvent, AcceptOfferData>
{
    /// <summary>Returns the id under which the offer is accepted and removed.</summary>
    int Add(ActivityOffer offer);

    /// <summary>An unknown id is ignored.</summary>
    void Remove(int offerId);
}

/// <summary>What an offer says.</summary>
public sealed class ActivityOffer(Icon? icon = null, string descriptionKey = "", bool useLocalization = false)
{
    public Icon? Icon { get; set; } = icon;

    /// <summary>The key of a text if <see cref="UseLocalization"/> is set, and otherwise the text itself.</summary>
    public string DescriptionKey { get; set; } = descriptionKey;

    /// <summary>The text that takes the place of {0} in the description.</summary>
    public string SubjectKey { get; set; } = "";

    /// <summary>Why the player should accept; may be empty.</summary>
    public string ReasonKey { get; set; } = "";
    public bool UseLocalization { get; set; } = useLocalization;

    /// <summary>Whether the offer also holds away from here. Offers that hold only here are shown first.</summary>
    public bool HoldsAnywhere { get; set; }
}

/// <summary>The player said yes.</summary>
public class AcceptOfferEvent : BaseEvent;

public readonly record struct AcceptOfferData(int AcceptedOfferId);
