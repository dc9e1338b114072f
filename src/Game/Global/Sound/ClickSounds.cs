/*
 * Connects buttons, pressable objects and sliders to the sound manager, which each behaviour
 * fetches from the global context when it starts. Buttons and presses use the one-shot call, while
 * a slider uses Play and so falls under the channel limits.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Lets the button beside it click.</summary>
public sealed class ButtonClickSound : Behaviour
{
    internal string sound = SoundType.ButtonClick;

    protected override void OnStart()
    {
        var soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
        // The field is read at each click, so a sound that is set later still counts.
        Need<Button>().Clicked += () => soundManager.PlayOneShotUI(sound);
    }

    protected override void OnCheck() => Require(Get<Button>() is not null);
}

/// <summary>Sounds whenever the mouse or a finger goes down on it.</summary>
public sealed class PointerDownSound : Behaviour, IPointerDown
{
    public string Sound = SoundType.ButtonClick;

    private ISoundManager soundManager = null!;

    public void OnPointerDown(Pointer pointer) => soundManager.PlayOneShotUI(Sound);

    protected override void OnStart() => soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
}

/// <summary>Sounds at every change of the slider beside it.</summary>
public sealed class OnSliderValueChangeSound : Behaviour
{
    public string Sound = SoundType.ButtonClick;

    private ISoundManager? soundManager;

    protected override void OnStart() => soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
    protected override void OnEnable() => Need<Slider>().Changed += OnChanged;
    protected override void OnDisable() => Need<Slider>().Changed -= OnChanged;
    protected override void OnCheck() => Require(Get<Slider>() is not null);

    /// <summary>
    /// A change that comes before OnStart makes no sound, because the manager is not there yet.
    /// </summary>
    private void OnChanged(float value) => soundManager?.Play(Sound, 0);
}
