/*
 * Runs the one sound source that music stations and radio sets share, and follows it through
 * currentState. SetActiveRadio picks the device and a random station, SwitchStation moves on from
 * there, and both use Tune, which falls silent if there is nothing to play. UpdateRadio has to be
 * called again and again, because it notices that a clip has ended and starts the next. Without a
 * station database the devices stay null and the state stays Disabled, which keeps the methods
 * from using them.
 */
namespace Ostrel.Zelkor.Global;

internal sealed class RadioController : ISubBean
{
    [Inject] private ICanvasManager canvasManager = null!;

    private readonly SoundSource? radioSourceInstance;
    private readonly RadioDevice? radioDevice;
    private readonly RadioSetDevice? radiosetDevice;
    private RadioDevice? relevantDevice;
    private RadioState currentState;
    private bool isFirstActivation = true;

    public RadioController(IPoolManager poolManager, Template radioSource, RadioStationDatabase? stations, SoundClip silence)
    {
        if (stations is null) return;
        var allRadioStations = stations.GetEntities().ToList();
        radioSourceInstance = poolManager.GetFromPool<SoundSource>(radioSource, Vector3.Zero, Quaternion.Identity);
        radioSourceInstance.Object.KeepAcrossLoads();
        radioDevice = new(radioSourceInstance, allRadioStations.FindAll(station => station.GetRadioType() is RadioType.Radio));
        radiosetDevice = new(radioSourceInstance, allRadioStations.FindAll(station => station.GetRadioType() is RadioType.RadioSet), silence);
        relevantDevice = radioDevice;
    }

    private enum RadioState { Disabled, Stop, Play, Pause }

    public void SetActiveRadio(bool status, RadioType type)
    {
        if (radioSourceInstance is null) return;
        // In the constructor canvasManager is still null, so the listeners are added at the first
        // call that gets here, and only once.
        if (isFirstActivation)
        {
            canvasManager.AddListener<PauseActivateEvent>(PauseActivateEventHandler, EventContextType.Global);
            canvasManager.AddListener<PauseDeactivateEvent>(PauseDeactivateEventHandler, EventContextType.Global);
            isFirstActivation = false;
        }
        relevantDevice = type is RadioType.RadioSet ? radiosetDevice : radioDevice;
        if (status && type is not RadioType.None) Tune(nextStation: false, getRandom: true);
        else Silence(RadioState.Disabled);
    }

    public void SwitchStation(bool nextStation)
    {
        if (currentState is RadioState.Disabled) return;
        // This must come before Tune, which changes the station and the track whose place is noted
        // here.
        relevantDevice!.UpdateTimeStorage();
        Tune(nextStation, getRandom: false);
    }

    public void FillContentForRadioView(Image radioIcon, Text radioName) => FillContentForRadioView(radioIcon, radioName, out _);

    public void FillContentForRadioView(Image radioIcon, Text radioName, out bool isRadioActive)
    {
        isRadioActive = currentState is not RadioState.Disabled && relevantDevice!.HasStations;
        radioIcon.Picture = isRadioActive ? relevantDevice!.GetCurrentStationSprite() : null;
        radioName.Value = isRadioActive ? relevantDevice!.GetCurrentStationName() : "";
    }

    /// <summary>Goes on with the next track when one has ended.</summary>
    public void UpdateRadio()
    {
        // A paused source is in the Pause state, so its silence is not mistaken for the end of a
        // track.
        if (currentState is not RadioState.Play || radioSourceInstance!.IsPlaying) return;
        relevantDevice!.TurnOnNextTrack();
        radioSourceInstance.Play();
    }

    private void Tune(bool nextStation, bool getRandom)
    {
        if (!relevantDevice!.TryToSetNewRadioStation(nextStation, getRandom))
        {
            // Stop instead of Disabled leaves the radio switched on, so SwitchStation can still
            // move to a station that has clips.
            Silence(RadioState.Stop);
            return;
        }
        relevantDevice.TurnOnNextTrack();
        currentState = RadioState.Play;
    }

    private void Silence(RadioState state)
    {
        currentState = state;
        radioSourceInstance!.Stop();
    }

    private void PauseActivateEventHandler(PauseEventParametrs parametrs)
    {
        if (currentState is not RadioState.Play) return;
        currentState = RadioState.Pause;
        radioSourceInstance!.Pause();
    }

    private void PauseDeactivateEventHandler(PauseEventParametrs parametrs)
    {
        // Only what the pause itself halted is resumed: a radio switched off in the meantime is
        // Disabled and stays silent.
        if (currentState is not RadioState.Pause) return;
        currentState = RadioState.Play;
        radioSourceInstance!.Resume();
    }
}
