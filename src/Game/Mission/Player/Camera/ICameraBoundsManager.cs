namespace Ostrel.Zelkor.Mission;

/// <summary>Knows the places that the camera may not enter.</summary>
public interface ICameraBoundsManager : IBean
{
    /// <summary>Whether the camera may not stand at a position. Then <paramref name="nearestPosition"/> is the nearest one that is allowed.</summary>
    bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition);
}
