namespace Ostrel.Zelkor.Mission;

/// <summary>The engine and the siren of a car.</summary>
public sealed class CarSoundController(Transform? target, ISoundManager soundManager, bool playerModOn, CarSound carSound)
    : EngineSoundController(target, soundManager, playerModOn)
{
    /// <summary>How much of its range the engine's voice can rise or fall in a second.</summary>
    private const float SmoothTransitionSpeed = 0.15f;

    /// <summary>The same for what is heard at once.</summary>
    private const float QuickTransitionSpeed = 4;

    private const string Siren = "Car/CopSiren";
    private const int None = -1;

    private readonly Dictionary<int, int> partToPlaybackId = [];
    private readonly bool[] exists = new bool[carSound.parts.Length];
    private float lastRpmPercentage, changedRpmPercentage;
    private float lastTarget, quickRpm, quickLoad = 1;
    private int trafficId = None, beaconLightId = None;

    /// <summary>The throttle, 0 to 1. Whoever does not tell is thought to give all.</summary>
    public float Load { get; set; } = 1;

    /// <summary>How fast the engine turns, 0 to 1.</summary>
    public void SetRpmPercentage(float rpmPercentage) => lastTarget = changedRpmPercentage = MathF.Max(0, rpmPercentage);

    public void SetBeaconLight(bool enable)
    {
        if (enable && (beaconLightId == None || !IsPlaying(beaconLightId))) beaconLightId = Play(Siren);
        else if (!enable && beaconLightId != None)
        {
            Stop(beaconLightId);
            beaconLightId = None;
        }
    }

    /// <summary>The siren's playback, or −1.</summary>
    public int GetBeaconLightId() => beaconLightId;

    protected override void EngineStartupHandler()
    {
        if (carSound.startupSound != "") Play(carSound.startupSound);
    }

    protected override void PlayerUpdate(float weight, float deltaTime)
    {
        if (changedRpmPercentage >= 0)
        {
            lastRpmPercentage = Maths.MoveTowards(lastRpmPercentage, changedRpmPercentage, deltaTime * SmoothTransitionSpeed);
            if (lastRpmPercentage == changedRpmPercentage) changedRpmPercentage = None;
        }
        quickRpm = Maths.MoveTowards(quickRpm, lastTarget, deltaTime * QuickTransitionSpeed);
        quickLoad = Maths.MoveTowards(quickLoad, Load, deltaTime * QuickTransitionSpeed);
        if (EngineInwater) weight = 0;
        for (var i = 0; i < exists.Length; i++)
        {
            exists[i] = VolumeOf(i, weight) > carSound.optimisationLevel;
            if (!partToPlaybackId.TryGetValue(i, out var id)) continue;
            if (!IsPlaying(id)) partToPlaybackId.Remove(i);
            else if (!exists[i])
            {
                partToPlaybackId.Remove(i);
                Stop(id);
            }
        }
        for (var i = exists.Length - 1; i >= 0; i--)
        {
            if (!exists[i]) continue;
            if (!partToPlaybackId.TryGetValue(i, out var id))
            {
                if (partToPlaybackId.Count >= carSound.soundLimit || (id = Play(carSound.parts[i].SoundName)) == None) continue;
                partToPlaybackId[i] = id;
            }
            SetParams(id, VolumeOf(i, weight), carSound.parts[i].PitchCurve[Rpm]);
        }
    }

    protected override void NonPlayerUpdate(float weight)
    {
        var volume = EngineInwater ? 0 : carSound.nonPlayerVolume * weight;
        var isPlaying = trafficId != None && IsPlaying(trafficId);
        if (volume > carSound.optimisationLevel)
        {
            if (!isPlaying) trafficId = Play(carSound.trafficSound);
            SetParams(trafficId, volume, carSound.nonPlayerPitch);
        }
        else if (isPlaying)
        {
            Stop(trafficId);
            trafficId = None;
        }
    }

    private float Rpm => Maths.Lerp(lastRpmPercentage, quickRpm, carSound.quickness);

    private float VolumeOf(int part, float weight) =>
        carSound.parts[part].VolumeCurve[Rpm] * (carSound.parts[part].LoadCurve?[quickLoad] ?? 1) * carSound.playerVolume * weight;
}
