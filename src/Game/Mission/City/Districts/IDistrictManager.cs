using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Knows who walks and what drives in each part of the city. Each call makes a new random choice.</summary>
public interface IDistrictManager : IBean
{
    bool TryGetPedestrianForPosition(Vector3 position, [NotNullWhen(true)] out string? pedestrianName);
    bool TryGetCarForPosition(Vector3 position, [NotNullWhen(true)] out CarForSpawn? carForSpawn);
}
