using System.Reflection;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Puts a screen into the canvas of the menu (<see cref="SceneNames.Global"/>) or of the running game (<see cref="SceneNames.Mission"/>).
/// The screen is a static class with a method <c>Element Make()</c>. An <see cref="IShare"/> adds its controllers.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class ScreenAttribute(params string[] scenes) : Attribute
{
    private static readonly ILookup<string, Func<Element>> all = (
        from type in typeof(ScreenAttribute).Assembly.GetTypes()
        let screen = type.GetCustomAttribute<ScreenAttribute>(false)
        where screen is not null
        orderby screen.Order, type.Name
        from scene in screen.scenes
        select (scene, Make: type.GetMethod("Make", BindingFlags.Static | BindingFlags.Public, [])!.CreateDelegate<Func<Element>>()))
        .ToLookup(found => found.scene, found => found.Make);

    private readonly string[] scenes = scenes;

    /// <summary>Screens with higher numbers are above others. Pages and panels have 0, and everything that may cover them has 50 or more.</summary>
    public int Order { get; init; }

    public static IEnumerable<Element> Make(string scene) => all[scene].Select(static make => make());
}
