using static Ostrel.Zelkor.Content.Recipes;

namespace Ostrel.Zelkor.Content;

/// <summary>The hit of a bullet on a thing: splinters, sound and hole depend on the material.</summary>
internal sealed class Strike : BaseVFXRendererController
{
    private const float Near = 0.3f;
    private const uint Dust = 0xCDB996, DarkDust = 0xA08C70, Soil = 0x553A26, Grass = 0x7FA63A, Sand = 0xF0D9A4, Splinters = 0xC89A60, Foam = 0xDDF4F6;

    private static readonly LayerMask things = GameLayers.City | GameLayers.Props | GameLayers.Vehicles;

    /// <summary>The sounds of hits, in the order of <see cref="Matter"/>.</summary>
    private static readonly SoundClip[][] sounds =
    [
        Takes("impact.concrete", "impact.concrete", "impact.concrete", "ricochet"), Takes("step.grass.land"), Takes("impact.wood"),
        Takes("impact.metal", "impact.metal", "ricochet"), Takes("step.sand.land"), Takes("impact.water"),
    ];

    private readonly RandomSource chance = new(9);
    private readonly ParticleView[] particles = new ParticleView[sounds.Length];
    private ParticleView holes = null!;
    private IWaterManager? water;

    /// <summary>All sounds. They are made beforehand, because a hit must be heard at once.</summary>
    public static IEnumerable<SoundClip> Sounds => sounds.SelectMany(takes => takes);

    public static readonly Template Template = new("Effect strike", o =>
    {
        o.Layer = GameLayers.Effects;
        var strike = o.Add(new Strike { holes = o.Add("Holes").Add(Holes()) });
        strike.Add(Matter.Stone, Puffs(5, 0.34f, 2.6f, 0.6f, Dust, DarkDust), Rubble(Bits.Chip, 6, 0.06f, 4, DarkDust, Dust, 50, 0.9f), Sparks(2, 5));
        strike.Add(Matter.Earth, Rubble(Bits.Chip, 8, 0.09f, 3.6f, Soil, Soil, 35, 0.9f),
            Rubble(Bits.Paper, 5, 0.07f, 3, Grass, Grass, 45, 0.9f), Puffs(3, 0.28f, 1.6f, 0.4f, Soil, DarkDust, 30));
        strike.Add(Matter.Sand, Puffs(7, 0.34f, 3.2f, 0.6f, Sand, Dust, 24, -3), Rubble(Bits.Drop, 10, 0.04f, 4, Sand, Sand, 30, 0.7f));
        strike.Add(Matter.Wood, Rubble(Bits.Chip, 9, 0.09f, 4, Splinters, Splinters, 50, 1), Puffs(3, 0.22f, 1.5f, 0.35f, Splinters, Dust));
        strike.Add(Matter.Metal, Sparks(12, 9, 55), Flash(0.3f, 0xFFE0A0), Puffs(2, 0.2f, 1, 0.35f, 0x9A9498, 0xBDB8B8));
        strike.Add(Matter.Water, Rubble(Bits.Drop, 14, 0.09f, 5.5f, Foam, Foam, 14, 0.8f), Puffs(4, 0.36f, 2.6f, 0.5f, Foam, Foam, 12, -4));
    });

    public override void Play(VFXParameters parameters)
    {
        var (place, back) = (Transform.Position, Transform.Forward);
        var (matter, normal) = (Matter.Stone, back);
        water ??= SceneContext.Instance.GetBean<IWaterManager>();
        if (water.IsInWater(place))
        {
            // Water shows the hit where the bullet enters it.
            (matter, normal) = (Matter.Water, Vector3.UnitY);
            Transform.Position = place - back * water.GetWaterPointDistanceToSurface(place, back);
        }
        else
        {
            // Things in the street report the opposite direction, so the surface is looked for in both.
            var isFound = Physics.Ray(place + back * Near, -back, 2 * Near, out var hit, things);
            if (!isFound && Physics.Ray(place - back * Near, back, 2 * Near, out hit, things)) (isFound, back) = (true, -back);
            if (isFound) (matter, normal) = (Matters.Of(hit.Collider, place), hit.Normal);
        }

        // Only stone gets a bullet hole. The colliders of cars and trees are larger than they look, so a hole would hang in the air.
        if (matter is Matter.Stone)
        {
            holes.Transform.Place(place + normal * 0.01f, Maths.LookRotation(normal));
            holes.Emit(1);
        }
        // Splinters fly mostly away from the surface, and a little towards the shooter.
        Transform.Rotation = Maths.LookRotation(normal * 2 + back);
        particles[(int)matter].Play();
        World.Part<Engine.Sounds>().Play(chance.Pick(sounds[(int)matter]), Transform.Position, SoundSources.OfHits);
    }

    private static SoundClip[] Takes(params ReadOnlySpan<string> keys) => [.. keys.ToArray().SelectMany(Audio.Takes)];

    private void Add(Matter matter, ParticleView main, params ReadOnlySpan<ParticleView> others)
    {
        particles[(int)matter] = Object.Add(matter.ToString()).Add(main);
        foreach (var other in others) main.Object.Add("More").Add(other);
    }

    private static ParticleView Holes() => new()
    {
        PlaysAtOnce = false, Most = 150, Lifetime = new(12, 14), Speed = default, Size = new(0.07f, 0.1f), IsAhead = true, Mesh = Bits.Hole,
        Growth = new(new CurveKey(0, 1), new CurveKey(0.96f, 1), new CurveKey(1, 0)),
    };
}
