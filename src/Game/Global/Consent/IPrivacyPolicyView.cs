namespace Ostrel.Zelkor.Global;

/// <summary>The question for consent within the running game, asked until it was accepted once.</summary>
public interface IPrivacyPolicyView : IBean
{
    /// <summary>Calls back at once if the player has accepted before, otherwise when he does.</summary>
    void Open(Action? onAcceptCallback);
}
