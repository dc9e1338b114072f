namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Bodies : IShare
{
    /// <summary>Bodies from which the player can choose. The icon of each shows its hair.</summary>
    private static readonly (string Name, string About, string Icon)[] names =
    [
        ("Body/Morning", "Body/Morning/About", "quiff"), ("Body/Noon", "Body/Noon/About", "bob"),
        ("Body/Evening", "Body/Evening/About", "afro"), ("Body/Night", "Body/Night/About", "ponytail"),
    ];

    public void AddTo(Scene scene) => scene.AddBeans("Bodies", new CustomizationUIController
    {
        typeInfos = [.. Wardrobe.Bodies.Select(static (body, i) => new TypeInfo(body.Type, Icons.Find(names[i].Icon), names[i].Name, names[i].About))],
    });
}
