/*
 * Fills the options page from the preference, sound, quality and language managers and sends the
 * player's changes back to them. PostResolved connects the controls and applies the stored screen
 * settings, which must work before the page is ever opened. Open writes the values into the
 * controls while isFilled is false, so the handlers that save or apply settings ignore them. Most
 * changes act at once, but a graphics choice waits in chosenQuality for a short delay or for
 * Close, whichever comes first.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>The options. Every change acts at once, and the manager of that setting saves it.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class OptionsUIView : BaseView, IOptionsUIView
{
    /// <summary>How far one press moves a slider, as a share of its greatest value.</summary>
    internal const float SliderChangeValue = 0.1f;
    /// <summary>
    /// Counted from the first choice; further choices within it replace the index but do not extend
    /// the wait.
    /// </summary>
    private const float DelayApplyQualitySettings = 0.3f;

    internal Selection tabs = null!;
    /// <summary>
    /// In the order of the tabs, since ControlTabs shows the panel whose index equals the chosen
    /// tab.
    /// </summary>
    internal Element[] panels = [];
    internal DropDown graphicQualityDropdown = null!, languageDropdown = null!;
    internal Element applySettingsWaitBanner = null!;

    /// <summary>These sliders are switches: 1 is on, 0 is off.</summary>
    internal Slider autoUseConsumables = null!, aimAssistSlider = null!, soundSwitch = null!, fullScreen = null!, movingScreens = null!,
        tanksFollowView = null!;

    /// <summary>Called at the start and after each change, with whether screens may move.</summary>
    internal Action<bool> moveScreens = static _ => { };
    internal Slider soundVolume = null!, musicVolume = null!, radioVolume = null!, voicesVolume = null!, effectsVolume = null!;

    /// <summary>Between 0.5 and 2.</summary>
    internal Slider cameraSensitivity = null!;

    /// <summary>Controls that work only while sound is on.</summary>
    internal Control[] selectables = [];

    /// <summary>Elements that are shown only while sound is on.</summary>
    internal Element[] spitesFoeEnable = [];

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private bool isFilled, soundEnabled;
    /// <summary>
    /// The index of a graphics choice not applied yet, or null if none waits. A value also means
    /// that the delay is already running.
    /// </summary>
    private int? chosenQuality;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        tabs.Changed += ControlTabs;
        graphicQualityDropdown.Changed += SetGraphicQuality;
        languageDropdown.Changed += SetLanguage;
        // Switches count as on only from 1 up, so a value of 0.9 is saved as off.
        Listen(autoUseConsumables, value => preferenceManager.SaveValue(OptionsKeysContainer.AutoUseConsumables, value >= 1));
        Listen(aimAssistSlider, value => preferenceManager.SaveValue(OptionsKeysContainer.UseAimAssist, value >= 1));
        Listen(cameraSensitivity, value => preferenceManager.SaveValue(OptionsKeysContainer.CameraSensitivityKey, value));
        Listen(tanksFollowView, value => preferenceManager.SaveValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, value >= 1));
        // The assignment inside the argument changes the window first; its result, a bool, is what
        // gets saved.
        Listen(fullScreen, value => preferenceManager.SaveValue(OptionsKeysContainer.FullScreen, World.Part<App>().IsFullScreen = value >= 1));
        Listen(movingScreens, value =>
        {
            // The key has the opposite sense of the switch: 1 saves false here and passes true to
            // moveScreens.
            preferenceManager.SaveValue(OptionsKeysContainer.StillScreens, value < 1);
            moveScreens(value >= 1);
        });
        Listen(soundSwitch, EnableSound);
        Listen(soundVolume, soundManager.SetSoundVolume);
        Listen(musicVolume, soundManager.SetMusicVolume);
        Listen(radioVolume, soundManager.SetRadioVolume);
        Listen(voicesVolume, soundManager.SetVoicesVolume);
        Listen(effectsVolume, soundManager.SetEffectVolume);
        // A handler must be in moveScreens before this call, or the stored choice goes to the
        // empty default and has no effect until the next change.
        moveScreens(!preferenceManager.LoadValue(OptionsKeysContainer.StillScreens, false));
        // This only turns full screen on. If false or nothing is stored, the window stays as it
        // is.
        if (preferenceManager.LoadValue(OptionsKeysContainer.FullScreen, false)) World.Part<App>().IsFullScreen = true;
    }

    public override void Open()
    {
        base.Open();
        // Must come before Fill: a Changed event raised by filling would otherwise save the values
        // again and set the quality and language.
        isFilled = false;
        Fill();
        isFilled = true;
    }

    public override void Close()
    {
        base.Close();
        if (!this.IsAlive) return;
        // A choice made just before closing does not wait for the delay. It is cleared here, so a
        // later call finds nothing to apply.
        ApplyQuality();
    }

    protected override void OnCheck() => Require(
        tabs is not null && panels.Length > 0 && graphicQualityDropdown is not null && languageDropdown is not null
        && applySettingsWaitBanner is not null && autoUseConsumables is not null && aimAssistSlider is not null
        && soundSwitch is not null && fullScreen is not null && movingScreens is not null
        && soundVolume is not null && musicVolume is not null && radioVolume is not null && voicesVolume is not null && effectsVolume is not null
        && cameraSensitivity is not null && tanksFollowView is not null);

    private void Fill()
    {
        applySettingsWaitBanner.Show(false);
        // The options are set before Chosen, which is an index into them.
        NameQualities();
        graphicQualityDropdown.Chosen = qualityManager.GetCurrentConfigIndex();
        var languages = localizationManager.GetAvaibleLanguages();
        // With only one language there is nothing to choose.
        languageDropdown.Object.Get<Element>()?.Show(languages.Count > 1);
        languageDropdown.Options = [.. languages.Select(localizationManager.GetLanguageName)];
        // IndexOf gives -1 if the current language is not in the list; Max turns that into the
        // first entry.
        languageDropdown.Chosen = Math.Max(0, languages.ToList().IndexOf(localizationManager.GetCurrentLanguageType()));

        autoUseConsumables.Value = preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true) ? 1 : 0;
        aimAssistSlider.Value = preferenceManager.LoadValue(OptionsKeysContainer.UseAimAssist, true) ? 1 : 0;
        // Read from the app and not from the preferences, so the switch shows the state the window
        // really has.
        fullScreen.Value = World.Part<App>().IsFullScreen ? 1 : 0;
        movingScreens.Value = preferenceManager.LoadValue(OptionsKeysContainer.StillScreens, false) ? 0 : 1;
        cameraSensitivity.Value = preferenceManager.LoadValue(OptionsKeysContainer.CameraSensitivityKey, 1f);
        tanksFollowView.Value = preferenceManager.LoadValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, false) ? 1 : 0;
        soundVolume.Value = soundManager.GetSoundVolume();
        musicVolume.Value = soundManager.GetMusicVolume();
        radioVolume.Value = soundManager.GetRadioVolume();
        voicesVolume.Value = soundManager.GetVoicesVolume();
        effectsVolume.Value = soundManager.GetEffectVolume();

        soundEnabled = soundManager.GetEnableSoundStatus();
        soundSwitch.Value = soundEnabled ? 1 : 0;
        ShowSoundStatus();
        tabs.Chosen = 0;
        // Called directly, so that the first panel shows whether or not setting Chosen raised
        // Changed.
        ControlTabs(0);
    }

    /// <summary>Calls back when the player moves the slider, but not while the page is filled in.</summary>
    private void Listen(Slider slider, Action<float> changed) => slider.Changed += value =>
    {
        // The field is read when the event comes, not when the handler is added, so one handler
        // serves every opening.
        if (isFilled) changed(value);
    };

    private void ControlTabs(int tab)
    {
        for (var i = 0; i < panels.Length; i++) panels[i].Show(i == tab);
    }

    /// <summary>The change may stop the game for a moment, so a banner is shown first.</summary>
    private void SetGraphicQuality(int index)
    {
        if (!isFilled) return;
        var isWaiting = chosenQuality.HasValue;
        // The last choice wins: 2 and then 3 within the delay applies only 3.
        chosenQuality = index;
        applySettingsWaitBanner.Show();
        if (!isWaiting) AfterReal(DelayApplyQualitySettings, ApplyQuality);
    }

    private void ApplyQuality()
    {
        // Both the delay and Close lead here. Whichever comes second finds null and sets no
        // config.
        if (chosenQuality is { } index) qualityManager.SetConfig(index);
        chosenQuality = null;
        applySettingsWaitBanner.Show(false);
    }

    private void SetLanguage(int index)
    {
        if (!isFilled) return;
        // The index refers to the list from which Fill made the options, so the manager must keep
        // its order between calls.
        localizationManager.ChangeLanguage(localizationManager.GetAvaibleLanguages()[index]);
        // The quality names are translated texts held by the dropdown, so they are made again in
        // the new language.
        NameQualities();
    }

    private void NameQualities() =>
        graphicQualityDropdown.Options = qualityManager.GetAvailableConfigsLocalizationKeys().ConvertAll(localizationManager.Translate);

    private void EnableSound(float value)
    {
        soundEnabled = value >= 1;
        ShowSoundStatus();
        soundManager.SetEnableSoundsStatus(soundEnabled);
    }

    private void ShowSoundStatus()
    {
        foreach (var control in selectables) control.IsInteractable = soundEnabled;
        foreach (var element in spitesFoeEnable) element.Show(soundEnabled);
    }
}
