namespace Ostrel.Zelkor.Mission;

/// <summary>Knows the places that the camera may not enter.</summary>
public interface ICameraBoundsManager : IBean
{
    /// <summary>Whether a position is inside such a place; <paramref name="nearestPosition"/> is where to stand instead.</summary>
    bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition);
}
