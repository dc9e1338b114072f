namespace Ostrel.Zelkor.Mission;

/// <summary>Draws the player's eye to a button.</summary>
public interface IAttentionAnimator
{
    bool NeedAtention { set; }
}

/// <summary>The button of an active ability.</summary>
public readonly record struct AbilityButton(Element Button, InputButton InputButton, Pictogram ButtonImage);

/// <summary>The score of a player who goes on breaking things, and the time that he has for the next one.</summary>
public sealed class BrawlUIPanel : Behaviour
{
    public required Gauge ScoreSlider;
    public required Text ScoreText, TitleText, RecordText;

    /// <summary>Explains the rule.</summary>
    public required Element Rule;
}

/// <summary>How far the vehicle of a quest is, between too near and too far.</summary>
public sealed class UICarQuestDistanceView : Behaviour
{
    public required Gauge DistanceSlider;
    internal Colour sliderColorEdge, sliderColorCentr;

    /// <summary>
    /// How much of the middle's colour the handle has, from 0 to 1, depending on its position: 0 is the middle of the bar, −0.5 and 0.5 are the ends.
    /// </summary>
    internal Curve HandlerColorCurve = Curve.Linear((-0.5f, 0), (0, 1), (0.5f, 0));

    public void SetDistanceSlider(float maxDistance, float minDistance, float currentDistance)
    {
        Need<Element>().Show();
        (DistanceSlider.Max, DistanceSlider.Min, DistanceSlider.Value) = (maxDistance, minDistance, currentDistance);
        var range = maxDistance - minDistance;
        var place = range > 0 ? (currentDistance - (maxDistance + minDistance) / 2) / range : 0;
        DistanceSlider.Colour = Colour.Lerp(sliderColorEdge, sliderColorCentr, HandlerColorCurve[place]);
    }
}

/// <summary>The health of the companion who fights beside the player. He can be healed when it is below a certain share.</summary>
public sealed class TeamMateHPBarController : Behaviour
{
    internal float precentHpForHeal = 0.6f, precentHpForLowHpPanel = 0.3f;
    internal Element medKitButton = null!, lowHPPanel = null!;
    internal Gauge hpSlider = null!;

    public void SetSliderValue(float value, float maxValue)
    {
        (hpSlider.Max, hpSlider.Value) = (maxValue, value);
        var share = maxValue > 0 ? value / maxValue : 0;
        medKitButton.Show(share <= precentHpForHeal);
        lowHPPanel.Show(share <= precentHpForLowHpPanel);
    }

    public void SetMedKitButtonState(bool state)
    {
        medKitButton.Show(state);
        lowHPPanel.Show(state);
    }

    public void UpdateMedkitButtonState() => SetSliderValue(hpSlider.Value, hpSlider.Max);

    protected override void OnCheck() => Require(medKitButton is not null && lowHPPanel is not null && hpSlider is not null);
}
