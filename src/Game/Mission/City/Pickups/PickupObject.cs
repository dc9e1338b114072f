namespace Ostrel.Zelkor.Mission;

/// <summary>The turning model of a pickup. The pickup manager moves it.</summary>
public sealed class PickupObject : Component
{
    internal Transform rotatePivot = null!;

    /// <summary>Degrees per second.</summary>
    internal float rotateSpeed = 20;

    /// <summary>Call it once a frame while the model is shown.</summary>
    public void UpdateProcess(float deltaTime) => rotatePivot.LocalRotation *= Maths.AngleAxis(rotateSpeed * deltaTime, Vector3.UnitY);

    protected override void OnCheck() => Require(rotatePivot is not null);
}

/// <summary>A place in the city where a pickup lies and comes back.</summary>
public sealed class PickupSpawner : Component
{
    /// <summary>Seconds.</summary>
    public float RespawnTime = 30;

    public int Amount = 10;
    [SelectiveString("PickupName")] public string PickupName = "";

    protected override void OnCheck()
    {
        Require(RespawnTime is >= 1 and <= 360);
        Require(PickupName.Length > 0);
    }
}

/// <summary>Knows all pickup spawners of a location.</summary>
public sealed class PickupSpawnerHelper : Component
{
    public PickupSpawner[] PickupSpawners = [];
}
