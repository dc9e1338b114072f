using System.Reflection;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Puts a screen into the canvas of the menu (<see cref="SceneNames.Global"/>) or of the game that is played
/// (<see cref="SceneNames.Mission"/>). It is a static class with a method <c>Element Make()</c>; its controllers come with
/// the share of their room.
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

    /// <summary>Higher numbers lie above lower ones. Pages and panels have none, what lies over them all has 50 and more.</summary>
    public int Order { get; init; }

    public static IEnumerable<Element> Make(string scene) => all[scene].Select(static make => make());
}
