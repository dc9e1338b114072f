/*
 * Turns a goal into a chain of places, and that chain into key presses. GoTo fills Way from a
 * search over the lane graph; Steer drops the places he has reached, works out an angle and a
 * speed limit for the next one and presses A, D, W and S to match. Its timers count in Clock.Step,
 * so it has to run once per step. Reaching the goal does not halt him: the caller empties Way or
 * calls Stop until it returns true.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Drives along the lanes with whole keys, as a hand does, as fast as the corners allow.</summary>
internal sealed class Driver(Game game, Hands hands)
{
    private static Networks Networks => TownGrowth.Town.Networks;

    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly ITrafficManager traffic = game.Ask<ITrafficManager>();
    private readonly List<int> near = [];
    /// <summary>
    /// Both in seconds. Above zero, backing is the time left in reverse; below zero, the time he
    /// has been stuck.
    /// </summary>
    private float backing, waited;

    /// <summary>Where he goes, one place after the other.</summary>
    public List<Vector3> Way { get; } = [];

    /// <summary>In metres a second.</summary>
    public float Fastest { get; set; } = 20;

    /// <summary>Finds the way along the lanes; the end itself may lie beside them.</summary>
    public void GoTo(Vector3 goal)
    {
        // Steer never removes the last place, so asking again for the same goal keeps the way and
        // saves the search.
        if (Way.Count > 0 && Way[^1] == goal) return;
        Way.Clear();
        var forward = player.GetPlayerTransform().Forward;
        var from = Networks.NearestLane(player.GetPlayerPosition(), point => Vector2.Dot(point.Direction, new(forward.X, forward.Z)) > 0.3f);
        Way.AddRange(Search(from, Networks.NearestLane(goal)));
        Way.Add(goal);
    }

    /// <summary>One frame of it. Without a way he stops.</summary>
    public void Steer()
    {
        var (place, velocity) = (player.GetPlayerPosition(), player.GetPlayerVelocity());
        var speed = velocity.Length();
        var forward = player.GetPlayerTransform().Forward with { Y = 0 };
        while (Way.Count > 1 && (GetDistance(Way[0], place) < 5 + speed * 0.35f || Vector3.Dot(Way[0] - place, Way[1] - Way[0]) < 0)) Way.RemoveAt(0);
        if (Way.Count == 0)
        {
            Stop();
            return;
        }
        var (aim, then) = (Way[0], Way.Count > 1 ? Way[1] : Way[0] + (Way[0] - place));
        var wanted = Maths.SignedAngle(forward, (aim - place) with { Y = 0 }, Vector3.UnitY);
        var bend = MathF.Max(MathF.Abs(wanted), MathF.Abs(Maths.SignedAngle((aim - place) with { Y = 0 }, (then - aim) with { Y = 0 }, Vector3.UnitY)));
        // With Fastest at 20, a bend of 50 degrees leaves 10 m/s; from 75 degrees on the floor of
        // 5 holds.
        var most = MathF.Max(5, Fastest * (1 - bend * 0.01f));
        if (Way.Count == 1) most = MathF.Min(most, 3 + GetDistance(aim, place) * 0.5f);
        if (FindAhead(place, forward, speed) is { } room)
        {
            // For the first 2.5 s the limit follows the room: 10 m leave 4 m/s, 6 m or less leave
            // 0. The 14 degrees that come later only steer, since bend is already worked out.
            waited += Clock.Step;
            // Whoever stands there for long is passed on the left.
            if (waited > 2.5f) wanted -= 14;
            else most = MathF.Min(most, MathF.Max(0, room - 6));
        }
        else waited = 0;
        // Against a wall or somebody: back, with the wheels turned the other way.
        backing = backing > 0 ? backing - Clock.Step : speed < 0.4f && most > 1 ? backing - Clock.Step : 0;
        // It takes 1.5 s of standing although most allows driving. Waiting behind a car, with most
        // at 0, does not count.
        if (backing < -1.5f) backing = 1.6f;
        var isBack = backing > 0;
        hands.Press(Keys.A, isBack ? wanted > 3 : wanted < -3);
        hands.Press(Keys.D, isBack ? wanted < -3 : wanted > 3);
        hands.Press(Keys.W, !isBack && speed < most);
        // Between most and 2 m/s above it neither W nor S is down, so he rolls instead of
        // flickering between them.
        hands.Press(Keys.S, isBack || speed > most + 2);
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

    /// <summary>How much room there is to a car that is in the way.</summary>
    private float? FindAhead(Vector3 place, Vector3 forward, float speed)
    {
        float? room = null;
        near.Clear();
        traffic.GetIDsInSphereNonAlloc(place + forward * 10, 10 + speed, near);
        foreach (var id in near)
        {
            if (player.IsCarIDPlayer(id) || !traffic.GetVehiclePositionAndRotation(id, out var car, out _)) continue;
            var way = car - place;
            var (ahead, aside) = (Vector3.Dot(way, forward), MathF.Abs(Vector3.Dot(way, new(forward.Z, 0, -forward.X))));
            // At 10 m/s a car counts up to 20 m ahead. The nearest one wins.
            if (ahead > 2 && ahead < 8 + speed * 1.2f && aside < 1.9f && MathF.Abs(way.Y) < 3) room = MathF.Min(room ?? 99, ahead);
        }
        return room;
    }

    private static float GetDistance(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();

    private static IEnumerable<Vector3> Search(int from, int to)
    {
        var (open, came, cost) = (new PriorityQueue<int, float>(), new Dictionary<int, int>(), new Dictionary<int, float> { [from] = 0 });
        open.Enqueue(from, 0);
        while (open.TryDequeue(out var at, out _) && at != to)
            foreach (var next in Networks.Lanes[at].Links)
            {
                var length = cost[at] + Vector3.Distance(Networks.Lanes[at].Place, Networks.Lanes[next].Place);
                if (cost.TryGetValue(next, out var known) && known <= length) continue;
                (cost[next], came[next]) = (length, at);
                // The straight distance to the end never exceeds the length of the links, so the
                // first time the end leaves the queue its way is the shortest.
                open.Enqueue(next, length + Vector3.Distance(Networks.Lanes[next].Place, Networks.Lanes[to].Place));
            }
        List<Vector3> way = [];
        // Only the start has no predecessor, so the walk back ends there and leaves it out. An end
        // that is the start, or out of reach, gives an empty way, and GoTo then heads straight for
        // the goal.
        for (var at = to; came.TryGetValue(at, out var before); at = before) way.Add(Networks.Lanes[at].Place);
        way.Reverse();
        return way;
    }
}
