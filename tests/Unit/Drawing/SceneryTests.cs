namespace Ostrel.Zelkor.Tests;

public sealed class SceneryTests
{
    /// <summary>A scene is built from pieces that the one before it still hides and shows.</summary>
    [Fact]
    public async Task A_piece_keeps_its_size_while_others_hide_it()
    {
        var size = new Vector3(2, 3, 4);
        var scenery = Scenery.None with { Pieces = [[new(default, 0, size, 0)]] };
        var others = Task.Run(() =>
        {
            for (var i = 0; i < 200_000; i++) scenery.Show(0, 0, isShown: i % 2 == 1);
        });
        HashSet<Vector3> sizes = [];
        do sizes.Add(scenery.PieceAt(0, 0).Scale); while (!others.IsCompleted);
        await others;
        Assert.Equal([size], sizes);
    }
}
