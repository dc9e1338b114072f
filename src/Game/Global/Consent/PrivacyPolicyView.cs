/*
 * Asks the player to accept the privacy policy and lets a caller go on once he has. Open with a
 * callback first looks up the saved answer: if it is yes, the callback runs at once and nothing is
 * shown. Otherwise the callback waits in onAcceptAction until the accept button has saved the
 * answer and closed the view.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class PrivacyPolicyView : BaseView, IPrivacyPolicyView
{
    public string policyLink = "";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private bool policyAccepted;
    private Action? onAcceptAction;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public void Open(Action? onAcceptCallback)
    {
        policyAccepted = preferenceManager.LoadValue(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, false);
        if (policyAccepted)
        {
            onAcceptCallback?.Invoke();
            return;
        }
        onAcceptAction = onAcceptCallback;
        Open();
    }

    public void AcceptButtonClicked()
    {
        policyAccepted = true;
        preferenceManager.SaveValue(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, policyAccepted);
        preferenceManager.EmergencySave();
        Close();
        // Without a callback, accepting leads to the scene view. Open does not do this when the
        // answer was already saved.
        if (onAcceptAction is not null) onAcceptAction();
        else canvasManager.OpenSceneView();
    }

    public void CloseButtonClicked() => OstrelUtils.ApplicationQuit();
    public void ShowPrivatePolicyClicked() => World.Part<App>().Show(policyLink);
}
