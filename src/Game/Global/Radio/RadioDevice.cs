/*
 * Chooses stations and tracks for RadioController, which calls TurnOnNextTrack only after
 * TryToSetNewRadioStation gave true, since TrackList must hold a clip. UpdateTimeStorage notes the
 * track, the place and the time when a station is left, and RadioDevice works out from them where
 * it would be now. RadioSetDevice chooses stations in the same way, but ignores these notes and
 * only sets the clip, which the controller's UpdateRadio then plays.
 */
namespace Ostrel.Zelkor.Global;

internal interface IRadioDevice
{
    void TurnOnNextTrack();

    /// <summary>Changes to the next or the previous station, counted from the current one or from a random one. False if there is nothing to play.</summary>
    bool TryToSetNewRadioStation(bool nextStation, bool getRandom);

    /// <summary>Remembers where the current station is, before the player leaves it.</summary>
    void UpdateTimeStorage();
    Picture? GetCurrentStationSprite();
    string GetCurrentStationName();
}

/// <summary>Plays music. Stations go on while the player listens to another one.</summary>
internal class RadioDevice(SoundSource radioSource, List<RadioStationInfo> actualRadioStationsOfCertainType) : IRadioDevice
{
    protected readonly SoundSource RadioSource = radioSource;
    protected readonly List<SoundClip> TrackList = [];
    protected int CurrentTrackIndex;

    /// <summary>
    /// One entry for each station. A station that was never left has zeros, as if its track 0 had
    /// begun at time 0.
    /// </summary>
    private readonly TrackTimer[] storage = new TrackTimer[actualRadioStationsOfCertainType.Count];
    private int currentRadioStationIndex;

    public bool HasStations => storage.Length > 0;

    protected RandomSource Random => RadioSource.World.Random;

    public bool TryToSetNewRadioStation(bool nextStation, bool getRandom)
    {
        if (!HasStations) return false;
        var index = getRandom ? Random.Range(0, storage.Length) : currentRadioStationIndex;
        // The step wraps round: of 3 stations, the one before 0 is -1 and so 2, and the one after
        // 2 is 3 and so 0. A random pick takes the step too.
        index += nextStation ? 1 : -1;
        currentRadioStationIndex = index < 0 ? storage.Length - 1 : index % storage.Length;
        actualRadioStationsOfCertainType[currentRadioStationIndex].FillAudioList(TrackList);
        return TrackList.Count > 0;
    }

    public void UpdateTimeStorage()
    {
        if (HasStations) storage[currentRadioStationIndex] = new(CurrentTrackIndex, RadioSource.SecondsIn, Time.Now);
    }

    public virtual void TurnOnNextTrack()
    {
        var (track, progress, lastListening) = storage[currentRadioStationIndex];
        // A station left 50 seconds into a track at time 300 and chosen again at 330 goes on at
        // 80. If that track lasts only 70 seconds, a track is drawn and joined at a random place.
        var elapsed = Time.Now - lastListening;
        var start = progress + elapsed;
        if (start >= LengthOf(TrackList[track]))
        {
            track = Random.Range(0, TrackList.Count);
            if (track == CurrentTrackIndex) track = (track + 1) % TrackList.Count;
            start = Random.Range(0, LengthOf(TrackList[track]));
        }
        CurrentTrackIndex = track;
        RadioSource.Play(TrackList[track]);
        RadioSource.Seek(start);
    }

    public Picture? GetCurrentStationSprite() => HasStations ? actualRadioStationsOfCertainType[currentRadioStationIndex].GetLogoSprite() : null;
    public string GetCurrentStationName() => HasStations ? actualRadioStationsOfCertainType[currentRadioStationIndex].GetName() : "";

    private float LengthOf(SoundClip clip) => RadioSource.World.Part<Sounds>().SecondsOf(clip);

    private readonly record struct TrackTimer(int LastTrackNumber, float TrackProgress, float LastListeningTime);
}

/// <summary>Says short messages with silence between them.</summary>
internal sealed class RadioSetDevice(SoundSource radioSource, List<RadioStationInfo> stations, SoundClip silence) : RadioDevice(radioSource, stations)
{
    public override void TurnOnNextTrack()
    {
        RadioSource.Stop();
        CurrentTrackIndex = Random.Range(-1, TrackList.Count);
        // An index of -1 means silence, and a message is taken only when the clip before was
        // silence, so no message directly follows another.
        RadioSource.Clip = CurrentTrackIndex >= 0 && RadioSource.Clip == silence ? TrackList[CurrentTrackIndex] : silence;
    }
}
