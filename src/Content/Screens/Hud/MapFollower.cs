namespace Ostrel.Zelkor.Content;

/// <summary>Keeps the small map where the player is and turns it as he looks.</summary>
internal sealed class MapFollower : Behaviour, IBean
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private MiniMap map = null!;

    protected override void OnStart()
    {
        map = Need<MiniMap>();
        map.City = TownGrowth.Map;
    }

    protected override void OnLateFrame()
    {
        map.Player = Compass.OnPlan(playerManager.GetPlayerPosition());
        var ahead = cameraManager.GetGameCameraForward();
        map.Heading = MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees;
    }
}
