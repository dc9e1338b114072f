/*
 * Adds the manager of the player's phone, which is disabled during the tutorial mission.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Phone : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Phone", new PlayerPhoneManager { phoneDisabled = scene.Name == SceneNames.TutorialMission });
}
