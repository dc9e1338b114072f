namespace Ostrel.Zelkor.Content;

/// <summary>The sounds of driving: tyres on stone or earth, bumps, gears, and the pops of a strong engine when the driver lifts his foot.</summary>
internal sealed class RollingNoise : Behaviour
{
    /// <summary>In metres a second.</summary>
    private const float
        Quiet = 2, // the road is heard from this speed on
        Loud = 38; // the road is loudest at this speed

    private const float
        Bump = 9, // a bump is heard if a spring is pressed faster than this many of its lengths a second
        BetweenBumps = 0.09f; // seconds between two bumps

    private static readonly SoundClip road = Audio.Effect("tyre.road"), dirt = Audio.Effect("tyre.dirt");
    private static readonly SoundClip[] bumps = [.. Audio.Takes("tyre.bump")], gears = [.. Audio.Takes("gear.change")], pops = [.. Audio.Takes("exhaust.pop")];
    private static readonly SoundStyle loops = SoundSources.StyleOf(SoundSources.Find("wind")), knocks = SoundSources.StyleOf(SoundSources.Find("self"));

    private readonly RandomSource chance = new(7);
    private readonly float[] springs = new float[8];
    private CarVehicleParent? car;
    private int onRoad = Sounds.None, onDirt = Sounds.None, gear;
    private float stony = 1, untilBump, pressed;

    /// <summary>Tells on which ground the car drives.</summary>
    internal TireEffectsController tyres = null!;

    protected override void OnFrame()
    {
        var now = tyres.Target?.GetCarVehicle();
        if (now != car)
        {
            car = now;
            gear = car?.GetCurrentGear() ?? 0;
            Array.Fill(springs, 1);
            if (car is null) Silence();
        }
        if (car is null) return;
        Roll();
        Knock();
    }

    protected override void OnDisable() => Silence();

    private void Roll()
    {
        var first = car!.WheelsForUpdate[0];
        stony = Maths.MoveTowards(stony, TireGrounds.Under(first) is null ? 1 : 0, Time.Delta * 4);
        var strength = car.groundedWheels == 0 ? 0 : Maths.InverseLerp(Quiet, Loud, car.VelocityMagnitude);
        Set(ref onRoad, road, strength * stony * 1.3f, 0.7f + 0.6f * strength);
        Set(ref onDirt, dirt, MathF.Sqrt(strength) * (1 - stony) * 1.6f, 0.8f + 0.4f * strength);
    }

    private void Knock()
    {
        var hardest = 0f;
        for (var i = 0; i < Math.Min(springs.Length, car!.WheelsForUpdate.Length); i++)
        {
            var travel = car.WheelsForUpdate[i].travelDist;
            hardest = MathF.Max(hardest, (springs[i] - travel) / MathF.Max(Time.Delta, 0.005f));
            springs[i] = travel;
        }
        untilBump -= Time.Delta;
        if (hardest > Bump && untilBump <= 0 && car.VelocityMagnitude > Quiet)
        {
            untilBump = BetweenBumps;
            Play(bumps, Maths.Clamp(hardest / 30, 0.25f, 1.3f));
        }
        if (car.GetCurrentGear() is var chosen && chosen != gear)
        {
            gear = chosen;
            Play(gears, 0.6f);
        }
        if (car.GearboxTransmissionForUpdate is BicycleTransmission) return; // legs have no exhaust
        var throttle = car.EngineForUpdate.actualInput;
        if (pressed > 0.6f && throttle < 0.1f && car.EngineForUpdate.power > 0.19f && car.GetTargetEnginePitch() > 0.35f) Play(pops, 0.8f);
        pressed = throttle;
    }

    private void Play(SoundClip[] takes, float volume)
    {
        var sounds = World.Part<Sounds>();
        sounds.SetVolume(sounds.Play(chance.Pick(takes), car!.Transform.Position, knocks), volume);
    }

    private void Set(ref int id, SoundClip clip, float volume, float pitch)
    {
        var sounds = World.Part<Sounds>();
        if (volume <= 0.01f)
        {
            if (id != Sounds.None) sounds.Stop(id);
            id = Sounds.None;
            return;
        }
        if (id == Sounds.None || !sounds.IsPlaying(id)) id = sounds.Play(clip, loops);
        sounds.SetVolume(id, volume);
        sounds.SetPitch(id, pitch);
    }

    private void Silence()
    {
        Set(ref onRoad, road, 0, 1);
        Set(ref onDirt, dirt, 0, 1);
    }
}
