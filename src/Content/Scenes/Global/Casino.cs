namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Casino : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Casino", new BetManager(), Tables.Slots, Tables.BlackJack, Tables.Poker,
        new WheelOfFortuneManager { database = DeedRecords.Wheel, icon = Icons.Find("star") });
}
