/*
 * Keeps the player's choice of vehicle controls and publishes the layer masks for wheels and
 * ground. PostResolved copies the masks from the instance into the current world's Masks object,
 * which the static properties read, and loads the saved choice. SetVehicleControlType later
 * replaces, saves and announces it.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class VehicleGlobalControlManager : Announcer<VehicleControllChangeEvent, VehicleControllChangeEventParametrs>,
    IVehicleGlobalControlManager, IPostResolved
{
    private const string ControlTypeKey = OptionsKeysContainer.VehicleControlType;

    internal LayerMask wheelCastMask, groundMask;

    [Inject] private IPreferenceManager preferenceManager = null!;

    private UIVehicleControlType currentControlType;

    /// <summary>The layers that wheels roll on. Empty until this manager has started.</summary>
    public static LayerMask WheelCastMaskStatic { get => World.Current.Single<Masks>().Wheels; internal set => World.Current.Single<Masks>().Wheels = value; }

    /// <summary>The layers that count as ground for a vehicle that lies on its roof or falls.</summary>
    public static LayerMask GroundMaskStatic { get => World.Current.Single<Masks>().Ground; internal set => World.Current.Single<Masks>().Ground = value; }

    public void PostResolved()
    {
        (WheelCastMaskStatic, GroundMaskStatic) = (wheelCastMask, groundMask);
        currentControlType = (UIVehicleControlType)preferenceManager.LoadValue(ControlTypeKey, (int)UIVehicleControlType.Buttons);
        // The cast accepts any number, so a saved value that names no member falls back to
        // Buttons; the preference itself is not rewritten here.
        if (!Enum.IsDefined(currentControlType)) currentControlType = UIVehicleControlType.Buttons;
    }

    public UIVehicleControlType GetCurrentControlType() => currentControlType;

    public void SetVehicleControlType(UIVehicleControlType controlType)
    {
        // Stored before the event is raised, so a listener that calls GetCurrentControlType
        // already gets the new type.
        currentControlType = controlType;
        preferenceManager.SaveValue(ControlTypeKey, (int)controlType);
        Events.RaiseEvent<VehicleControllChangeEvent>(new(controlType));
    }

    private sealed class Masks
    {
        public LayerMask Wheels, Ground;
    }
}
