namespace Ostrel.Zelkor.Mission;

/// <summary>Drivers of the streets do not hold out against the player's bumper.</summary>
public sealed partial class SmartCarManager
{
    /// <summary>Metres between two cars at which one leans on the other, and that whoever makes way puts between them.</summary>
    private const float Leaning = 0.3f, Apart = 2.5f;

    /// <summary>Metres that he needs for it, and seconds until he has understood.</summary>
    private const float RoomToGo = 2.5f, Reaction = 0.5f;

    /// <summary>Away from the player's car, or out from before its nose. With no room for that he gives in, and is pushed aside.</summary>
    private void Yield(CarContainer vehicle)
    {
        var autopilot = vehicle.Autopilot;
        if (IsPoliceCar(vehicle) || vehicle.Status.NpcStatus is not [{ IsDead: false }, ..] || !IsNearPlayersCar(vehicle, autopilot.MakesWay == 0 ? Leaning : Apart, vehicles))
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
        return Physics.IsFree(Form.Box(root.ToWorld(new(0, size.Y / 2 + 0.2f, heading * (size.Z + RoomToGo) / 2)), new(size.X, size.Y * 0.6f, RoomToGo), root.Rotation), new QueryFilter(solid, except: vehicle.Body));
    }
}
