namespace Ostrel.Zelkor.Content;

/// <summary>
/// Moves the small map with the player and turns it with his view. When he is fast or high up, the map shows a larger area, most of it ahead of him.
/// The map's camera looks at the model from behind him, so it sees far ahead anyway.
/// </summary>
internal sealed class MapFollower : Behaviour, IBean
{
    private const float OnFoot = 105, MetresForSpeed = 5.5f, Widest = 320, Seconds = 1.2f;

    /// <summary>The height in metres from which the camera looks at the model, and by how much it rises for each metre that the map shows more.</summary>
    private const float CameraOnFoot = 185, CameraRise = 1.1f;

    private const float
        Ahead = 0.5f, // a fast player is this far below the middle of the map, as a share of the distance to its edge
        FullSpeed = 18; // the speed in metres a second at which he is there

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private MapCanvas map = null!;
    private float range = OnFoot, rate, lead, leadRate;

    protected override void OnStart() => map = Need<MapCanvas>();

    protected override void OnLateFrame()
    {
        var place = playerManager.GetPlayerPosition();
        var speed = (playerManager.GetPlayerVelocity() with { Y = 0 }).Length();
        var wanted = MathF.Min(Widest, OnFoot + MathF.Max(0, speed - 7) * MetresForSpeed + MathF.Max(0, place.Y - 20));
        range = Maths.SmoothDamp(range, wanted, ref rate, Seconds, Time.Delta);
        var ahead = cameraManager.GetGameCameraForward();
        lead = Maths.SmoothDamp(lead, Ahead * Maths.Clamp01((speed - 7) / (FullSpeed - 7)), ref leadRate, Seconds, Time.Delta);
        var turn = MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees;
        if (map.IsAslant) map.Show(place, CameraOnFoot + (range - OnFoot) * CameraRise, turn);
        else map.Show(place + Maths.Normalise(ahead with { Y = 0 }) * (lead * range), range, turn);
    }
}
