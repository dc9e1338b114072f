/*
 * Shows the player's stamina and breath on bars that blink when little is left. Each display fills
 * its bar in PostResolved and then listens for changes, passing the current and greatest values to
 * Show. Show sets the gauge and starts or stops the blinker, and OnFrame blends the blinker back
 * and forth between two colours while it is active.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A bar that blinks while a fifth or less of it is left.</summary>
public abstract class BlinkingSliderDisplay : Behaviour, IBean, IPostResolved
{
    private const float PercentForBlinker = 0.2f;
    private const float LerpPeriod = 1;

    internal Gauge slider = null!;

    /// <summary>Lies over the bar's sign.</summary>
    internal Pictogram blinker = null!;
    internal Colour blinkerFirstColor, blinkerSecondColor;

    /// <summary>
    /// While firstColor is true, the blinker is moving away from the first colour towards the
    /// second.
    /// </summary>
    private bool isBlinkerActive, firstColor;
    private float lerpTime;

    public abstract void PostResolved();

    protected override void OnCheck() => Require(slider is not null && blinker is not null);

    protected void Show(float value, float max)
    {
        (slider.Max, slider.Value) = (max, value);
        // With a maximum of 100, the bar is low at 20 and not at 21.
        var isLow = value <= max * PercentForBlinker;
        // Only crossing the limit goes further, so more changes while the bar is low do not
        // restart the blinking.
        if (isLow == isBlinkerActive) return;
        (isBlinkerActive, lerpTime, firstColor) = (isLow, 0, true);
        blinker.Colour = blinkerFirstColor;
        blinker.Element.Show(isLow);
    }

    protected override void OnFrame()
    {
        if (!isBlinkerActive) return;
        lerpTime += Time.Delta;
        // Changes the goal after more than a second, and starts the blend slowly again.
        if (lerpTime > LerpPeriod) (lerpTime, firstColor) = (0, !firstColor);
        // Blends from the colour reached so far, so a new goal causes no jump.
        blinker.Colour = Colour.Lerp(blinker.Colour, firstColor ? blinkerSecondColor : blinkerFirstColor, Maths.PerFrame(lerpTime, Time.Delta));
    }
}

[PostResolveDependency(typeof(IPlayerManager))]
public sealed class PlayerStaminaSliderDisplay : BlinkingSliderDisplay
{
    [Inject] private IPlayerManager playerManager = null!;

    public override void PostResolved()
    {
        // The current stamina serves as the maximum too, so the bar starts full; the first change
        // event brings the real maximum.
        Show(playerManager.GetPlayerStamina(), playerManager.GetPlayerStamina());
        playerManager.AddListener<PlayerStaminaChangeEvent>(OnChanged, EventContextType.Scene);
    }

    private void OnChanged(PlayerEventParametrs parametrs) =>
        Show(parametrs.StaminaParametrs.CurrentStamina, parametrs.StaminaParametrs.CurrentMaxStamina);
}

/// <summary>Shows the player's breath, but only while some is missing.</summary>
[PostResolveDependency(typeof(IPlayerManager))]
public sealed class PlayerBreathSliderDisplay : BlinkingSliderDisplay
{
    /// <summary>Shown and hidden with the bar.</summary>
    internal Element line = null!;

    [Inject] private IPlayerManager playerManager = null!;

    public override void PostResolved()
    {
        // The bar starts full, as no maximum is read here, and its line is therefore hidden.
        Show(playerManager.GetPlayerBreath(), playerManager.GetPlayerBreath());
        line.Show(false);
        playerManager.AddListener<PlayerBreathChangeEvent>(OnChanged, EventContextType.Scene);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(line is not null);
    }

    private void OnChanged(PlayerEventParametrs parametrs)
    {
        var breath = parametrs.BreathParameters;
        line.Show(breath.CurrentBreath != slider.Max);
        Show(breath.CurrentBreath, breath.CurrentMaxBreath);
    }
}
