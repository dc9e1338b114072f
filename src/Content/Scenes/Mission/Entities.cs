namespace Ostrel.Zelkor.Content;

/// <summary>What lets everything in the city meet.</summary>
[Share(SceneNames.Mission)]
file sealed class Entities : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Entities", new RuntimeGeneratorID(), new UniversalDialer(), new ModuleManager());
}
