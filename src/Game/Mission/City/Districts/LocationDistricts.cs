namespace Ostrel.Zelkor.Mission;

public readonly record struct NpcWithChance(string NpcName, float Chance);

public readonly record struct CarWithChance(CarForSpawn SpawnCar, float Chance);

/// <summary>The people of a kind of district. The chances are weights; they need not add up to 1.</summary>
public sealed record District
{
    public required string Type { get; init; }
    public NpcWithChance[] NpcProbabilities { get; init; } = [];
    public CarWithChance[] CarProbabilities { get; init; } = [];
}

/// <summary>A place where the city is like a district of this type. Between such points the districts blend.</summary>
public readonly record struct DistrictPoint(string Type, Vector3 Position);

/// <summary>The people of each district in one location.</summary>
public sealed class LocationDistricts : IInfo
{
    private const int NearestPoints = 5;

    internal string locationName = "";
    internal List<District> districts = [];
    internal List<DistrictPoint> districtPoints = [];

    public string LocationName => locationName;

    public string GetName() => DistrictDatabase.DistrictNamePrefix + locationName;

    /// <summary>The mixture at a place, from the nearest points. Near points count more.</summary>
    internal RuntimeDistrict GetDistrict(Vector3 position)
    {
        Span<(int Point, float Distance)> nearest = stackalloc (int, float)[NearestPoints];
        var count = 0;
        for (var i = 0; i < districtPoints.Count; i++)
        {
            var distance = Vector3.DistanceSquared(districtPoints[i].Position, position);
            var place = count;
            while (place > 0 && nearest[place - 1].Distance > distance) place--;
            if (place == NearestPoints) continue;
            count = Math.Min(count + 1, NearestPoints);
            nearest[place..(count - 1)].CopyTo(nearest[(place + 1)..]);
            nearest[place] = (i, distance);
        }
        var shortest = nearest[0].Distance;
        var people = new Mixture<string>();
        var cars = new Mixture<CarForSpawn>();
        foreach (var (point, distance) in nearest[..count])
        {
            if (Find(districtPoints[point].Type) is not { } district) continue;
            var weight = Maths.AreClose(distance, 0) ? 1 : shortest / distance;
            foreach (var (name, chance) in district.NpcProbabilities) people.Add(name, chance * weight);
            foreach (var (car, chance) in district.CarProbabilities) cars.Add(car, chance * weight);
        }
        return new(people, cars);
    }

    private District? Find(string type)
    {
        foreach (var district in districts)
            if (district.Type == type) return district;
        return null;
    }
}

public sealed class DistrictDatabase : Database<LocationDistricts>
{
    public const string DistrictNamePrefix = "District";
}

/// <summary>The people and the cars that are met in one sector.</summary>
internal sealed record RuntimeDistrict(Mixture<string> NpcDistribution, Mixture<CarForSpawn> CarDistribution);
