namespace Ostrel.Zelkor.Content;

/// <summary>Keeps the small map where the player is and turns it as he looks. The faster or the higher he is, the more it shows.</summary>
internal sealed class MapFollower : Behaviour, IBean
{
    private const float OnFoot = 105, MetresForSpeed = 5.5f, Widest = 320, Seconds = 1.2f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private MapCanvas map = null!;
    private float range = OnFoot, rate;

    protected override void OnStart()
    {
        map = Need<MapCanvas>();
        Need<MapSheet>().City = TownGrowth.Map;
    }

    protected override void OnLateFrame()
    {
        var place = playerManager.GetPlayerPosition();
        var speed = (playerManager.GetPlayerVelocity() with { Y = 0 }).Length();
        var wanted = MathF.Min(Widest, OnFoot + MathF.Max(0, speed - 7) * MetresForSpeed + MathF.Max(0, place.Y - 20));
        range = Maths.SmoothDamp(range, wanted, ref rate, Seconds, Time.Delta);
        var ahead = cameraManager.GetGameCameraForward();
        map.Show(place, range, MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees);
    }
}
