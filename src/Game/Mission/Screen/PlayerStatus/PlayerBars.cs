/*
 * Keeps four gauges in step with the player's state: health, armour, the vehicle's health and the
 * progress to the next level. Each display sets its first look in PostResolved, once its manager
 * has been injected, and adds a listener with the Scene context there. From then on OnChanged
 * redraws the gauge; the experience display asks its manager again, while the others take the
 * values from the event.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPlayerManager))]
public sealed class PlayerHPSliderDisplay : Behaviour, IBean, IPostResolved
{
    internal Gauge slider = null!;

    [Inject] private IPlayerManager playerManager = null!;

    public void PostResolved()
    {
        Show(playerManager.GetPlayerHP(), playerManager.GetPlayerHP());
        playerManager.AddListener<PlayerHPChangeEvent>(OnChanged, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(slider is not null);

    private void OnChanged(PlayerEventParametrs parametrs) => Show(parametrs.HPParametrs.CurrentHP, parametrs.HPParametrs.MaxHP);
    /// <summary>
    /// The tuple is assigned from left to right, so Max is in place before the Value that is
    /// measured against it.
    /// </summary>
    private void Show(float value, float max) => (slider.Max, slider.Value) = (max, value);
}

[PostResolveDependency(typeof(IPlayerManager))]
public sealed class PlayerArmorSliderDisplay : Behaviour, IBean, IPostResolved
{
    internal Gauge slider = null!;

    /// <summary>Hidden while there is no armour.</summary>
    internal Element? line;

    [Inject] private IPlayerManager playerManager = null!;

    public void PostResolved()
    {
        // Only the current armour is taken from later events, so the gauge gets its maximum here,
        // before the first value.
        slider.Max = playerManager.GetPlayerMaxArmor();
        Show(playerManager.GetPlayerArmor());
        playerManager.AddListener<PlayerArmorChangeEvent>(OnChanged, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(slider is not null);

    private void OnChanged(PlayerEventParametrs parametrs) => Show(parametrs.ArmorParametrs.CurrentArmor);

    private void Show(float value)
    {
        slider.Value = value;
        line?.Show(value > 0);
    }
}

/// <summary>The health of the vehicle that the player sits in.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class PlayerCarHPSliderDisplay : Behaviour, IBean, IPostResolved
{
    internal Gauge slider = null!;

    /// <summary>Shown and hidden with the bar.</summary>
    internal Element line = null!;

    [Inject] private IPlayerManager playerManager = null!;

    public void PostResolved()
    {
        // No vehicle is asked for at the start: the bar stays hidden until the first event that
        // says IsInCar.
        line.Show(false);
        playerManager.AddListener<PlayerInteractVehicleEvent>(OnChanged, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(slider is not null && line is not null);

    private void OnChanged(PlayerEventParametrs parametrs)
    {
        var vehicle = parametrs.VehicleInteractionParameters;
        (slider.Max, slider.Value) = (vehicle.MaxVehicleHP, vehicle.CurrentVehicleHP);
        line.Show(vehicle.IsInCar);
    }
}

/// <summary>How far it is to the next level.</summary>
[PostResolveDependency(typeof(IExpManager))]
public sealed class PlayerExperienceSliderDisplay : Behaviour, IBean, IPostResolved
{
    internal Gauge slider = null!;

    [Inject] private IExpManager expManager = null!;

    public void PostResolved()
    {
        expManager.AddListener<PlayerAddExpEvent>(OnChanged, EventContextType.Scene);
        // The handler ignores its argument and reads the manager, so an empty event serves for the
        // first drawing.
        OnChanged(default);
    }

    protected override void OnCheck() => Require(slider is not null);

    private void OnChanged(PlayerEventParametrs parametrs)
    {
        slider.Value = expManager.GetLevelProgress();
        slider.Element.Show(slider.Value > 0);
    }
}
