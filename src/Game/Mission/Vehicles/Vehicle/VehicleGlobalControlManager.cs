namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class VehicleGlobalControlManager : Behaviour, IVehicleGlobalControlManager, IPostResolved
{
    private const string ControlTypeKey = OptionsKeysContainer.VehicleControlType;

    internal LayerMask wheelCastMask, groundMask;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private EventController<VehicleControllChangeEvent, VehicleControllChangeEventParametrs> eventController = null!;
    private UIVehicleControlType currentControlType;

    /// <summary>What wheels roll on. Nothing, until this manager is there.</summary>
    public static LayerMask WheelCastMaskStatic { get; internal set; }

    /// <summary>What counts as ground for a vehicle that lies on its roof or comes down from the air.</summary>
    public static LayerMask GroundMaskStatic { get; internal set; }

    public void PostResolved()
    {
        (WheelCastMaskStatic, GroundMaskStatic) = (wheelCastMask, groundMask);
        eventController = new(loadSceneManager, autoUnloadSceneEvents: true);
        currentControlType = (UIVehicleControlType)preferenceManager.LoadValue(ControlTypeKey, (int)UIVehicleControlType.Buttons);
        if (!Enum.IsDefined(currentControlType)) currentControlType = UIVehicleControlType.Buttons;
    }

    public UIVehicleControlType GetCurrentControlType() => currentControlType;

    public void SetVehicleControlType(UIVehicleControlType controlType)
    {
        currentControlType = controlType;
        preferenceManager.SaveValue(ControlTypeKey, (int)controlType);
        eventController.RaiseEvent<VehicleControllChangeEvent>(new(controlType));
    }

    public void AddListener<TA>(Action<VehicleControllChangeEventParametrs> action, EventContextType eventContextType) where TA : VehicleControllChangeEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<VehicleControllChangeEventParametrs> action, EventContextType eventContextType) where TR : VehicleControllChangeEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);
}
