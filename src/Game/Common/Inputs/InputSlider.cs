namespace Ostrel.Zelkor.Common;

/// <summary>A slider and a channel that follow each other.</summary>
public sealed class InputSlider : InputCaller, IPostResolved
{
    internal Slider slider = null!;
    public InputType inputType = InputType.None;

    private float currentValue;

    public void PostResolved()
    {
        slider.Changed += OnSliderChanged;
        slider.Value = currentValue;
        inputManager.SubscribeToInputEvent(inputType, OnInput, false);
    }

    protected override void OnCheck() => Require(slider is not null && inputType is not InputType.None);

    protected override void OnDestroy() => inputManager?.UnsubscribeFromInputEvent(inputType, OnInput);

    private void OnSliderChanged(float value)
    {
        currentValue = value;
        RaiseInput(inputType, value);
    }

    private void OnInput(float value)
    {
        // Smaller differences come from the slider's own writing.
        if (MathF.Abs(currentValue - value) <= 0.01f) return;
        currentValue = value;
        slider.Value = value;
    }
}
