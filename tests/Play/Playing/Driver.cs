namespace Ostrel.Zelkor.Play;

/// <summary>Drives along the lanes with whole keys, as a hand does, as fast as the corners allow.</summary>
internal sealed class Driver(Game game, Hands hands)
{
    /// <summary>Metres within which he may arrive on either side of a street.</summary>
    private const float StreetWidth = 12;

    /// <summary>The highest speed backwards, in metres a second.</summary>
    private const float Backwards = 4;

    /// <summary>Seconds without getting on, after which he looks for the way anew.</summary>
    private const float Patience = 12;

    private static Networks Networks => TownGrowth.Town.Networks;

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly Lookout lookout = new(game);
    private float backing, pushing, passed;

    /// <summary>Where he goes, one place after the other.</summary>
    public List<Vector3> Way { get; } = [];

    /// <summary>In metres a second.</summary>
    public float Fastest { get; set; } = 20;

    /// <summary>Off for those who need not care.</summary>
    public bool GivesWay { get; set; } = true;

    /// <summary>Finds the way along the lanes; the end itself may lie beside them.</summary>
    public void GoTo(Vector3 goal)
    {
        if (Way.Count > 0 && Way[^1] == goal && Time.Now - passed < Patience) return;
        Way.Clear();
        passed = Time.Now;
        var forward = Maths.Normalise(player.GetPlayerTransform().Forward with { Y = 0 });
        var from = Networks.NearestLane(player.GetPlayerPosition(), point => Vector2.Dot(point.Direction, new(forward.X, forward.Z)) > 0.3f);
        Way.AddRange(Search(from, goal));
        Way.Add(goal);
    }

    /// <summary>One frame of it. Without a way he stops.</summary>
    public void Steer()
    {
        var (place, velocity) = (player.GetPlayerPosition(), player.GetPlayerVelocity());
        var speed = velocity.Length();
        var forward = Maths.Normalise(player.GetPlayerTransform().Forward with { Y = 0 });
        while (Way.Count > 1 && (GetDistance(Way[0], place) < 5 + speed * 0.35f || Vector3.Dot(Way[0] - place, Way[1] - Way[0]) < 0))
        {
            Way.RemoveAt(0);
            passed = Time.Now;
        }
        if (Way.Count == 0)
        {
            Stop();
            return;
        }
        var (aim, then) = (Way[0], Way.Count > 1 ? Way[1] : Way[0] + (Way[0] - place));
        var direction = Maths.Normalise((aim - place) with { Y = 0 });
        var off = MathF.Abs(Maths.SignedAngle(forward, direction, Vector3.UnitY));
        var bend = MathF.Abs(Maths.SignedAngle(direction, (then - aim) with { Y = 0 }, Vector3.UnitY));
        var slowest = MathF.Min(5, Fastest);
        // The speed that the corner allows, and from which he can still brake before it.
        var most = MathF.Min(MathF.Max(slowest, Fastest * (1 - off * 0.012f)), MathF.Sqrt(MathF.Pow(MathF.Max(slowest, Fastest * (1 - bend * 0.012f)), 2) + 8 * MathF.Max(0, GetDistance(aim, place) - 6)));
        if (Way.Count == 1) most = MathF.Min(most, 3 + GetDistance(aim, place) * 0.5f);

        pushing -= Clock.Step;
        var (aside, room) = GivesWay ? lookout.Pass(place, direction, speed) : (0, 100);
        if (pushing > 0 && aside == 0) room = 100;
        aim += new Vector3(direction.Z, 0, -direction.X) * aside;
        most = MathF.Min(most, pushing > 0 ? 5 : MathF.Max(0, (room - 7) * 0.8f));
        var wanted = Maths.SignedAngle(forward, (aim - place) with { Y = 0 }, Vector3.UnitY);

        // Against a wall or somebody: back, with the wheels turned the other way.
        backing = backing > 0 || speed < 0.4f && Fastest > 1 ? backing - Clock.Step : 0;
        if (backing < (room is > 5 and < 20 ? -4 : -1.2f)) (backing, pushing) = (2.2f, 6); // drives past somebody who stands in the way, or pushes him
        var isBack = backing > 0;
        hands.Press(Keys.A, isBack ? wanted > 3 : wanted < -3);
        hands.Press(Keys.D, isBack ? wanted < -3 : wanted > 3);
        hands.Press(Keys.W, !isBack && speed < most);
        hands.Press(Keys.S, isBack ? speed < Backwards : speed > most + 2);
    }

    /// <summary>Full speed into it.</summary>
    public void Ram(Vector3 place)
    {
        var wanted = Maths.SignedAngle(player.GetPlayerTransform().Forward with { Y = 0 }, (place - player.GetPlayerPosition()) with { Y = 0 }, Vector3.UnitY);
        backing = backing > 0 ? backing - Clock.Step : player.GetPlayerVelocity().Length() < 0.6f ? backing - Clock.Step : 0;
        if (backing < -1) backing = 1.4f;
        hands.Press(Keys.W, backing <= 0);
        hands.Press(Keys.S, backing > 0);
        hands.Press(Keys.A, wanted < -3 != backing > 0);
        hands.Press(Keys.D, wanted > 3 != backing > 0);
    }

    /// <summary>Brakes. True when it stands.</summary>
    public bool Stop()
    {
        var velocity = player.GetPlayerVelocity();
        hands.LetGo();
        if (velocity.Length() < 1) return true;
        hands.Press(Vector3.Dot(velocity, player.GetPlayerTransform().Forward) > 0 ? Keys.S : Keys.W);
        return false;
    }

    private static float GetDistance(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();

    private static IEnumerable<Vector3> Search(int from, Vector3 goal)
    {
        var (open, came, cost) = (new PriorityQueue<int, float>(), new Dictionary<int, int>(), new Dictionary<int, float> { [from] = 0 });
        var near = GetDistance(Networks.Lanes[Networks.NearestLane(goal)].Place, goal) + StreetWidth;
        open.Enqueue(from, 0);
        int at;
        while (open.TryDequeue(out at, out _) && GetDistance(Networks.Lanes[at].Place, goal) > near)
            foreach (var next in Networks.Lanes[at].Links)
            {
                var length = cost[at] + Vector3.Distance(Networks.Lanes[at].Place, Networks.Lanes[next].Place);
                if (cost.TryGetValue(next, out var known) && known <= length) continue;
                (cost[next], came[next]) = (length, at);
                open.Enqueue(next, length + Vector3.Distance(Networks.Lanes[next].Place, goal));
            }
        List<Vector3> way = [];
        for (; came.TryGetValue(at, out var before); at = before) way.Add(Networks.Lanes[at].Place);
        way.Reverse();
        return way;
    }
}
