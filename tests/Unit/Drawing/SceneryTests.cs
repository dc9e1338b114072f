/*
 * Checks that several holders can hide, flatten and show a piece of scenery while its full size
 * stays readable. Show changes the scale held in Pieces, and PieceAt gives the size the piece was
 * built with, whatever Show has done to it. Hides add up, so the piece rises only when as many
 * shows have followed.
 */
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
        // Reads at least once and goes on while the other thread flips the piece, so a single
        // scale caught hidden or half-way would be a second entry in the set.
        do sizes.Add(scenery.PieceAt(0, 0).Scale); while (!others.IsCompleted);
        await others;
        Assert.Equal([size], sizes);
    }

    [Fact]
    public void However_many_scenes_hide_a_piece_it_comes_back_with_the_last_of_them()
    {
        var size = new Vector3(1.1f, 3, 4);
        var scenery = Scenery.None with { Pieces = [[new(default, 0, size, 0)]] };
        for (var scene = 0; scene < 20; scene++) scenery.Show(0, 0, isShown: false);
        for (var scene = 0; scene < 20; scene++)
        {
            Assert.True(scenery.Pieces[0][0].Scale.Length() < 0.001f);
            Assert.Equal(size, scenery.PieceAt(0, 0).Scale);
            scenery.Show(0, 0, isShown: true);
        }
        Assert.Equal(size, scenery.Pieces[0][0].Scale);
    }

    [Fact]
    public void Other_pieces_are_not_hidden()
    {
        var scenery = Scenery.None with { Pieces = [[new(default, 0, Vector3.One, 0)]] };
        scenery.Show(0, 0, isShown: false);
        var size = new Vector3(1.1f, 3, 4);
        // The copy has new pieces under the same indices, and the hide counted for the old ones
        // must not reach them.
        Assert.Equal(size, (scenery with { Pieces = [[new(default, 0, size, 0)]] }).PieceAt(0, 0).Scale);
    }

    [Fact]
    public void A_piece_that_two_scenes_flatten_is_as_flat_as_one_makes_it_and_rises_again()
    {
        var (size, flat) = (new Vector3(1.1f, 3, 4), new Vector3(1, 0.125f, 1));
        var scenery = Scenery.None with { Pieces = [[new(default, 0, size, 0)]] };
        // Heights go 0.375, 0.375, 0.375, 3: a second flattening does not multiply again, and only
        // the second show lifts the piece.
        foreach (var (isShown, seen) in ((bool, Vector3)[])[(false, size * flat), (false, size * flat), (true, size * flat), (true, size)])
        {
            scenery.Show(0, 0, isShown, flat);
            Assert.Equal((seen, size), (scenery.Pieces[0][0].Scale, scenery.PieceAt(0, 0).Scale));
        }
    }
}
