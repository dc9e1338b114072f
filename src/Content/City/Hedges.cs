namespace Ostrel.Zelkor.Content;

/// <summary>Whoever drives through a hedge leaves a gap in it. Where nobody has been for a while it has grown again.</summary>
internal sealed class Hedges(Scenery scenery) : Behaviour
{
    /// <summary>Seconds for which its twigs still hold back what goes through, and metres from the player where nobody sees it grow.</summary>
    private const float Holds = 0.5f, Unseen = 170;

    private readonly List<(Collider Body, int Piece, float Since)> gaps = [];
    private int next;

    /// <summary>Gives each piece a body.</summary>
    public static void AddTo(Scene scene, Scenery scenery)
    {
        var hedges = new Hedges(scenery);
        scene.Add("Gaps in hedges", o => o.Add(hedges));
        foreach (var few in Enumerable.Range(0, scenery.Pieces[(int)Piece.Hedge].Length).Chunk(100))
            scene.AddPiece(() => scene.AddFirm("Hedges", o =>
            {
                foreach (var i in few)
                {
                    var one = scenery.PieceAt((int)Piece.Hedge, i);
                    var body = o.Add("Hedge").At(one.Position).Turned(0, one.Yaw * Maths.ToDegrees, 0).Add(new BoxCollider
                    {
                        Size = one.Scale + Vector3.UnitY * CityScene.Foundations, Center = new(0, (one.Scale.Y - CityScene.Foundations) / 2, 0), HoldsUpTo = CityScene.HedgeHolds,
                    });
                    body.BrokenThrough = () => hedges.Break(body, i);
                }
            }));
    }

    protected override void OnStep()
    {
        if (gaps.Count == 0) return;
        next = (next + 1) % gaps.Count;
        var (body, piece, since) = gaps[next];
        if (body.IsEnabled)
        {
            if (Time.Now - since > Holds) body.IsEnabled = false;
            return;
        }
        if (Vector3.Distance(World.Part<Sounds>().Ear, body.Transform.Position) < Unseen) return;
        body.IsEnabled = true;
        scenery.Show((int)Piece.Hedge, piece, true);
        gaps.RemoveAt(next);
    }

    /// <summary>The scenery may outlive the scene.</summary>
    protected override void OnDestroy()
    {
        foreach (var gap in gaps) scenery.Show((int)Piece.Hedge, gap.Piece, true);
    }

    private void Break(Collider body, int piece)
    {
        if (gaps.Exists(gap => gap.Body == body)) return;
        scenery.Show((int)Piece.Hedge, piece, false);
        gaps.Add((body, piece, Time.Now));
    }
}
