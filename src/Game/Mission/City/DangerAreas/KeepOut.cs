namespace Ostrel.Zelkor.Mission;

/// <summary>Warns the player before he enters ground where it is a crime to be.</summary>
public sealed class KeepOut : Behaviour, IBean
{
    /// <summary>Seconds before he would be there, at the pace at which he comes, and seconds before he is warned again.</summary>
    private const float Ahead = 4, Rest = 30;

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
        // Inside he has been told, or knows.
        var isInside = dangerAreaManager.IsGuarded(place);
        if (!isInside && !dangerAreaManager.IsGuarded(place + playerManager.GetPlayerVelocity() * Ahead)) return;
        lastTime = Time.Now;
        if (!isInside) commonGameUIController.CreateInGameLocalisationMessage(MessageKey, MessageType.Undefined, null, 0);
    }
}
