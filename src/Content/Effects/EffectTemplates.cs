namespace Ostrel.Zelkor.Content;

/// <summary>Builds the objects of effects out of emitters.</summary>
internal static class EffectTemplates
{
    /// <summary>Turns an emitter so that its z points up, for effects that rise from the ground.</summary>
    internal static readonly Vector3 Up = new(-90, 0, 0);

    internal static Template Of(string key, Func<ParticleView> main, params Func<ParticleView>[] others) => Of(key, default, main, others);

    /// <summary>An effect of several emitters. The others are children of the main one.</summary>
    internal static Template Of(string key, Vector3 turn, Func<ParticleView> main, params Func<ParticleView>[] others) => new($"Effect {key}", o =>
        o.Add(new SimplePSController { particles = Mix(o, turn, main, others) }));

    /// <summary>An effect that ends under water, for fire and smoke.</summary>
    internal static Template InAir(string key, Func<ParticleView> main, params Func<ParticleView>[] others) => new($"Effect {key}", o =>
        o.Add(new FireController { particles = Mix(o, default, main, others) }));

    /// <summary>An effect this many metres above the object that it belongs to.</summary>
    internal static Template Above(float height, string key, Func<ParticleView> main, params Func<ParticleView>[] others) => new($"Effect {key}", o =>
    {
        var first = Mix(o, default, main, others);
        first.Object.At(0, height, 0);
        o.Add(new SimplePSController { particles = first });
    });

    /// <summary>An effect with a sound, which differs a little each time.</summary>
    internal static Template Heard(string key, string[] sounds, Vector3 turn, Func<ParticleView> main,
        params Func<ParticleView>[] others) => new($"Effect {key}", o =>
        o.Add(new HeardController { particles = Mix(o, turn, main, others), Sounds = [.. sounds.SelectMany(Audio.Takes)] }));

    internal static ParticleView Mix(SceneObject o, Vector3 turn, Func<ParticleView> main, params Func<ParticleView>[] others)
    {
        o.Layer = GameLayers.Effects;
        var first = Put(o.Add("Particles").Turned(turn.X, turn.Y, turn.Z), main);
        foreach (var other in others) Put(first.Object.Add("More"), other);
        return first;
    }

    /// <summary>Adds an emitter to an object. Flames also get a light.</summary>
    private static ParticleView Put(SceneObject o, Func<ParticleView> make)
    {
        var particles = o.Add(make());
        if (particles.Mesh is { } shape && (shape.Material == EffectMaterials.Fire || shape.Material == Material.Shining)) particles.ThrowsShadow = false;
        if (particles.Mesh == Bits.Flame || particles.Mesh == Bits.Fireball) o.Add("Light").Add(new Firelight { Fire = particles });
        return particles;
    }

    /// <summary>The streak of light that a bullet draws, up to the point that it hits.</summary>
    internal static Template Streak(string key, uint colour, float speed, float width) => new($"Effect {key}", o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new ShotTracerRendererController
        {
            particles = o.Add(new ParticleView
            {
                PlaysAtOnce = false, Form = EmitterForm.Cone, Speed = new(speed), Size = new(width), Tail = 0.03f, Shines = true,
                Fading = Recipes.Fade((0, colour, 0.9f), (1, colour, 0.7f)),
            }),
        });
    });

    /// <summary>A beam that appears along its whole length at once.</summary>
    internal static Template Beam(string key, uint colour, float width) => new($"Effect {key}", o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new ShotTracerLineRendererController
        {
            startPositionByMuzzle = true,
            lineRenderer = o.Add(new LineView { Shines = true, StartWidth = width, EndWidth = width * 0.8f,
                StartColour = new Colour(colour), EndColour = new Colour(colour, 0.8f) }),
        });
    });

    /// <param name="flash">The flash. It is a little above the ground, which would otherwise cut through it.</param>
    internal static Template Blast(string key, float radius, Func<ParticleView> wave, Func<ParticleView> fire, Func<ParticleView> flash,
        params Func<ParticleView>[] others) => new($"Effect {key}", o =>
    {
        var first = Mix(o, default, wave);
        first.Object.Add("Flash").At(0, radius * 0.5f, 0).Add(flash());
        var flames = Put(first.Object.Add("Fire").Turned(-90, 0, 0), fire);
        foreach (var other in others) Put(first.Object.Add("More").Turned(-90, 0, 0), other);
        o.Add(new SizedExplosionRendererController
        {
            WaveParticleSystem = first, FireParticleSystem = flames, radiusForDefaultParams = radius, defaultWaveStartSize = first.Size.Y,
            defaultFireStartSpeed = flames.Speed.Y, defaultFireConeRadius = radius * 0.3f,
        });
    });

    /// <summary>An effect that covers an area on the ground.</summary>
    /// <param name="seconds">Seconds until the last particle has faded.</param>
    internal static Template Area(string key, float seconds, params Func<ParticleView>[] all) => new($"Effect {key}", o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new VoidZoneRendererController { particles = [.. all.Select(OnGround)] });

        ParticleView OnGround(Func<ParticleView> one)
        {
            var place = o.Add("Particles").At(0, 0.04f, 0);
            place.Transform.LocalScale = new(1, 0.01f, 1);
            var particles = Put(place, one);
            particles.Duration = seconds - particles.Lifetime.Y;
            return particles;
        }
    });
}

/// <summary>Plays a sound together with the particles.</summary>
internal sealed class HeardController : SimplePSController
{
    private readonly RandomSource chance = new(9);

    internal required SoundClip[] Sounds;

    public override void Emit(VFXParameters parameters)
    {
        base.Emit(parameters);
        Sound();
    }

    public override void Play(VFXParameters parameters)
    {
        base.Play(parameters);
        Sound();
    }

    private void Sound() => World.Part<Sounds>().Play(chance.Pick(Sounds), Transform.Position, SoundSources.OfHits);
}

/// <summary>Puts a fire out under water, and lights it again when it comes up.</summary>
internal sealed class FireController : SimplePSController
{
    private IWaterManager? water;
    private bool isLit;

    public override void Play(VFXParameters parameters)
    {
        base.Play(parameters);
        isLit = true;
    }

    public override void Stop()
    {
        base.Stop();
        isLit = false;
    }

    protected override void OnFrame()
    {
        if (!isLit) return;
        // A scene that only shows effects has no water manager.
        water ??= World.Scenes.Find<IWaterManager>();
        if (water is null || water.IsInWater(particles.Transform.Position) != particles.IsPlaying) return;
        if (particles.IsPlaying) particles.Stop();
        else particles.Play();
    }
}

/// <summary>The flash before a barrel. Its shape changes with each shot.</summary>
internal sealed class MuzzleController : SimplePSController
{
    private int shots;

    public override void Play(VFXParameters parameters)
    {
        particles.Mesh = Bits.Blazes[++shots % Bits.Blazes.Length];
        base.Play(parameters);
    }
}
