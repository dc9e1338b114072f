namespace Ostrel.Zelkor.Content;

/// <summary>Gives everything in the city an id, and finds the manager that an id belongs to.</summary>
[Share(SceneNames.Mission)]
file sealed class Entities : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Entities", new RuntimeGeneratorID(), new UniversalDialer(), new ModuleManager());
}
