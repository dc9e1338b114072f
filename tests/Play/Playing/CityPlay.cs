namespace Ostrel.Zelkor.Play;

/// <summary>Plays in the real city, each time in a new game.</summary>
public abstract class CityPlay : IDisposable
{
    private protected readonly Game game;
    private protected readonly IPlayerManager player;

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    /// <param name="rate">Frames a second; 0 makes every frame one step.</param>
    private protected CityPlay(int rate = 0)
    {
        game = new Game(data, SceneNames.Mission, rate: rate);
        game.Until(() =>
        {
            // The city is built beside the game then, in its own time.
            if (rate > 0) Thread.Sleep(1000 / rate);
            return game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true };
        }, within: 60, "The city");
        game.Run(3);
        player = game.Ask<IPlayerManager>();
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
