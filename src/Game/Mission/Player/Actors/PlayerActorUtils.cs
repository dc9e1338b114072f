namespace Ostrel.Zelkor.Mission;

/// <summary>Puts the player's body or his vehicle somewhere else.</summary>
public static class PlayerActorUtils
{
    /// <summary>Puts the body at the place and stops all its limbs, so that it does not go on falling there.</summary>
    public static bool TeleportPlayer(IPlayerPresenter? playerPresenter, Vector3 position, Quaternion rotation)
    {
        if (playerPresenter is null) return false;
        playerPresenter.GetTransform().Place(position, rotation);
        if (playerPresenter.GetRigidbody() is { } body) (body.Velocity, body.AngularVelocity) = (default, default);
        foreach (var limb in playerPresenter.GetModelHelper()?.Rigidbodies ?? []) (limb.Velocity, limb.AngularVelocity) = (default, default);
        return true;
    }

    /// <summary>Puts the vehicle at the place. Its speed stays: the caller has to stop it if need be.</summary>
    public static bool TeleportPlayerVehicle(IVehiclePresenter? vehiclePresenter, Vector3 position, Quaternion rotation)
    {
        vehiclePresenter?.SetPosition(position);
        vehiclePresenter?.SetRotation(rotation);
        return vehiclePresenter is not null;
    }
}
