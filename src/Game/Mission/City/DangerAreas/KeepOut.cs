namespace Ostrel.Zelkor.Mission;

/// <summary>Warns the player before he enters ground where it is a crime to be.</summary>
public sealed class KeepOut : Behaviour, IBean
{
    /// <summary>Seconds.</summary>
    private const float
        Ahead = 4, // from the warning until the player would be there at his present speed
        Rest = 30; // until he is warned again

    private const string MessageKey = "Guarded/Ahead";

    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private float lastTime = float.NegativeInfinity;

    protected override void OnFrame()
    {
        if (policeManager.LooksAway || Time.Now - lastTime < Rest) return;
        var place = playerManager.GetPlayerPosition();
        // Inside it is too late for a warning.
        var isInside = dangerAreaManager.IsGuarded(place);
        if (!isInside && !dangerAreaManager.IsGuarded(place + playerManager.GetPlayerVelocity() * Ahead)) return;
        lastTime = Time.Now;
        if (!isInside) commonGameUIController.CreateInGameLocalisationMessage(MessageKey, MessageType.Undefined, null, 0);
    }
}
