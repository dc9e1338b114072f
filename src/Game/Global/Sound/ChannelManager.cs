namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class ChannelManager : Behaviour, IChannelManager, IPostResolved
{
    internal int defaultQuantityLimit = 8;

    /// <summary>Which sound gives way to a new one, by its distance from the player in metres.</summary>
    internal float
        minCriticalRadius = 0.8f, // nearer ones stay, even if they end soon
        maxCriticalRadius = 1.5f; // farther ones go first
    internal SoundChannelSetting[] channelsSetting = [];

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly Dictionary<Template, Channel> sourceToChannel = [];
    private IPlayerManager? playerManager;

    public void PostResolved()
    {
        foreach (var setting in channelsSetting) sourceToChannel.Add(setting.sourceIdentifier, new(setting));
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoadScene, EventContextType.Global);
    }

    public bool FillChannelWith(RuntimeSoundInfo runtimeSoundInfo, int soundId, Vector3 position)
    {
        var template = runtimeSoundInfo.Source;
        if (!sourceToChannel.TryGetValue(template, out var channel)) sourceToChannel[template] = channel = new(new(template, defaultQuantityLimit));
        if (channel.IsHeard(runtimeSoundInfo.Clip, position)) return false;
        if (channel.SoundsIds.Count < channel.Setting.quantityLimit)
        {
            channel.SoundsIds.Add(soundId);
            return true;
        }
        if (channel.Setting.quantityLimit < 1 || FindVictim(channel, position) is not (>= 0 and var victim)) return false;
        var victimId = channel.SoundsIds[victim];
        channel.SoundsIds.RemoveAt(victim);
        soundManager.Stop(victimId);
        channel.SoundsIds.Add(soundId);
        return true;
    }

    public void CleatChannelFrom(int soundId)
    {
        foreach (var channel in sourceToChannel.Values)
            if (channel.SoundsIds.Remove(soundId)) return;
    }

    protected override void OnCheck() => Require(minCriticalRadius <= maxCriticalRadius);

    /// <summary>
    /// Finds the sound that gives way: the one farthest from the player, if it is farther than the new one, or else the one that ends
    /// soonest. Sounds right beside the player stay. Returns the sound's place in the channel, or -1.
    /// </summary>
    private int FindVictim(Channel channel, Vector3 position)
    {
        var blend = channel.SpatialBlend;
        var ear = blend > 0.5f && ((object?)playerManager).IsAlive ? playerManager!.GetPlayerPosition() : default(Vector3?);
        var farthest = -1;
        var soonest = -1;
        var far = MathF.Max(blend * maxCriticalRadius, ear is { } from ? blend * Vector3.Distance(position, from) : 0);
        var bestTime = float.PositiveInfinity;
        for (var i = 0; i < channel.SoundsIds.Count; i++)
        {
            var id = channel.SoundsIds[i];
            var distance = ear is { } place ? soundManager.GetDistanceToPoint(id, place) : 0;
            if (ear is not null && distance > far) (farthest, far) = (i, distance);
            if (ear is not null && distance <= blend * minCriticalRadius) continue;
            var time = soundManager.GetTimeToEnd(id);
            if (time < bestTime) (soonest, bestTime) = (i, time);
        }
        return farthest >= 0 ? farthest : soonest;
    }

    private void OnLoadScene(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer?.SceneType is SceneType.Location) playerManager = SceneContext.Instance.GetBean<IPlayerManager>();
    }

    private sealed class Channel(SoundChannelSetting setting)
    {
        /// <summary>Metres within which two equal sounds are heard as one. A thrown body moves about this far between two impacts.</summary>
        private const float SamePlace = 4;

        private readonly List<(string Sound, Vector3 Place, float Time)> heard = [];

        public SoundChannelSetting Setting => setting;
        public float SpatialBlend { get; } = setting.sourceIdentifier.Sample.Need<SoundSource>().Style.SpatialBlend;

        /// <summary>In the order of admission.</summary>
        public List<int> SoundsIds { get; } = [];

        /// <summary>Whether an equal sound has just begun there, so that this one can be left out. If not, this sound is remembered as begun.</summary>
        public bool IsHeard(SoundClip clip, Vector3 place)
        {
            if (setting.Apart <= 0) return false;
            for (var i = heard.Count - 1; i >= 0; i--)
            {
                if (Time.UnscaledNow - heard[i].Time >= setting.Apart) heard.RemoveAt(i);
                else if (heard[i].Sound == clip.Name && Vector3.DistanceSquared(heard[i].Place, place) < SamePlace * SamePlace) return true;
            }
            heard.Add((clip.Name, place, Time.UnscaledNow));
            return false;
        }
    }
}
