namespace Ostrel.Zelkor.Mission;

public enum FlockState
{
    ReadyForSpawn = -1,

    /// <summary>The flock rests where it was placed.</summary>
    Idle = 0,

    /// <summary>The flock flies or swims.</summary>
    Run = 1,
}

/// <summary>A flock that comes to a resting place, flees from the player and is used again when it has gone far.</summary>
public interface IFlock
{
    void Spawn(FlockSpawn spawnPlace);
    FlockState CurrentState { get; }
    FlockPrototype Prototype { get; }

    /// <summary>Ends the flock, and frees its resting place for another one.</summary>
    void Release();

    void UpdateProcess(Vector3 playerPosition, Vector3 playerVelocity);
    Vector3 FlockWorldCenter();
}
