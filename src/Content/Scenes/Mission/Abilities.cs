/*
 * Puts the ability manager into the mission scene as a bean.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Abilities : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Abilities", new AbilityManager());
}
