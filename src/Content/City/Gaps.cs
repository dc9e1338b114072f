namespace Ostrel.Zelkor.Content;

/// <summary>
/// A car that drives through a hedge leaves a gap in it, and a tank presses flat what stops cars. Once the player has been away for a while,
/// everything stands again.
/// </summary>
internal sealed class Gaps(Scenery scenery) : Behaviour
{
    private const float
        Holds = 0.5f, // seconds for which the twigs slow a car down
        Unseen = 170; // metres from the player beyond which a gap closes again

    /// <summary>The share of its height that a flattened barricade keeps. It is a power of two, so that the barricade gets back its exact size.</summary>
    private const float Flat = 1f / 8;

    /// <summary>Kilograms. No lorry is as heavy, and every tank is heavier.</summary>
    private const float BarricadeHolds = 15000;

    private readonly List<(Collider Body, Piece Kind, int Piece, float Since)> gaps = [];
    private int next;

    /// <summary>Gives each piece a body.</summary>
    public static void AddTo(Scene scene, Scenery scenery)
    {
        var gaps = new Gaps(scenery);
        scene.Add("Gaps", o => o.Add(gaps));
        foreach (var kind in Barricades.All.Select(static one => one.Piece).Prepend(Piece.Hedge))
            foreach (var few in Enumerable.Range(0, scenery.Pieces[(int)kind].Length).Chunk(100))
                scene.AddPiece(() => scene.AddFirm($"{kind}", o =>
                {
                    foreach (var i in few)
                    {
                        var one = scenery.PieceAt((int)kind, i);
                        var size = kind == Piece.Hedge ? one.Scale : Barricades.SizeOf(kind) * (one.Scale with { Y = 1 });
                        var body = o.Add($"{kind}").At(one.Position).Turned(0, one.Yaw * Maths.ToDegrees, 0).Add(new BoxCollider
                        {
                            Size = size + Vector3.UnitY * CityScene.Foundations, Center = new(0, (size.Y - CityScene.Foundations) / 2, 0),
                            HoldsUpTo = kind == Piece.Hedge ? CityScene.HedgeHolds : BarricadeHolds,
                        });
                        body.BrokenThrough = () => gaps.Break(body, kind, i);
                    }
                }));
    }

    protected override void OnStep()
    {
        if (gaps.Count == 0) return;
        next = (next + 1) % gaps.Count;
        var (body, kind, piece, since) = gaps[next];
        if (body.IsEnabled)
        {
            if (Time.Now - since > Holds) body.IsEnabled = false;
            return;
        }
        if (Vector3.Distance(World.Part<Sounds>().Ear, body.Transform.Position) < Unseen) return;
        body.IsEnabled = true;
        Raise(kind, piece, true);
        gaps.RemoveAt(next);
    }

    /// <summary>The scenery may outlive the scene, so everything must stand again.</summary>
    protected override void OnDestroy()
    {
        foreach (var gap in gaps) Raise(gap.Kind, gap.Piece, true);
    }

    private void Break(Collider body, Piece kind, int piece)
    {
        if (gaps.Exists(gap => gap.Body == body)) return;
        Raise(kind, piece, false);
        gaps.Add((body, kind, piece, Time.Now));
    }

    private void Raise(Piece kind, int piece, bool stands)
    {
        if (kind == Piece.Hedge) scenery.Show((int)kind, piece, stands);
        else scenery.Pieces[(int)kind][piece].Scale *= new Vector3(1, stands ? 1 / Flat : Flat, 1);
    }
}
