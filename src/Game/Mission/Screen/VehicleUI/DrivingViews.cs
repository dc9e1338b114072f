namespace Ostrel.Zelkor.Mission;

/// <summary>The buttons for one way to steer.</summary>
public readonly record struct ControllPanel(UIVehicleControlType ControllType, Element Panel);

/// <summary>The buttons that only one kind of vehicle needs, and its sign.</summary>
public readonly record struct VehicleControlPanel(VehiclePrototype VehiclePrototype, Icon Sign, Element Panel);

/// <summary>The panel of a vehicle with a radio, steered in the way the player has chosen.</summary>
public abstract class DrivingView : VehicleBaseView, IVehicleInteractView
{
    internal List<ControllPanel> controllPanels = [];
    internal Image radioIcon = null!;
    internal Text radioName = null!;
    internal Element radioPanel = null!;

    [Inject] private IRadioManager radioManager = null!;

    public override ViewType GetViewType() => ViewType.Content;

    public void SetControllType(UIVehicleControlType type)
    {
        foreach (var (controllType, panel) in controllPanels) panel.Show(controllType == type);
    }

    public void NextStation() => radioManager.SwitchStation(true);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(radioIcon is not null && radioName is not null && radioPanel is not null);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        radioManager.FillContentForRadioView(radioIcon, radioName, out var isRadioActive);
        radioPanel.Show(isRadioActive);
    }
}

[PostResolveDependency]
public sealed class CarView : DrivingView, ICarView
{
    internal List<VehicleControlPanel> vehicleControlPanels = [];

    /// <summary>The picture beside the words for getting out.</summary>
    internal Pictogram sign = null!;

    [Inject] private ICarUIController controller = null!;

    public override IUIController? GetCurrentController() => controller;

    public void SetVehicleControlPanel(VehiclePrototype vehiclePrototype)
    {
        // Robot cars have the controls of a car.
        var shown = Math.Max(0, vehicleControlPanels.FindIndex(one => one.VehiclePrototype == vehiclePrototype));
        for (var i = 0; i < vehicleControlPanels.Count; i++) vehicleControlPanels[i].Panel.Show(i == shown);
        sign.Icon = vehicleControlPanels[shown].Sign;
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(sign is not null && vehicleControlPanels.Count > 0);
    }
}

[PostResolveDependency]
public class TankView : DrivingView, ITankView
{
    [Inject] private ITankUIController controller = null!;

    public override IUIController? GetCurrentController() => controller;
}

[PostResolveDependency]
public sealed class MechView : TankView, IMechView;
