namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Bodies : IShare
{
    private static readonly (string Name, string About)[] names =
    [
        ("Body/Morning", "Body/Morning/About"), ("Body/Noon", "Body/Noon/About"), ("Body/Evening", "Body/Evening/About"), ("Body/Night", "Body/Night/About"),
    ];

    public void AddTo(Scene scene) => scene.AddBeans("Bodies", new CustomizationUIController
    {
        typeInfos = [.. Wardrobe.Bodies.Select(static (body, i) => new TypeInfo(body.Type, Icons.Find("person"), names[i].Name, names[i].About))],
    });
}
