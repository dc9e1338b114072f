namespace Ostrel.Zelkor.Content;

/// <summary>Switches on the lamps of a car in the traffic when it is dark and somebody drives it.</summary>
internal sealed class HeadLights : Behaviour
{
    /// <summary>Seconds between two checks of the hour. The cars check it at different moments, so that their lamps do not all go on at once.</summary>
    private const float Interval = 1.5f;

    /// <summary>The light on the road before and behind the car.</summary>
    private SceneObject[] pools = [];

    private MeshView? shown;
    private SkyView? sky;
    private Vector3 last;
    private float wait;

    public static void AddTo(SceneObject o) => o.Add(new HeadLights
    {
        pools = [Pool(o, 7.6f, new() { Width = 5.5f, Length = 12, Colour = 0xE9DCB4 }), Pool(o, -3.6f, new() { Width = 3.4f, Length = 4, Colour = 0xB0281C })],
    });

    private static SceneObject Pool(SceneObject o, float ahead, GlowView light)
    {
        var pool = o.Add("Light on the road").At(0, 0.02f, ahead);
        pool.IsActive = false;
        pool.Add(light);
        return pool;
    }

    protected override void OnEnable() => (wait, last) = (World.Random.Range(0.05f, Interval), default);

    protected override void OnDisable()
    {
        if (shown.IsAlive) shown!.Light((Lamps)shown["Lamps"] & ~Lamps.Head);
        shown = null;
        Shine(false);
    }

    protected override void OnFrame()
    {
        wait -= Time.Delta;
        if (wait > 0) return;
        wait = Interval;
        if (!sky.IsAlive) sky = World.Scenes.Find<SkyView>();
        var hasMoved = last != default && Vector3.DistanceSquared(last, Transform.Position) > 0.01f;
        last = Transform.Position;
        var isDark = sky?.Hour is < 6.8f or > 18.6f;
        if (isDark && shown is null && hasMoved) shown = Object.Find<MeshView>();
        else if (isDark || shown is null) return;
        if (shown is not { } view) return;
        view.Light(isDark ? (Lamps)view["Lamps"] | Lamps.Head : (Lamps)view["Lamps"] & ~Lamps.Head);
        Shine(isDark);
        if (!isDark) shown = null;
    }

    private void Shine(bool isOn)
    {
        foreach (var pool in pools) pool.IsActive = isOn;
    }
}
