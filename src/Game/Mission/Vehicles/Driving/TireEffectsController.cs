namespace Ostrel.Zelkor.Mission;

/// <summary>What a tyre throws up on some kind of ground, and the colour of its marks there.</summary>
/// <param name="RollsFrom">The speed from which on even a wheel that does not slide throws something up; infinite for clean ground.</param>
public sealed record TireGround(string EffectType, uint MarkColour, float RollsFrom = float.PositiveInfinity);

/// <summary>Shows what the tyres of a single car throw up, and the marks that they leave.</summary>
public sealed class TireEffectsController : Behaviour
{
    private const float SlipThreshold = 0.1f, RollingSpeed = 3;

    /// <summary>What a tyre throws up from water.</summary>
    private const float
        DeepestSpray = 0.9f, // deeper water closes over the wheel, and there is none
        SprayRises = 0.25f; // how fast it rises, as a share of the car's speed

    /// <summary>Seconds between two puffs. They are the same at every frame rate, so that smoke is always equally thick.</summary>
    private const float TimeBetweenPuffs = 1 / 36f;

    internal string effectType = VisualEffectType.VehicleTireSmoke;

    internal Material tireMarkMaterial = Material.Clear;

    /// <summary>Tells the ground under a wheel. Without it, the ground is road everywhere.</summary>
    internal Func<Wheel, TireGround?>? groundUnder;

    /// <summary>All kinds of ground that <see cref="groundUnder"/> can return.</summary>
    internal TireGround[] grounds = [];

    /// <summary>What tyres throw up where the ground is flooded.</summary>
    internal TireGround? water;

    private readonly TireParentedVFXParameters tireSmokeVFXParameters = new();
    private readonly Dictionary<string, TireParentedVFXParameters> dust = [];
    private readonly List<TireMark> tireMarks = new(10);
    private readonly List<TireMarkCreator> tireMarkCreators = new(10);
    private readonly Stack<TireMark> spareMarks = new();
    private IVFXManager vfxManager = null!;
    private IWaterManager? waterManager;
    private CarVehicleParent? vehicleParent;
    private Body? body;
    private float untilPuff;

    /// <summary>The car whose wheels are watched.</summary>
    public ICarPresenter? Target { get; private set; }

    public void Init(IVFXManager manager, IWaterManager? waters = null)
    {
        (vfxManager, waterManager) = (manager, waters);
        tireSmokeVFXParameters.Set(effectType, Transform);
        vfxManager.PlayEffect(tireSmokeVFXParameters);
        foreach (var ground in water is null ? grounds : [.. grounds, water])
        {
            if (dust.ContainsKey(ground.EffectType)) continue;
            var parameters = dust[ground.EffectType] = new();
            parameters.Set(ground.EffectType, Transform);
            vfxManager.PlayEffect(parameters);
        }
    }

    /// <summary>Watches another car, or none. Marks that are there stay and fade.</summary>
    public void SetCarPresenter(ICarPresenter? presenter, bool makeMarks)
    {
        foreach (var creator in tireMarkCreators) creator.HandOver();
        tireMarkCreators.Clear();
        Target = presenter;
        vehicleParent = presenter?.GetCarVehicle();
        body = (presenter as IRigidBody)?.GetRigidBody();
        if (vehicleParent is null || !makeMarks) return;
        foreach (var wheel in vehicleParent.WheelsForUpdate) tireMarkCreators.Add(new(wheel, this));
    }

    public void UpdateProcess()
    {
        foreach (var creator in tireMarkCreators) creator.Update(Time.Delta);
        for (var i = tireMarks.Count - 1; i >= 0; i--)
        {
            var mark = tireMarks[i];
            if (mark.IsHidden)
            {
                mark.Show(false);
                spareMarks.Push(mark);
                tireMarks.RemoveAt(i);
            }
            else mark.Fade(Time.Delta);
        }
        untilPuff -= Time.Delta;
        if (vehicleParent is null || body is null || untilPuff > 0) return;
        untilPuff = MathF.Max(0, untilPuff + TimeBetweenPuffs);
        foreach (var wheel in vehicleParent.WheelsForUpdate) Smoke(wheel);
    }

    internal uint MarkColourUnder(Wheel wheel) => groundUnder?.Invoke(wheel)?.MarkColour ?? 0x141417;

    internal TireMark TakeMark()
    {
        var mark = spareMarks.Count > 0 ? spareMarks.Pop() : new TireMark(Object.Scene, tireMarkMaterial);
        tireMarks.Add(mark);
        return mark;
    }

    private void Smoke(Wheel wheel)
    {
        if (!wheel.grounded) return;
        var (place, velocity) = (wheel.contactPoint, body!.Velocity);
        var slides = MathF.Abs(VehicleParent.MaxAbs(wheel.sidewaysSlip, wheel.forwardSlip)) > SlipThreshold;
        if (!slides && vehicleParent!.VelocityMagnitude < RollingSpeed) return;
        TireGround? ground;
        if (water is not null && waterManager is not null && waterManager.IsInWater(place, out var surface))
        {
            if (surface - place.Y > DeepestSpray) return;
            (ground, place.Y) = (water, surface);
            velocity = velocity * 0.5f + Vector3.UnitY * (vehicleParent!.VelocityMagnitude * SprayRises);
        }
        else ground = slides || grounds.Length > 0 ? groundUnder?.Invoke(wheel) : null;
        if (!slides && !(vehicleParent!.VelocityMagnitude > ground?.RollsFrom)) return;
        var parameters = ground is not null && dust.TryGetValue(ground.EffectType, out var own) ? own : tireSmokeVFXParameters;
        parameters.Set(velocity, place);
        vfxManager.EmitEffect(parameters);
    }
}
