/*
 * Loads the menu and the mission scene with a key-value store in a temporary folder, and fails if
 * a WireboxException was reported on the way or no SceneContext exists.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The scenes of the game as they are delivered.</summary>
public sealed class ShippedScenesTests
{
    [Theory]
    [InlineData(SceneNames.Menu)]
    [InlineData(SceneNames.Mission)]
    public void Every_manager_finds_what_it_wants_and_is_set_up(string scene)
    {
        var test = new TestWorld();
        var folder = Directory.CreateTempSubdirectory().FullName;
        // The store has to be closed before the folder that holds its data is deleted.
        using (var store = new KeyValueStore(Path.Combine(folder, "saves")))
        {
            test.World.Equip(GameLayers.Rules).Add(store);
            test.World.DefineScenes();
            test.World.Scenes.Load(scene);
            test.World.Scenes.Finish();
            var problems = test.Problems.OfType<WireboxException>().ToArray();
            Assert.True(problems.Length == 0, string.Join("\n\n", problems.AsEnumerable()));
            Assert.NotNull(SceneContext.Instance);
            test.World.Close();
        }
        Directory.Delete(folder, recursive: true);
    }
}
