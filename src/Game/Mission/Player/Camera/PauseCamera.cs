namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the player beside the menu, in the paused city.</summary>
[PostResolveDependency(typeof(ICanvasManager), typeof(IUICameraManager))]
public sealed class PauseCamera : Behaviour, IBean, IPostResolved
{
    /// <summary>Directions from which to look at the player, in degrees from straight ahead of him. The best comes first.</summary>
    private static readonly float[] sides = [-28, 28, -50, 50, -70, 70, -115, 115, 150, 180];

    internal float distance = 3.6f, closest = 1.4f;

    /// <summary>Metres above the followed thing.</summary>
    internal float
        height = 1.25f, // where the camera is
        middle = 0.95f, // where it looks from afar
        chest = 1.3f; // where it looks from close by

    /// <summary>Where the player appears on the screen, as a share of its width from the left.</summary>
    internal float placeOnScreen = 0.6f;
    internal LayerMask walls;

    /// <summary>The layers of people, things in the street and other vehicles, which must not stand before the lens.</summary>
    internal LayerMask others;

    /// <summary>The layers of people. Those who stand near the player or the lens are hidden.</summary>
    internal LayerMask people;

    private const float RoomForHim = 1.6f;

    /// <summary>Directions in which the picture should show the city and nothing in front of it, in degrees from the player.</summary>
    private static readonly float[] sights = [-48, -34, -20, 14];

    private const float FreeSight = 5;

    /// <summary>Metres.</summary>
    private const float
        Eyes = 1.75f, // from the player's feet to his eyes
        AboveWater = 0.3f; // from the water up to a lens that looks at a swimmer

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private readonly Collider[] around = new Collider[16];
    private readonly List<ObjectView> hidden = [];

    public void PostResolved()
    {
        canvasManager.AddListener<PauseActivateEvent>(Look, EventContextType.Scene);
        canvasManager.AddListener<PauseDeactivateEvent>(ShowEverybody, EventContextType.Scene);
    }

    private void Look(PauseEventParametrs parametrs)
    {
        if (cameraManager.GetFollowTarget() is not { } target) return;
        var player = target.Position + new Vector3(0, middle, 0);
        var ahead = Maths.Normalise(target.Forward with { Y = 0 });
        // The camera is so far away that all of a vehicle can be seen.
        var far = distance + cameraManager.GetCurrentMode().GetTargetBounds().Z * 0.6f;
        var filter = new QueryFilter(walls | others, except: target.Object.Get<Body>());
        var (best, room, worth) = (Vector3.Zero, 0f, -1f);
        foreach (var side in sides)
        {
            var way = Vector3.Transform(ahead, Maths.AngleAxis(side, Vector3.UnitY)) * far + new Vector3(0, height - middle, 0);
            var free = Physics.Sweep(Form.Sphere(player, 0.25f), Maths.Normalise(way), way.Length(), out var wall, filter) ? wall.Distance / way.Length() : 1;
            // A face from close by is better than a back from afar, and both are better than a picture full of bonnet.
            var value = free * (1 - MathF.Abs(side) / 360) * (0.4f + 0.6f * GetSight(player + way * free, -way, filter));
            if (value <= worth + 0.01f) continue;
            (best, room, worth) = (Maths.Normalise(way), free, value);
        }
        var near = MathF.Max(closest, room * far);
        var up = new Vector3(0, (chest - middle) * Maths.Clamp01((distance - near) / (distance - closest)), 0);
        // If the lens were below the water, the surface would hide the swimmer's head.
        if (waterManager.IsInWater(player, out var surface) && target.Position.Y + Eyes > surface)
            up.Y += MathF.Max(0, surface + AboveWater - (player + best * near + up).Y);
        Stand(player + best * near + up, player + up);
        ShowEverybody(parametrs);
        HidePassersBy(player + best * near, player, target.Object.Root);
    }

    private void HidePassersBy(Vector3 eye, Vector3 player, SceneObject own)
    {
        var count = Physics.Overlap(Form.Capsule(eye, player, RoomForHim), around, people);
        foreach (var collider in around.AsSpan(0, count))
            if (collider.Object.Root != own) collider.Object.Root.FindAll(hidden);
        foreach (var view in hidden) view.Opacity = 0;
        Array.Clear(around);
    }

    private void ShowEverybody(PauseEventParametrs _)
    {
        foreach (var view in hidden)
            if (view.IsAlive) view.Opacity = 1;
        hidden.Clear();
    }

    /// <summary>The free share of the picture beside the player, from 0 to 1.</summary>
    private static float GetSight(Vector3 eye, Vector3 towards, QueryFilter filter)
    {
        var sum = 0f;
        foreach (var angle in sights)
            sum += Physics.Ray(eye, Vector3.Transform(Maths.Normalise(towards with { Y = 0 }), Maths.AngleAxis(angle, Vector3.UnitY)),
                FreeSight, out var hit, filter)
                ? hit.Distance / FreeSight : 1;
        return sum / sights.Length;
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
