/*
 * Adds the managers of property and collections to the mission, with their icon and rewards.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Belongings : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Belongings", new PropertyManager { prewSprite = Icons.Find("home") },
        new CollectionManager { specialRewardContainer = SmallRecords.EveryPiece });
}
