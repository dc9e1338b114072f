namespace Ostrel.Zelkor.Content;

/// <summary>Opens a gap in a hedge when a car drives through, and flattens barricades under a tank. All is restored when the player is far away.</summary>
internal sealed class Gaps(Scenery scenery) : Behaviour
{
    private const float
        Holds = 0.5f, // seconds for which the twigs slow a car down
        Unseen = 170; // a gap closes when the player is more than this many metres away

    /// <summary>What is left of a flattened barricade.</summary>
    private static readonly Vector3 flat = new(1, 1f / 8, 1);

    /// <summary>The heaviest body in kilograms that a barricade stops: every lorry, but no tank.</summary>
    private const float BarricadeHolds = 15000;

    private readonly List<(Collider Body, Piece Kind, int Piece, float Since)> gaps = [];
    private int next;

    /// <summary>Adds a collider for each hedge and barricade.</summary>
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

    /// <summary>The next scene may use the same scenery, so all is restored.</summary>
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

    private void Raise(Piece kind, int piece, bool stands) => scenery.Show((int)kind, piece, stands, kind == Piece.Hedge ? null : flat);
}
