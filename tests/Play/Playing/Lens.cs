namespace Ostrel.Zelkor.Play;

/// <summary>Watches in every step whether the picture shows him, or what he sits in, and whether it is calm.</summary>
internal sealed class Lens
{
    /// <summary>Seconds for which he may be missing: the lens passes a post, or a corner of a house.</summary>
    private const float Missing = 1;

    /// <summary>Degrees in a step from which on a turn is seen, and how often in a second it may go the other way.</summary>
    private const float Seen = 0.4f, ToAndFro = 5;

    private static readonly QueryFilter walls = new(GameLayers.City) { PastCloth = true, PastFences = true };

    private readonly ICameraManager camera;
    private readonly IPlayerManager player;
    private float yaw, turn, trembles, hidden, outside;

    public Lens(Game game)
    {
        (camera, player) = (game.Ask<ICameraManager>(), game.Ask<IPlayerManager>());
        game.Passed += Look;
    }

    /// <summary>What was wrong first since this was set to null.</summary>
    public string? Fault { get; set; }

    private void Look()
    {
        if (!camera.IsCurrentModeForPlayer() || camera.GetFollowTarget() is not { IsAlive: true } target) return;
        var now = Maths.ToEuler(camera.GetGameCameraRotation()).Y;
        var step = Maths.DeltaAngle(yaw, now);
        yaw = now;
        trembles *= 1 - Clock.Step;
        if (MathF.Abs(step) > Seen)
        {
            if (step * turn < 0) trembles++;
            turn = step;
        }
        var (isShown, isFree) = (false, false);
        var (mode, isSeated) = (camera.GetCurrentMode(), player.IsPlayerCarDrive());
        var (centre, size) = isSeated && mode.GetTargetBounds() != default ? (mode.GetTargetCenter(), mode.GetTargetBounds() * 0.4f)
            : (new(0, 1.1f, 0), isSeated ? Vector3.One : new(0.1f, 0.5f, 0.1f));
        for (var corner = 0; corner < 8 && !(isShown && isFree); corner++)
        {
            var point = target.ToWorld(centre + size * new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1));
            isShown |= camera.IsInCameraFrustrum(point);
            isFree |= !Physics.Line(camera.GetGameCameraPosition(), point, out _, walls);
        }
        (outside, hidden) = (isShown ? 0 : outside + Clock.Step, isFree ? 0 : hidden + Clock.Step);
        if (trembles > ToAndFro) Report("the view trembles");
        if (outside > Missing) Report("he is not in the picture");
        if (hidden > Missing) Report("a wall hides him");

        void Report(string what) => Fault ??= $"{what} at {player.GetPlayerPosition():0.0}, seen from {camera.GetGameCameraPosition():0.0}";
    }
}
