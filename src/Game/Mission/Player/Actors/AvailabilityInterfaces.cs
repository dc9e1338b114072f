namespace Ostrel.Zelkor.Mission;

/// <summary>An actor that can be told to bring the player back on foot at once.</summary>
public interface IAvailableToDefaultActor
{
    void SetupDefaultActor();
}

/// <summary>An actor that can be told to sit at a wheel at once.</summary>
public interface IAvailableToDriveActor
{
    void SitDownIn(int vehicleId);
}

/// <summary>An actor from which flight may start.</summary>
public interface IAvailableToFlyActor
{
    bool IsCanStartFly();

    /// <summary>Hands the player to the fly actor.</summary>
    void StartFly();
}

/// <summary>An actor from which a wall climb may start.</summary>
public interface IAvailableToClimbActor
{
    bool IsCanStartClimb();

    /// <summary>Hands the player to the wall-climb actor.</summary>
    void StartClimb(WallClimbAbilityParameters parameters);
}

/// <summary>An actor from which a rope may be shot.</summary>
public interface IAvailableToRopeShootActor : IBean
{
    /// <summary>Hands the player to the rope actor.</summary>
    void OnRopeShootStart();

    bool IsCanStartRopeShoot();
}

/// <summary>An actor that can send the player walking to a point.</summary>
public interface IAvailableGoToPointActor
{
    void GoToPoint(Transform point);
}

/// <summary>An actor from which a mini-game or the like may start.</summary>
public interface IAvailableToAdditionalActivity
{
    bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters activityParameters);

    /// <summary>Fails, and changes nothing, when no launcher suits the object.</summary>
    void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters activityParameters);
}
