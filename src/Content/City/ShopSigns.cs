namespace Ostrel.Zelkor.Content;

/// <summary>Knows where the names of shops hang, so that no post hides one.</summary>
public sealed class ShopSigns
{
    private const float Cell = 20;

    /// <summary>A name counts if it can be read from the street. In metres from the kerb:</summary>
    private const float
        Near = 14, // the farthest name
        High = 9; // the highest name

    /// <summary>Metres that a post hides on each side of its middle.</summary>
    private const float Post = 0.35f;

    /// <summary>Metres by which a post may be moved, the smallest first.</summary>
    private static readonly float[] shifts = [0, 1.2f, -1.2f, 2.4f, -2.4f, 3.6f, -3.6f, 5, -5, 6.4f, -6.4f];

    private readonly ILookup<(int, int), Instance> signs;

    public ShopSigns(CityBuilder build) =>
        signs = build.All(Piece.Sign).Where(static sign => sign.Position.Y < High).ToLookup(static sign => CellOf(sign.Position));

    /// <summary>Where along the road a post hides no name: as near as possible to the wanted place, or there if all are bad.</summary>
    /// <param name="across">Gives the middle of the road at a distance from its start, and the direction to the right.</param>
    /// <param name="edge">Metres from the middle of the road to the post.</param>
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
