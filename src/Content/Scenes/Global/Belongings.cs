namespace Ostrel.Zelkor.Content;

/// <summary>All things that a player can own, and those that he owns and wears.</summary>
[Share(SceneNames.Global)]
file sealed class Belongings : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Records", Databases.Filled);
        scene.AddBeans("Belongings", new SlotsManager(), new StorageManager { defaultEquips = StartKit.All }, new StatsManager(), new LoanManager());
    }
}
