namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the menu look at the player, who stands beside it in the halted city.</summary>
[PostResolveDependency(typeof(ICanvasManager), typeof(IUICameraManager))]
public sealed class PauseCamera : Behaviour, IBean, IPostResolved
{
    /// <summary>Degrees from straight ahead of the player, the best place first.</summary>
    private static readonly float[] sides = [-28, 28, -70, 70, -115, 115, 180];

    internal float distance = 3.6f, closest = 1.4f;

    /// <summary>Above the followed thing: where the camera stands, where it looks, and where it looks from close by.</summary>
    internal float height = 1.25f, middle = 0.95f, chest = 1.3f;

    /// <summary>Where the player appears, from the left of the screen.</summary>
    internal float placeOnScreen = 0.72f;
    internal LayerMask walls;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public void PostResolved() => canvasManager.AddListener<PauseActivateEvent>(Look, EventContextType.Scene);

    private void Look(PauseEventParametrs parametrs)
    {
        if (cameraManager.GetFollowTarget() is not { } target) return;
        var player = target.Position + new Vector3(0, middle, 0);
        var ahead = Maths.Normalise(target.Forward with { Y = 0 });
        var (best, room, worth) = (Vector3.Zero, 0f, -1f);
        foreach (var side in sides)
        {
            var way = Vector3.Transform(ahead, Maths.AngleAxis(side, Vector3.UnitY)) * distance + new Vector3(0, height - middle, 0);
            var free = Physics.Sweep(Form.Sphere(player, 0.25f), Maths.Normalise(way), way.Length(), out var wall, walls) ? wall.Distance / way.Length() : 1;
            // A face from close by is better than a back from afar.
            var value = free * (1 - MathF.Abs(side) / 360);
            if (value <= worth + 0.01f) continue;
            (best, room, worth) = (Maths.Normalise(way), free, value);
        }
        var near = MathF.Max(closest, room * distance);
        var up = new Vector3(0, (chest - middle) * (distance - near) / (distance - closest), 0);
        Stand(player + best * near + up, player + up);
    }

    private void Stand(Vector3 place, Vector3 player)
    {
        var straight = Maths.ToEuler(Maths.LookRotation(player - place));
        uiCameraManager.SetCameraPosition(place);
        uiCameraManager.SetCameraRotation(straight);
        var aside = uiCameraManager.ViewportToWorldPoint(new(placeOnScreen, 0.5f, 1)) - place;
        var turn = Maths.SignedAngle((player - place) with { Y = 0 }, aside with { Y = 0 }, Vector3.UnitY);
        uiCameraManager.SetCameraRotation(straight with { Y = straight.Y - turn });
    }
}
