namespace Ostrel.Zelkor.Mission;

/// <summary>Finds what a location brings for the managers.</summary>
public static class LocationHelpers
{
    /// <summary>The first of the scene's topmost objects that carries such a component, whether or not it is active.</summary>
    public static T? FindOnRoots<T>(this Scene scene) where T : class
    {
        foreach (var root in scene.Roots)
            if (root.Get<T>() is { } found) return found;
        return null;
    }
}
