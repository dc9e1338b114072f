namespace Ostrel.Zelkor.Mission;

/// <summary>Finds what a location brings for the managers.</summary>
public static class LocationHelpers
{
    /// <summary>The first such component on the scene's topmost objects, whether or not its object is active.</summary>
    public static T? FindOnRoots<T>(this Scene scene) where T : class
    {
        foreach (var root in scene.Roots)
            if (root.Get<T>() is { } found) return found;
        return null;
    }
}
