namespace Ostrel.Zelkor.Mission;

/// <summary>The engine and the siren of a car.</summary>
public sealed class CarSoundController(Transform? target, ISoundManager soundManager, bool playerModOn, CarSound carSound)
    : EngineSoundController(target, soundManager, playerModOn)
{
    /// <summary>The share of its whole range by which the engine's voice can rise or fall in a second.</summary>
    private const float SmoothTransitionSpeed = 0.15f;

    /// <summary>The same for the part of a change that is heard at once.</summary>
    private const float
        QuickTransitionSpeed = 4, // rising
        QuickFall = 1.2f; // falling: an engine slows down less quickly, even while a gear changes

    /// <summary>In m/s². The sound of a car in the street follows no greater change of speed.</summary>
    private const float RoadChange = 9;

    /// <summary>In m/s. A car that seems faster has been put somewhere else.</summary>
    private const float FastestOnRoad = 90;

    private const string Siren = "Car/CopSiren";
    private const int None = -1;

    private readonly Dictionary<int, int> partToPlaybackId = [];
    private readonly bool[] exists = new bool[carSound.parts.Length];
    private Vector3? lastPlace;
    private float roadSpeed;
    private float lastRpmPercentage, changedRpmPercentage;
    private float lastTarget, quickRpm, quickLoad = 1;
    private int trafficId = None, beaconLightId = None;

    /// <summary>A factor for the pitch, so that no two engines sound alike.</summary>
    private readonly float own = carSound.roadPitch is null || target is null ? 1
        : 0.94f + 0.12f * MathF.Abs((target.Position.X * 0.37f + target.Position.Z * 0.61f) % 1);

    /// <summary>The throttle, 0 to 1. It counts as full for vehicles that never set it.</summary>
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

    protected override void EngineStopHandler()
    {
        if (carSound.stopSound != "") Play(carSound.stopSound);
    }

    protected override void PlayerUpdate(float weight, float deltaTime)
    {
        if (changedRpmPercentage >= 0)
        {
            lastRpmPercentage = Maths.MoveTowards(lastRpmPercentage, changedRpmPercentage, deltaTime * SmoothTransitionSpeed);
            if (lastRpmPercentage == changedRpmPercentage) changedRpmPercentage = None;
        }
        quickRpm = Maths.MoveTowards(quickRpm, lastTarget, deltaTime * (lastTarget > quickRpm ? QuickTransitionSpeed : QuickFall));
        quickLoad = Maths.MoveTowards(quickLoad, Load, deltaTime * QuickTransitionSpeed);
        if (EngineInwater) weight = 0;
        for (var i = 0; i < exists.Length; i++)
        {
            exists[i] = VolumeOf(i, weight) > carSound.optimisationLevel;
            if (!partToPlaybackId.TryGetValue(i, out var id)) continue;
            if (!IsPlaying(id)) partToPlaybackId.Remove(i);
            else if (!exists[i]) StopPart(i);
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

    protected override void NonPlayerUpdate(float weight, float deltaTime)
    {
        Watch(deltaTime);
        var volume = EngineInwater ? 0 : carSound.nonPlayerVolume * weight * (carSound.roadVolume?[roadSpeed] ?? 1);
        var isPlaying = trafficId != None && IsPlaying(trafficId);
        if (volume > carSound.optimisationLevel)
        {
            if (!isPlaying) trafficId = Play(carSound.trafficSound);
            SetParams(trafficId, volume, carSound.nonPlayerPitch * (carSound.roadPitch?[roadSpeed] ?? 1) * own);
        }
        else if (isPlaying)
        {
            Stop(trafficId);
            trafficId = None;
        }
    }

    /// <summary>Measures the car's speed by its place, which also works for cars that are led along the road.</summary>
    private void Watch(float deltaTime)
    {
        if (carSound.roadPitch is null || deltaTime <= 0 || Place is not { } place) return;
        var speed = Vector3.Distance(place, lastPlace ?? place) / deltaTime;
        lastPlace = place;
        if (speed < FastestOnRoad) roadSpeed = Maths.MoveTowards(roadSpeed, speed, deltaTime * RoadChange);
    }

    private void StopPart(int part)
    {
        if (partToPlaybackId.Remove(part, out var id)) Stop(id);
    }

    private float Rpm => Maths.Lerp(lastRpmPercentage, quickRpm, carSound.quickness);

    private float VolumeOf(int part, float weight) =>
        carSound.parts[part].VolumeCurve[Rpm] * (carSound.parts[part].LoadCurve?[quickLoad] ?? 1) * carSound.playerVolume * weight;
}
