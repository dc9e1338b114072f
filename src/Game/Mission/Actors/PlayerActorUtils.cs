namespace Ostrel.Zelkor.Mission;

/// <summary>Places what an actor moves. Speed stays as it is: who must come to rest is stopped by the caller.</summary>
public static class PlayerActorUtils
{
    public static bool TeleportPlayer(IPlayerPresenter? playerPresenter, Vector3 position, Quaternion rotation)
    {
        playerPresenter?.GetTransform().Place(position, rotation);
        return playerPresenter is not null;
    }

    public static bool TeleportPlayerVehicle(IVehiclePresenter? vehiclePresenter, Vector3 position, Quaternion rotation)
    {
        vehiclePresenter?.SetPosition(position);
        vehiclePresenter?.SetRotation(rotation);
        return vehiclePresenter is not null;
    }
}
