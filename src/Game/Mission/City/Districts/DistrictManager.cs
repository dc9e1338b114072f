/*
 * Answers which pedestrian or car fits a position by a weighted draw from the mixture of the
 * sector around it. Loading a scene of type Location fetches the district data of that location
 * and empties the cache. A query then finds the sector, builds its mixture on first use and draws
 * with the shared random source. Before district data is there, and outside the sectors, both
 * queries return false.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

public sealed class DistrictManager : Behaviour, IDistrictManager, IPostResolved
{
    internal SectorManagerConfig sectorConfig = null!;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly Dictionary<int, RuntimeDistrict> districts = [];
    private LocationDistricts? currentDistricts;

    /// <summary>All missions of a run share this source. If each had a new one, all would begin with the same people.</summary>
    private RandomSource Chance => World.Single<Draws>().Random;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    /// <summary>
    /// Without a district, the null-conditional call skips Chance.Next() too, so such a query uses
    /// up no random number.
    /// </summary>
    public bool TryGetPedestrianForPosition(Vector3 position, [NotNullWhen(true)] out string? pedestrianName) =>
        (pedestrianName = DistrictAt(position)?.NpcDistribution.At(Chance.Next())) is not null;

    public bool TryGetCarForPosition(Vector3 position, [NotNullWhen(true)] out CarForSpawn? carForSpawn) =>
        (carForSpawn = DistrictAt(position)?.CarDistribution.At(Chance.Next())) is not null;

    protected override void OnCheck() => Require(sectorConfig is not null);

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location) return;
        currentDistricts = databaseManager.GetInfo<LocationDistricts>(DistrictDatabase.DistrictNamePrefix + loadSceneManager.GetCurrentLocationName());
        // The keys are sector numbers, so mixtures of the former location would answer for the
        // same numbers in the new one.
        districts.Clear();
    }

    /// <summary>A mixture for each sector, worked out when it is first needed.</summary>
    private RuntimeDistrict? DistrictAt(Vector3 position)
    {
        var sector = sectorConfig.GetSector(position, out var x, out var z, out var isOutside);
        if (currentDistricts is null || isOutside) return null;
        if (districts.TryGetValue(sector, out var known)) return known;
        // The centre is used instead of the position asked for, so the mixture doesn't depend on
        // who asks first.
        return sectorConfig.TryGetSectorCenter(x, z, out var center) ? districts[sector] = currentDistricts.GetDistrict(center) : null;
    }

    private sealed class Draws
    {
        public RandomSource Random { get; } = new(1002);
    }
}
