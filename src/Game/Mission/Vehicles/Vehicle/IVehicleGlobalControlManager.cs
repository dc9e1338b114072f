namespace Ostrel.Zelkor.Mission;

/// <summary>Knows how the player wants to steer vehicles, and remembers it.</summary>
public interface IVehicleGlobalControlManager : IBean, IEventController<VehicleControllChangeEvent, VehicleControllChangeEventParametrs>
{
    void SetVehicleControlType(UIVehicleControlType controlType);
    UIVehicleControlType GetCurrentControlType();
}

/// <summary>The player has chosen another way to steer.</summary>
public class VehicleControllChangeEvent : BaseEvent;

public readonly record struct VehicleControllChangeEventParametrs(UIVehicleControlType NewType);
