/*
 * Ties two flying panels to their controllers and marks them as content; the other members that
 * their interfaces ask for come from VehicleBaseView.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class AirView : VehicleBaseView, IAirView
{
    [Inject] private IAirUIController controller = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;
}

[PostResolveDependency]
public sealed class AircraftView : VehicleBaseView, IAircraftView
{
    [Inject] private IAircraftUIController controller = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;
}
