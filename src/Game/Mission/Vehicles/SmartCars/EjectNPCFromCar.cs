/*
 * Empties a car over many calls, so the action has to run every frame until the last living
 * occupant is out. DoAction walks the seats, and Leave takes each person through three steps:
 * choose a way out, start the animation, and hand him to PutOnFeet when its time is up. Progress
 * is kept in the person's own status, because one action object serves many cars.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets everybody get out, or jump if the car is fast, lies on its side or hangs in the air.</summary>
public sealed class EjectNPCFromCar(LayerMask exitObstacleLayers) : StateAction<CarBehaviourController>
{
    private const float ExitNPCDuration = 2, JumpOutNPCDuration = 0.8f, JumpOutSpeedThreshold = 10, JumpOutThreshold = 0.7f, RagdollKickForce = 15;

    private readonly VehicleExitObstacleChecker checker = new();

    public override void DoAction(CarBehaviourController controller)
    {
        var car = controller.Car;
        // Ice also halts an exit already under way, since no progress is added until the car
        // thaws.
        if (car.Status.NpcStatus is null || car.Status.FreezeAmount > 0) return;
        for (var seat = 0; seat < car.Presenter.GetSeats().Length; seat++) Leave(controller, car, seat);
    }

    private void Leave(CarBehaviourController controller, CarContainer car, int seat)
    {
        if (seat >= car.Status.NpcStatus!.Count || car.Status.NpcStatus[seat] is not { IsDead: false } person) return;
        if (seat >= car.NPCSits?.Length || car.NPCSits?[seat] is not { TransportNpcPresenter: var figure }) return;
        // The choice is made once and kept, so a car that slows down midway doesn't turn a jump
        // into a walk. A blocked door leaves it open, and the next call tries again.
        if (person.EjectType == NpcEjectFromCarType.None)
        {
            if (IsBlocked(car, seat)) return;
            person.EjectType = MustJump(car) ? NpcEjectFromCarType.JumpOut : NpcEjectFromCarType.GoOut;
        }
        var jumps = person.EjectType == NpcEjectFromCarType.JumpOut;
        if (person.EjectProgress < 0)
        {
            figure.GetAnimator().Set(VehicleUtils.NpcMirrorAnimatorHash, seat == (int)SitPosition.FirstPassenger);
            figure.GetAnimator().Fire(jumps ? VehicleUtils.NpcJumpOutHash : VehicleUtils.NpcExitHash);
            car.Presenter.GetSeats()[seat].Open(true);
            person.EjectProgress = 0;
        }
        // With frames of 0.5 s, a normal exit adds up to 2 s in four calls, and the fifth puts him
        // on his feet.
        if (person.EjectProgress < (jumps ? JumpOutNPCDuration : ExitNPCDuration))
        {
            person.EjectProgress += Time.Delta;
            return;
        }
        controller.SmartCarMng.PutOnFeet(car, seat, jumps ? RagdollKickForce : 0);
    }

    /// <summary>
    /// An Up.Y below 0.7 means a tilt of more than about 45 degrees.
    /// </summary>
    private static bool MustJump(CarContainer car) =>
        car.Status.AerostatController is not null || car.Status.IsTelekinesisActive || car.Transform.Up.Y < JumpOutThreshold
        || car.VehicleParent.VelocityMagnitude > JumpOutSpeedThreshold;

    private bool IsBlocked(CarContainer car, int seat)
    {
        // Seats behind the front two are not checked for obstacles.
        if (seat > (int)SitPosition.FirstPassenger) return false;
        // The graph, and with it this checker, is shared by all worlds of a process.
        lock (checker)
        {
            checker.SetLayerMask(exitObstacleLayers);
            checker.SetVehicleParams(car.Presenter, car.Info.VehicleDimensions);
            var result = seat == (int)SitPosition.Driver ? checker.CheckDriverExit() : checker.CheckPassengerExit();
            checker.ResetVehicleParams();
            return result != CheckObstaclesResult.Clear;
        }
    }
}
