namespace Ostrel.Zelkor.Common;

public sealed class InputManager : Behaviour, IInputManager, IPostResolved
{
    private Input?[] inputs = [];
    private bool useStandaloneInputs;

    public void PostResolved()
    {
        Build();
        World.Scenes.Unloaded += ForgetGone;
    }

    public bool GetStandaloneInputsStatus() => useStandaloneInputs;
    public void SetStandaloneInputsStatus(bool status) => useStandaloneInputs = status;

    public void SubscribeToInputEvent(InputType type, Action<float> callback, bool callWithLastInput)
    {
        Build();
        Channel(type).Subscribe(callback, callWithLastInput);
    }

    public void UnsubscribeFromInputEvent(InputType type, Action<float> callback) => Channel(type).Unsubscribe(callback);

    public void RaiseInputEvent(InputType type, float value) => Raise(Channel(type), Maths.Clamp(value, -1, 1));
    public void RaiseLogicalInputEvent(InputType type, bool value) => Raise(Channel(type), value ? 1 : 0);

    /// <summary>The channels that an object listens to.</summary>
    internal IEnumerable<InputType> HeardBy(object listener) =>
        inputs.OfType<Input>().Where(input => input.IsHeardBy(listener)).Select(static input => input.Type);

    protected override void OnDestroy() => World.Scenes.Unloaded -= ForgetGone;

    private void ForgetGone(Scene scene)
    {
        foreach (var input in inputs) input?.ForgetGone();
    }

    private static void Raise(Input input, float value)
    {
        if (value != input.GetLastValue()) input.Raise(value);
    }

    private Input Channel(InputType type) =>
        ((uint)type < (uint)inputs.Length ? inputs[(int)type] : null)
        ?? throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such input channel.");

    private void Build()
    {
        if (inputs.Length > 0) return;
        var types = Enum.GetValues<InputType>();
        inputs = new Input?[(int)types.Max() + 1];
        foreach (var type in types)
            if (type is not InputType.None) inputs[(int)type] = new Input(type);
    }

    /// <summary>One channel. It remembers its value for those who subscribe late.</summary>
    internal sealed class Input(InputType type)
    {
        private Action<float>? actions;
        private float lastValue;

        public InputType Type => type;

        public float GetLastValue() => lastValue;

        public void Raise(float value)
        {
            lastValue = value;
            actions?.Invoke(value);
        }

        public void Subscribe(Action<float> callback, bool callWithLastInput)
        {
            actions += callback;
            if (callWithLastInput) callback(lastValue);
        }

        public void Unsubscribe(Action<float>? callback) => actions -= callback;

        public bool IsHeardBy(object listener) => actions is not null && Array.Exists(actions.GetInvocationList(), one => one.Target == listener);

        /// <summary>Removes the listeners whose scene has ended.</summary>
        public void ForgetGone() => actions = actions.Living;
    }
}
