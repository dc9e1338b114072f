/*
 * Starts a game on its own temporary folder and waits for the city, so that derived tests find a
 * player ready. xUnit makes a new instance for each test.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Plays in the real city, each time in a new game.</summary>
public abstract class CityPlay : IDisposable
{
    private protected readonly Game game;
    private protected readonly IPlayerManager player;

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    private protected CityPlay()
    {
        game = new Game(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
        player = game.Ask<IPlayerManager>();
    }

    public void Dispose()
    {
        // The game ends before its folder is deleted.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
