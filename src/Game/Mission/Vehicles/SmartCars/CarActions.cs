namespace Ostrel.Zelkor.Mission;

using CarAction = StateAction<CarBehaviourController>;

/// <summary>Wears the car down.</summary>
/// <param name="damage">Health in a frame, at 60 frames a second.</param>
public sealed class DamageCar(float damage) : CarAction
{
    private const float FramesPerSecond = 60;

    public override void DoAction(CarBehaviourController controller)
    {
        if (!controller.Car.Status.IsDead) controller.Car.Status.CurrentHealth -= damage * FramesPerSecond * Time.Delta;
    }
}

public sealed class CarDrawMapIcon(MapIconType mapIcon) : CarAction
{
    public override void DoAction(CarBehaviourController controller)
    {
        var presenter = controller.Car.Presenter;
        controller.SmartCarMng.MapMng.SetMapIcon(controller.Car.Id, mapIcon, presenter.GetPosition(), presenter.GetRotation());
    }
}

public sealed class EnableLightBeacons(bool isActivation = true) : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.Car.Presenter.GetVehicleBeaconLights()?.Object.IsActive = isActivation;
}

/// <param name="fastCruiseVel">Metres a second.</param>
public sealed class FastDrive(bool isActivate = true, float fastCruiseVel = 200) : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.Car.Autopilot.FastDrive(isActivate, fastCruiseVel);
}

/// <summary>Chases the player and drives a little faster than he does. All speeds are in m/s.</summary>
/// <param name="faster">How much faster than the player the car drives.</param>
public sealed class KeepUpWithPlayer(float faster, float least, float most) : CarAction
{
    public override void DoAction(CarBehaviourController controller) =>
        controller.Car.Autopilot.FastDrive(true, Maths.Clamp(controller.SmartCarMng.PlayerMng.GetPlayerVelocity().Length() + faster, least, most));
}

/// <summary>Drives into the player, at the place where he will be when the car gets there.</summary>
public sealed class DriveIntoPlayer : CarAction
{
    private const float
        Through = 20, // metres behind the player to which the car drives on
        Closing = 12, // m/s at which it is expected to get to him
        LongestLead = 0.8f; // seconds of his movement that it looks ahead, at most

    public override void DoAction(CarBehaviourController controller)
    {
        var (player, place) = (controller.SmartCarMng.PlayerMng, controller.Car.SensorPosition);
        var target = player.GetPlayerPosition();
        target += player.GetPlayerVelocity() * MathF.Min(Vector3.Distance(place, target) / Closing, LongestLead);
        controller.Points.Clear();
        controller.Points.Add(target + Maths.Normalise((target - place) with { Y = 0 }) * Through);
        controller.Car.Autopilot.SetWayPoints(controller.Points);
    }
}

/// <summary>Drives straight ahead, whatever is in the way.</summary>
public sealed class FullThrottleAction : CarAction
{
    private const float Ahead = 50;

    public override void DoAction(CarBehaviourController controller)
    {
        controller.Points.Clear();
        controller.Points.Add(controller.Car.Presenter.GetPosition() + controller.Car.Presenter.GetWayPointSensorTransform().Forward * Ahead);
        controller.Car.Autopilot.SetWayPoints(controller.Points);
    }
}

/// <summary>Shoves the car ahead in each frame.</summary>
public sealed class Overtaking(float rotateForce = 200, float pushForce = 200) : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.Car.Autopilot.Overtaking(rotateForce, pushForce);
}

/// <summary>Starts a siren or the like, with the lights that belong to it.</summary>
public sealed class PlaySpecificCarProcessSound(string sound) : CarAction
{
    public override void DoAction(CarBehaviourController controller)
    {
        var (status, presenter) = (controller.Car.Status, controller.Car.Presenter);
        presenter.GetVehicleBeaconLights()?.Object.IsActive = true;
        status.EmergencyLightsOn = true;
        if (status.SpecificProcessSoundID >= 1) return;
        status.SpecificProcessSoundID = controller.SmartCarMng.SoundMng.Play(sound, presenter.GetRootGameObject().Transform, 0);
        status.LastSirenSoundName = sound;
    }
}

/// <summary>Stops the siren or the like. This also ends the emergency, so that no lights flash once the car is back in the traffic.</summary>
public sealed class StopSpecificCarProcessSound : CarAction
{
    public override void DoAction(CarBehaviourController controller)
    {
        var status = controller.Car.Status;
        if (status.SpecificProcessSoundID > 0) controller.SmartCarMng.SoundMng.Stop(status.SpecificProcessSoundID);
        status.SpecificProcessSoundID = VehicleStatus.NoSound;
        status.EndEmergency();
    }
}

/// <summary>Hands the car over to the traffic. Nothing of it may be used afterwards.</summary>
public sealed class ReturnCarToTraffic : CarAction
{
    public override void DoAction(CarBehaviourController controller)
    {
        if (controller.SmartCarMng.RemoveVehicleControl(controller.Car.Id) is { } status) controller.SmartCarMng.TrafficMng.AddVehicleControl(status);
    }
}

/// <summary>Turns on the spot until the nose points to the player.</summary>
public sealed class RotateToPlayer(float angle = 10) : CarAction
{
    public override void DoAction(CarBehaviourController controller)
    {
        var car = controller.Car;
        var off = Maths.SignedAngle(controller.SmartCarMng.PlayerMng.GetPlayerPosition() - car.Presenter.GetPosition(), car.Transform.Forward, Vector3.UnitY);
        if (MathF.Abs(off) <= angle) return;
        car.VehicleParent.SetAccel(1, false);
        car.VehicleParent.SetSteer(off > 0 ? -1 : 1);
    }
}

public sealed class ShootingFromGuns : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.Car.WeaponController?.Fire();
}

public sealed class StopCar : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.Car.Autopilot.StopMoveClearPath();
}

public sealed class TransformationToRobot : CarAction
{
    public override void DoAction(CarBehaviourController controller) => controller.SmartCarMng.TransformerMng.BeginTransformationToRobot(controller.Car.Id);
}
