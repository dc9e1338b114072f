namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps and stores the player's choice of controls for vehicles.</summary>
public interface IVehicleGlobalControlManager : IBean, IEventController<VehicleControllChangeEvent, VehicleControllChangeEventParametrs>
{
    void SetVehicleControlType(UIVehicleControlType controlType);
    UIVehicleControlType GetCurrentControlType();
}

/// <summary>The player has chosen other controls.</summary>
public class VehicleControllChangeEvent : BaseEvent;

public readonly record struct VehicleControllChangeEventParametrs(UIVehicleControlType NewType);
