namespace Ostrel.Zelkor.Common;

public static class ExtensionMethods
{
    public static void DestroyChildrens(this Transform transform)
    {
        var children = transform.Object.Children;
        for (var i = children.Count - 1; i >= 0; i--) children[i].Destroy();
    }

    public static List<Transform> GetChildrens(this Transform transform)
    {
        var children = new List<Transform>(transform.Object.Children.Count);
        foreach (var child in transform.Object.Children) children.Add(child.Transform);
        return children;
    }

    /// <summary>Moves a whole model to another layer. Menus do so with the models that they show.</summary>
    public static void SetLayerOfAll(this SceneObject tree, Layer layer)
    {
        tree.Layer = layer;
        foreach (var child in tree.Children) child.SetLayerOfAll(layer);
    }

    public static bool LayerInMask(this LayerMask mask, Layer layer) => mask.Has(layer);

    /// <summary>Carries the value from one range to another, also beyond their ends.</summary>
    public static float Remap(this float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    public static T GetRandomElement<T>(this IReadOnlyList<T> list) => list[World.Current.Random.Range(0, list.Count)];

    /// <summary>Whether it holds the other text, in small or capital letters.</summary>
    public static bool ContainsWord(this string s, string s1) => s.Contains(s1, StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether it holds every one of the words; false without words.</summary>
    public static bool ContainsWords(this string s, IReadOnlyList<string>? words)
    {
        if (words is null or []) return false;
        foreach (var word in words)
            if (!s.ContainsWord(word)) return false;
        return true;
    }
}
