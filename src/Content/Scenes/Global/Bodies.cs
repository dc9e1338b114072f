namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Bodies : IShare
{
    private static readonly string[] hours = ["Morning", "Noon", "Evening", "Night"];

    public void AddTo(Scene scene) => scene.AddBeans("Bodies", new CustomizationUIController
    {
        typeInfos = [.. Wardrobe.Bodies.Select(static (body, i) => new TypeInfo(body.Type, Icons.Find("person"), $"Body/{hours[i]}", $"Body/{hours[i]}/About"))],
    });
}
