namespace Ostrel.Zelkor.Mission;

/// <summary>Whoever is about to enter ground where it is a crime to be hears of it before he is there.</summary>
public sealed class KeepOut : Behaviour, IBean
{
    /// <summary>So many seconds ahead, at the pace at which he comes, and not again for so long.</summary>
    private const float Ahead = 4, Rest = 30;

    private const string MessageKey = "Guarded/Ahead";

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private DangerAreaHelper? grounds;
    private float lastTime = float.NegativeInfinity;

    protected override void OnFrame()
    {
        if (Time.Now - lastTime < Rest) return;
        grounds ??= World.Scenes.Find<DangerAreaHelper>();
        if (grounds is null) return;
        var place = playerManager.GetPlayerPosition();
        foreach (var ground in grounds.Areas)
        {
            if (!ground.IsCrime) continue;
            // Inside he has been told, or knows.
            if (ground.IsPointInBox(place)) lastTime = Time.Now;
            else if (ground.IsPointInBox(place + playerManager.GetPlayerVelocity() * Ahead))
            {
                lastTime = Time.Now;
                commonGameUIController.CreateInGameLocalisationMessage(MessageKey, MessageType.Undefined, null, 0);
            }
        }
    }
}
