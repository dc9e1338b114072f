namespace Ostrel.Zelkor.Mission;

/// <summary>The police units for a number of stars.</summary>
public sealed class CopSpawnSetInfo : IInfo
{
    internal string id = "";
    internal int stars;

    /// <summary>The chance that a new car or walker belongs to the police.</summary>
    internal float spawnCopChance;
    internal CarForSpawn[] spawnCars = [];
    internal string[] spawnPedestrians = [];
    internal int smartCopMaxCount;
    internal CarForSpawn[] spawnHelicopters = [];
    internal int helicoptersMaxCount;
    internal float helicopterSpawnDelay = 60;
    internal CarForSpawn[] spawnTanks = [];
    internal int tanksMaxCount;
    internal float tankSpawnDelay = 40;
    internal string[] spawnTransformers = [];
    internal int transformersMaxCount;
    internal float transformersSpawnDelay = 40;

    public int Stars => stars;
    public float SpawnCopChance => spawnCopChance;
    public IReadOnlyList<CarForSpawn> SpawnCars => spawnCars;
    public IReadOnlyList<string> SpawnPedestrians => spawnPedestrians;

    /// <summary>The most officers who may be after the player at once.</summary>
    public int SmartCopMaxCount => smartCopMaxCount;
    public IReadOnlyList<CarForSpawn> SpawnHelicopters => spawnHelicopters;
    public int HelicoptersMaxCount => helicoptersMaxCount;
    public float HelicopterSpawnDelay => helicopterSpawnDelay;
    public IReadOnlyList<CarForSpawn> SpawnTanks => spawnTanks;
    public int TanksMaxCount => tanksMaxCount;
    public float TankSpawnDelay => tankSpawnDelay;
    public IReadOnlyList<string> SpawnTransformers => spawnTransformers;
    public int TransformersMaxCount => transformersMaxCount;
    public float TransformersSpawnDelay => transformersSpawnDelay;

    public string GetName() => id;

    /// <summary>A set for each number of stars. If there is none for a number, it has the set of the next lower one.</summary>
    public static CopSpawnSetInfo[] ByStars(IEnumerable<CopSpawnSetInfo> sets, int maxStars)
    {
        var sorted = sets.OrderBy(set => set.stars).ToList();
        if (sorted.Count == 0 || sorted[0].stars != 0) throw new InvalidOperationException("Cop spawn set for zero stars did not set");
        return [.. Enumerable.Range(0, maxStars + 1).Select(stars => sorted.Last(set => set.stars <= stars))];
    }
}

public sealed class CopSpawnDatabase : Database<CopSpawnSetInfo>;
