/*
 * Keeps a list of open offers in the order they were added and shows one of them on the panel. Add
 * and Remove change the list and call Refresh, which picks the offer to show and has Say write its
 * texts. A click on the button only raises an event with the id of the shown offer; the offer
 * stays until someone calls Remove.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows one offer until it is removed, and then the newest of the others.</summary>
[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class ActivityOfferPanel : Announcer<AcceptOfferEvent, AcceptOfferData>, IActivityOfferPanel, IPostResolved
{
    /// <summary>Hidden while there is nothing to offer.</summary>
    internal Element panel = null!;
    internal Button button = null!;
    internal Pictogram icon = null!;
    internal Text description = null!, reason = null!;

    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<ActivityOfferContainer> containers = [];
    private ActivityOfferContainer? currentContainer;

    public void PostResolved()
    {
        button.Clicked += AcceptOffer;
        panel.Show(false);
        // The texts are translated when they are written, so a change of language has to write
        // them again.
        localizationManager.AddListener<LanguageChangedEvent>(_ => Say(), EventContextType.Scene);
    }

    public int Add(ActivityOffer offer)
    {
        var id = runtimeGeneratorId.GetUniqueID();
        containers.Add(new(id, offer));
        Refresh();
        return id;
    }

    public void Remove(int offerId)
    {
        containers.RemoveAll(container => container.Id == offerId);
        // Without this, Refresh would keep showing a removed offer that holds only here.
        if (currentContainer?.Id == offerId) currentContainer = null;
        Refresh();
    }

    protected override void OnCheck() => Require(panel is not null && button is not null && icon is not null && description is not null && reason is not null);

    private void AcceptOffer()
    {
        if (currentContainer is { } container) Events.RaiseEvent<AcceptOfferEvent>(new(container.Id));
    }

    private void Refresh()
    {
        // An offer that holds only here is not displaced. If A holds anywhere and B and C only
        // here, adding them in turn shows A, then B, and C waits. Removing B shows C, and removing
        // C brings back A.
        if (currentContainer is { Offer.HoldsAnywhere: false }) return;
        panel.Show(containers.Count > 0);
        currentContainer = containers.FindLast(static one => !one.Offer.HoldsAnywhere) ?? containers.LastOrDefault();
        Say();
    }

    private void Say()
    {
        if (currentContainer?.Offer is not { } offer) return;
        icon.Element.Show(offer.Icon is not null);
        if (offer.Icon is { } sign) icon.Icon = sign;
        // A description without {0} leaves the subject out.
        description.Value = string.Format(null, Read(offer.DescriptionKey), Read(offer.SubjectKey));
        reason.Value = Read(offer.ReasonKey);
        reason.Element.Show(offer.ReasonKey.Length > 0);

        string Read(string key) => offer.UseLocalization && key.Length > 0 ? localizationManager.Translate(key) : key;
    }

    private sealed record ActivityOfferContainer(int Id, ActivityOffer Offer);
}
