namespace Ostrel.Zelkor.Mission;

/// <summary>Drivers whose car is pushed by the player's bumper make way for him.</summary>
public sealed partial class SmartCarManager
{
    /// <summary>Metres between the driver's car and the player's.</summary>
    private const float
        Leaning = 0.3f, // within which one pushes the other
        Apart = 2.5f; // at which the driver has made enough way

    private const float
        RoomToGo = 2.5f, // metres that the driver needs to make way
        Reaction = 0.5f; // seconds until he does

    /// <summary>Drives away from the player's car, or out from before its nose. Without room for that, the driver lets himself be pushed aside.</summary>
    private void Yield(CarContainer vehicle)
    {
        var autopilot = vehicle.Autopilot;
        if (IsPatrol(vehicle) || vehicle.Status.NpcStatus is not [{ IsDead: false }, ..]
            || !IsNearPlayersCar(vehicle, autopilot.MakesWay == 0 ? Leaning : Apart, vehicles))
        {
            (autopilot.MakesWay, autopilot.LeantOn) = (0, 0);
            return;
        }
        autopilot.LeantOn += LookingEvery * Clock.Step;
        if (autopilot.LeantOn < Reaction) return;
        var at = vehicle.Transform.ToLocal(playerManager.GetPlayerPosition());
        var away = at.Z > 0 ? -1 : 1;
        if (HasRoom(vehicle, away)) autopilot.MakesWay = away;
        else if (MathF.Abs(at.X) > vehicle.Info.VehicleDimensions.X && HasRoom(vehicle, -away)) autopilot.MakesWay = -away;
        else if (IsNearPlayersCar(vehicle, Leaning, vehicles) && RemoveVehicleControl(vehicle.Id) is { } status) trafficManager.AddVehicleControl(status);
        else autopilot.MakesWay = 0;
    }

    private bool HasRoom(CarContainer vehicle, int heading)
    {
        var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
        return Physics.IsFree(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.2f, heading * (size.Z + RoomToGo) / 2)),
            new(size.X, size.Y * 0.6f, RoomToGo), root.Rotation), new QueryFilter(solid, except: vehicle.Body));
    }
}
