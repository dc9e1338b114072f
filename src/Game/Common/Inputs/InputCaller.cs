namespace Ostrel.Zelkor.Common;

/// <summary>An on-screen control that writes into the input channels.</summary>
public class InputCaller : Behaviour, IBean
{
    /// <summary>A factor on the values that the control writes. At 0 only buttons write anything.</summary>
    public float Sensitivity;

    [Inject] protected IInputManager inputManager = null!;

    /// <summary>Releases the control.</summary>
    public virtual void ResetToDefaultState() { }

    protected virtual void RaiseInput(InputType type, float value)
    {
        if (MayWrite) inputManager.RaiseInputEvent(type, Sensitivity * value);
    }

    protected virtual void RaiseInput(InputType type, bool value)
    {
        if (MayWrite) inputManager.RaiseLogicalInputEvent(type, value);
    }

    /// <summary>Whether the control does nothing while the player uses keyboard and mouse.</summary>
    protected internal virtual bool DisableInStandaloneInputs() => true;

    private bool MayWrite => !inputManager.GetStandaloneInputsStatus() || !DisableInStandaloneInputs();

    protected override void OnEnable() => World.Single<OnScreenControls>().All.Add(this);

    protected override void OnDisable()
    {
        World.Single<OnScreenControls>().All.Remove(this);
        ResetToDefaultState();
    }
}

/// <summary>The on-screen controls that are there now. Keyboard and mouse can do what these offer, and no more.</summary>
internal sealed class OnScreenControls
{
    public List<InputCaller> All { get; } = [];
}
