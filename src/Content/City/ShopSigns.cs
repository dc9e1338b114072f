namespace Ostrel.Zelkor.Content;

/// <summary>Knows where names hang, so that no post is put up before one.</summary>
public sealed class ShopSigns
{
    private const float Cell = 20;

    /// <summary>Metres from the kerb within which a name is read from the street.</summary>
    private const float
        Near = 14, // behind it
        High = 9; // above it

    /// <summary>Half the width of a post, with a little room beside it, in metres.</summary>
    private const float Post = 0.35f;

    /// <summary>Metres by which a post may be moved, the shortest way first.</summary>
    private static readonly float[] shifts = [0, 1.2f, -1.2f, 2.4f, -2.4f, 3.6f, -3.6f, 5, -5, 6.4f, -6.4f];

    private readonly ILookup<(int, int), Instance> signs;

    public ShopSigns(CityBuilder build) => signs = build.All(Piece.Sign).Where(static sign => sign.Position.Y < High).ToLookup(static sign => CellOf(sign.Position));

    /// <summary>The place for a post along a road that hides no name and is nearest to the wanted one. If there is none, the wanted one.</summary>
    /// <param name="across">The middle of the road at a place, and the direction to its right.</param>
    /// <param name="edge">Metres from the middle to the post.</param>
    public float ClearOf(float at, Func<float, (Vector3 Place, Vector3 Right)> across, float edge)
    {
        foreach (var shift in shifts)
        {
            var (place, right) = across(at + shift);
            if (!Hides(place + right * edge, right * MathF.Sign(edge))) return at + shift;
        }
        return at;
    }

    private bool Hides(Vector3 post, Vector3 outwards)
    {
        var (x, z) = CellOf(post);
        for (var i = 0; i < 9; i++)
            foreach (var sign in signs[(x + i % 3 - 1, z + i / 3 - 1)])
            {
                var way = sign.Position - post;
                if (Vector3.Dot(way, outwards) is > 0 and < Near && MathF.Abs(way.X * outwards.Z - way.Z * outwards.X) < sign.Scale.X / 2 + Post) return true;
            }
        return false;
    }

    private static (int, int) CellOf(Vector3 place) => ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Z / Cell));
}
