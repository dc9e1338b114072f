namespace Ostrel.Zelkor.Global;

/// <summary>
/// Runs before any manager exists. The game does not start until the player has accepted once. His answer is stored apart from the saves.
/// </summary>
public sealed class PrivacyPolicyManager : Behaviour
{
    private const int Accepted = 1;

    public string mainSceneName = "Menu";
    public string policyLink = "";

    /// <summary>Hidden unless the player has to answer.</summary>
    internal Element consentScreen = null!;

    /// <summary>The policy itself, for players whose system shows no pages.</summary>
    internal Element? policyText;

    private KeyValueStore Store => World.Part<KeyValueStore>();

    public void AcceptButtonClicked()
    {
        Store.Set(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, Accepted);
        Store.FlushLater();
        LoadMainScene();
    }

    public void CloseButtonClicked() => World.Part<App>().Quit();

    public void ShowPrivatePolicyClicked()
    {
        if (policyLink == "" || !World.Part<App>().Show(policyLink)) policyText?.Show();
    }

    public void LoadMainScene() => World.Scenes.Load(mainSceneName);

    protected override void OnCheck() => Require(consentScreen is not null);

    protected override void OnCreate()
    {
        var isAccepted = Store.GetInt(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey) == Accepted;
        consentScreen.Show(!isAccepted);
        if (isAccepted) LoadMainScene();
    }
}
