namespace Ostrel.Zelkor.Play;

/// <summary>Strolls along the pavements as somebody who looks at the town: straight on where he can.</summary>
internal sealed class Stroller(Game game)
{
    /// <summary>Seconds after which a thing in the way is walked around.</summary>
    private const float Patience = 1;

    private static readonly List<FootPoint> ways = TownGrowth.Town.Networks.Foot;

    private readonly Hands hands = new(game);
    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private int from, to;
    private Vector3 before;
    private float stood, dodging;

    /// <summary>Sets out at the pavement next to a place, along the longer side of its street.</summary>
    public void Begin(Vector3 near)
    {
        from = TownGrowth.Town.Networks.NearestFoot(near);
        to = ways[from].Links.MaxBy(next => (ways[from].OtherSide == next ? 0 : 100) + Vector3.Distance(ways[next].Place, ways[from].Place));
        player.TeleportPlayer(ways[from].Place + Vector3.UnitY * 0.3f, Maths.LookRotation((ways[to].Place - ways[from].Place) with { Y = 0 }), true);
        (before, stood, dodging) = (ways[from].Place, 0, 0);
    }

    /// <summary>Every frame.</summary>
    public void Go()
    {
        var here = player.GetPlayerPosition();
        if (((here - ways[to].Place) with { Y = 0 }).Length() < 1.5f)
        {
            var ahead = Maths.Normalise(ways[to].Place - ways[from].Place);
            (from, to) = (to, ways[to].Links.Where(next => next != from).DefaultIfEmpty(from).MaxBy(next => Vector3.Dot(ahead, Maths.Normalise(ways[next].Place - ways[to].Place))));
        }
        var off = hands.Turn(ways[to].Place);
        stood = Vector3.Distance(here, before) < 0.02f ? stood + Clock.Step : 0;
        before = here;
        if (stood > Patience) (stood, dodging) = (0, 0.8f);
        dodging -= Clock.Step;
        hands.Press(Keys.W, MathF.Abs(off) < 60 && dodging < 0.4f);
        hands.Press(Keys.A, dodging > 0);
    }

    public void Stop() => hands.LetGo();
}
