namespace Ostrel.Zelkor.Mission;

public readonly record struct NpcWithChance(string NpcName, float Chance);

public readonly record struct CarWithChance(CarForSpawn SpawnCar, float Chance);

/// <summary>Who is met in a kind of district. The chances are weights; they need not add up to 1.</summary>
public sealed record District
{
    public required string Type { get; init; }
    public NpcWithChance[] NpcProbabilities { get; init; } = [];
    public CarWithChance[] CarProbabilities { get; init; } = [];
}

/// <summary>Here it is as in a district of this type. Between points the districts blend.</summary>
public readonly record struct DistrictPoint(string Type, Vector3 Position);
