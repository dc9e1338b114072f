namespace Ostrel.Zelkor.Mission;

/// <summary>Places what an actor moves.</summary>
public static class PlayerActorUtils
{
    /// <summary>The body arrives at rest, limbs included: the fall that it was moved out of must not end at the new place.</summary>
    public static bool TeleportPlayer(IPlayerPresenter? playerPresenter, Vector3 position, Quaternion rotation)
    {
        if (playerPresenter is null) return false;
        playerPresenter.GetTransform().Place(position, rotation);
        if (playerPresenter.GetRigidbody() is { } body) (body.Velocity, body.AngularVelocity) = (default, default);
        foreach (var limb in playerPresenter.GetModelHelper()?.Rigidbodies ?? []) (limb.Velocity, limb.AngularVelocity) = (default, default);
        return true;
    }

    /// <summary>Speed stays as it is: the caller stops a vehicle that must come to rest.</summary>
    public static bool TeleportPlayerVehicle(IVehiclePresenter? vehiclePresenter, Vector3 position, Quaternion rotation)
    {
        vehiclePresenter?.SetPosition(position);
        vehiclePresenter?.SetRotation(rotation);
        return vehiclePresenter is not null;
    }
}
