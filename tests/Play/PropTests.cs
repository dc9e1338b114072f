/*
 * Starts a game with a temporary data folder of its own, runs the player into one prop of each
 * listed kind, and checks by its dynamic flag whether it gave way.
 */
namespace Ostrel.Zelkor.Play;

public sealed class PropTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Game game;

    public PropTests()
    {
        game = new Game(data, SceneNames.Mission);
        // The test searches this scene for its props, so it has to be loaded first.
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
    }

    public void Dispose()
    {
        // The game was given the folder for its data, so it ends before the folder goes.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Somebody_who_runs_knocks_over_what_is_light_and_nothing_else()
    {
        var player = game.Ask<IPlayerManager>();
        foreach (var (piece, gives) in new[] { (Piece.Bin, true), (Piece.Crate, true), (Piece.WoodFence, true), (Piece.Parasol, true), (Piece.Hydrant, false), (Piece.Lamp, false) })
        {
            // He starts 3 m along +Z from the prop, so that spot must be free; without such a
            // prop, First throws.
            var prop = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PseudoDynamicObject>(inactive: true)
                .First(one => one.Object.Name == piece.ToString() && TownGrowth.Ground.FreeNear(one.Transform.Position.X, one.Transform.Position.Z + 3, 0.3f, 0.1f) is not null);
            // Yaw 180 looks along -Z, back at the prop, so W alone leads him into it.
            player.TeleportPlayer(prop.Transform.Position + new Vector3(0, 0.1f, 3), Maths.Euler(0, 180, 0), isForceTeleport: true);
            game.Run(2);
            game.Hold(Keys.W);
            game.Run(2);
            game.LetGo(Keys.W);
            Assert.True(prop.IsAlreadyDynamic == gives, $"{piece}: {(gives ? "stands" : "gave way")}.");
        }
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }
}
