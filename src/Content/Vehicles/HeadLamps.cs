namespace Ostrel.Zelkor.Content;

/// <summary>Switches on a vehicle's head lamps at night. Those of the player's vehicle also light the road.</summary>
internal sealed class HeadLamps : Behaviour
{
    private const float Dawn = 6.4f, Dusk = 17.8f, EverySoOften = 0.7f;

    private SkyView? sky;
    private float next;

    public required MeshView View { get; init; }

    /// <summary>The light in front of the car. At first it is switched off.</summary>
    public required SceneObject Beam { get; init; }

    protected override void OnEnable() => next = 0;
    protected override void OnDisable() => Switch(false, false);

    protected override void OnFrame()
    {
        if (Time.Now < next) return;
        next = Time.Now + EverySoOften;
        if (!sky.IsAlive) sky = World.Scenes.Find<SkyView>();
        var isDark = sky is { Hour: < Dawn or > Dusk };
        var shown = isDark ? Object.Parent?.Get<VehiclePresenter>() : null;
        Switch(shown is SimpleCarPresenter or ComplexCarPresenter or ComplexTankPresenter, shown is ComplexCarPresenter or ComplexTankPresenter);
    }

    private void Switch(bool isOn, bool shines)
    {
        View.Light(isOn ? (Lamps)View["Lamps"] | Lamps.Head : (Lamps)View["Lamps"] & ~Lamps.Head);
        Beam.IsActive = shines;
    }
}
