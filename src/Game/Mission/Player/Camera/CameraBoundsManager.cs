namespace Ostrel.Zelkor.Mission;

/// <summary>A place that the camera may not enter.</summary>
public sealed class CameraBounds : SpatialBounds;

/// <summary>Carries the places of a city that its cameras may not enter.</summary>
public sealed class CameraBoundsHelper : SectorHelper<CameraBounds>;

public sealed class CameraBoundsManager : HelperManager<CameraBounds>, ICameraBoundsManager
{
    public bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition)
    {
        nearestPosition = sourcePosition;
        for (var i = 0; i < ActiveObjects.Count; i++)
        {
            var bounds = ActiveObjects[i];
            var position = bounds.Transform.ToLocal(sourcePosition);
            if (!bounds.Value.Has(position)) continue;
            nearestPosition = bounds.Transform.ToWorld(position with { Y = bounds.Value.Max.Y });
            return true;
        }
        return false;
    }
}
