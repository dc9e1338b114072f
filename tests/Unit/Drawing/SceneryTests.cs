namespace Ostrel.Zelkor.Tests;

public sealed class SceneryTests
{
    /// <summary>A scene is built from pieces that the one before it still hides and shows.</summary>
    [Fact]
    public async Task A_piece_keeps_its_size_while_others_hide_it()
    {
        var size = new Vector3(2, 3, 4);
        var scenery = Scenery.None with { Pieces = [[new(default, 0, size, 0)]] };
        var isOver = false;
        var others = Task.Run(() =>
        {
            for (var isShown = false; !Volatile.Read(ref isOver); isShown = !isShown) scenery.Show(0, 0, isShown);
        });
        var sizes = Enumerable.Range(0, 300_000).Select(_ => scenery.PieceAt(0, 0).Scale).Distinct().ToArray();
        Volatile.Write(ref isOver, true);
        await others;
        Assert.Equal([size], sizes);
    }
}
