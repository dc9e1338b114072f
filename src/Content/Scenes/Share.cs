namespace Ostrel.Zelkor.Content;

/// <summary>
/// The part of a scene that belongs to one topic of the game. Each share has a file of its own, such as
/// <c>Scenes/Mission/Police.cs</c>, with a <c>file sealed class</c>. It is found by its attribute.
/// </summary>
internal interface IShare
{
    /// <summary>Managers are added by <c>scene.AddBeans("Police", new PoliceManager { … })</c>, things in the scene by <c>scene.Add(…)</c>.</summary>
    void AddTo(Scene scene);
}

/// <summary>A share with long work that needs no scene. It is done once, on another thread, before the scene is built.</summary>
internal interface IPreparedShare : IShare
{
    void Prepare();
}

/// <summary>Names the scenes that the share belongs to: <c>[Share(SceneNames.Mission)]</c>.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class ShareAttribute(params string[] scenes) : Attribute
{
    public string[] Scenes => scenes;

    /// <summary>Lower numbers come first. Managers don't need it, because the container finds their order.</summary>
    public int Order { get; init; }
}

internal static class Shares
{
    private static readonly ILookup<string, IShare> all = (
        from type in typeof(Shares).Assembly.GetTypes()
        where type.IsAssignableTo(typeof(IShare)) && type.IsDefined(typeof(ShareAttribute), false)
        let share = (ShareAttribute)type.GetCustomAttributes(typeof(ShareAttribute), false)[0]
        orderby share.Order, type.Name
        from scene in share.Scenes
        select (scene, Share: (IShare)Activator.CreateInstance(type)!)).ToLookup(found => found.scene, found => found.Share);

    public static Task Prepare(string scene) => Task.WhenAll(all[scene].OfType<IPreparedShare>().Select(static share => Task.Run(share.Prepare)));

    public static Action<Scene>[] Of(string scene) => [.. all[scene].Select(share => (Action<Scene>)share.AddTo)];
}
