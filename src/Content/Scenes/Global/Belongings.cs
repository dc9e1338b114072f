namespace Ostrel.Zelkor.Content;

/// <summary>What there is to own, and what the player owns and wears.</summary>
[Share(SceneNames.Global)]
file sealed class Belongings : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Records", Databases.Filled);
        scene.AddBeans("Belongings", new SlotsManager(), new StorageManager { defaultEquips = StartKit.All }, new StatsManager(), new LoanManager());
    }
}
