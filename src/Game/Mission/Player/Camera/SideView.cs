namespace Ostrel.Zelkor.Mission;

/// <summary>
/// In a fist fight the hand is not free to look around. As long as the mouse rests the view goes to where one sees both, the player and his opponent,
/// with no wall at its back. A view that is good enough stays.
/// </summary>
internal sealed class SideView(ICameraDummy dummy, OpenWall openWall, LayerMask posts)
{
    /// <summary>In seconds.</summary>
    private const float
        Patience = 0.25f, // for which the hand must have rested
        LookTime = 0.2f, // between two looks
        TurnTime = 0.3f; // for most of the way there

    /// <summary>How much better another view must be.</summary>
    private const float WorthIt = 0.2f;

    /// <summary>What each degree of turning takes away: swung about, one no longer knows where one is.</summary>
    private const float Effort = 1 / 240f;

    /// <summary>Degrees that it turns at most away from where the hand has left it, among several opponents: there is always one who would be better seen from elsewhere.</summary>
    private const float Farthest = 60;

    /// <summary>Degrees a second at most.</summary>
    private const float Fastest = 200;

    /// <summary>Of 3 at most: with a little less nobody looks for a better view.</summary>
    private const float GoodEnough = 2.75f;

    /// <summary>Metres behind him that are enough, and so few that one sees nothing but a wall.</summary>
    private const float Ample = 3.2f, Scarce = 0.8f;

    /// <summary>Metres before him that are enough.</summary>
    private const float Outlook = 6;

    /// <summary>Seconds that it takes to go most of the way up.</summary>
    private const float RiseTime = 0.35f;

    /// <summary>In metres a second. Running he wants to get somewhere, and his keys mean ways across the view.</summary>
    private const float Runs = 2.5f;

    /// <summary>Metres from which on whoever runs at somebody is there before his way could bend.</summary>
    private const float Meets = 3.2f;

    /// <summary>Seconds for which whoever ran from somebody may only catch his breath.</summary>
    private const float Flees = 2.5f;

    private const int Ways = 24;

    /// <summary>Metres beside his middle at which one still sees somebody.</summary>
    private const float Width = 0.7f;

    /// <summary>What a view is worth in which both stand at the edge of the picture.</summary>
    private const float Crowded = 0.75f;

    /// <summary>What a post before one of them takes away.</summary>
    private const float PostInView = 0.6f;

    /// <summary>Metres that the lens stands beside him, and how wide the way past lampposts has to be.</summary>
    private const float AtShoulder = 0.8f, PastPosts = 0.25f;

    private readonly Collider[] inTheWay = new Collider[1];
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float rested, sinceLook, rate, speed, roomySide = 1, sinceFlight = Flees;

    /// <summary>In degrees, where the hand has left the view.</summary>
    private float chosen;

    private float? goal;
    private Vector3 last;

    /// <summary>1 where the player himself hides his opponent, and one has to look over his shoulder.</summary>
    public float Over { get; private set; }

    public void Reset() => (rested, rate, goal, Over, sinceFlight) = (0, 0, null, 0, Flees);

    /// <summary>By how many radians to turn in this move.</summary>
    /// <param name="heading">In radians, where the view looks.</param>
    /// <param name="walks">The keys take him somewhere, even if something holds him up.</param>
    /// <param name="shoulder">1 where it looks over the right one, −1 over the left one: on that side the picture has room.</param>
    public float Follow(Transform? followTransform, Vector3 head, float heading, bool isHandAtRest, bool walks, FightView fight, float shoulder, float deltaTime)
    {
        roomySide = shoulder;
        var step = (head - last) with { Y = 0 };
        speed = Maths.Lerp(speed, MathF.Min(10, step.Length() / deltaTime), MathF.Min(1, deltaTime * 5));
        last = head;
        rested = isHandAtRest ? rested + deltaTime : 0;
        var hides = fight.Opponent is { } foe ? 1 - Seen(Aside(heading * Maths.ToDegrees, foe.Position - head)) : 0;
        Over = Maths.Lerp(Over, hides, 1 - MathF.Exp(-deltaTime / RiseTime));
        if (!isHandAtRest || !fight.IsOn) chosen = heading * Maths.ToDegrees;
        var isUnderway = walks || speed > Runs;
        sinceFlight = fight.IsStriking ? Flees : speed > Runs && fight.Shooter is { } enemy && Vector3.Dot(enemy.Position - head, step) < 0 ? 0 : sinceFlight + deltaTime;
        if (rested < Patience || fight.Opponent is not { } opponent || sinceFlight < Flees
            || isUnderway && !(speed > Runs && Vector3.Distance(opponent.Position + Vector3.UnitY, head) < Meets && Vector3.Dot(opponent.Position - head, step) > 0))
        {
            (rate, goal, sinceLook) = (0, null, LookTime);
            return 0;
        }
        if ((sinceLook += deltaTime) >= LookTime)
        {
            sinceLook = 0;
            Look(followTransform, head, heading * Maths.ToDegrees, opponent.Position + Vector3.UnitY, fight);
        }
        if (goal is not { } wanted) return 0;
        var now = heading * Maths.ToDegrees;
        return (Maths.SmoothDampAngle(now, wanted, ref rate, TurnTime, deltaTime, Fastest) - now) * Maths.ToRadians;
    }

    private void Look(Transform? followTransform, Vector3 head, float heading, Vector3 opponent, FightView fight)
    {
        var back = MathF.Max(Ample, fight.Distance);
        var from = goal ?? heading;
        float room;
        var (best, most) = (0f, Rate(from) + WorthIt);
        if (most > GoodEnough + WorthIt) return;
        // With a wall at its back any view is better.
        var farthest = fight.Places.Count > 1 && room > 0.5f ? Farthest : 180;
        for (var i = 1; i < Ways; i++)
        {
            var way = from + i * 360f / Ways;
            if (MathF.Abs(Maths.DeltaAngle(chosen, way)) > farthest) continue;
            var rating = Rate(way) - MathF.Abs(Maths.DeltaAngle(heading, way)) * Effort;
            if (rating > most) (best, most) = (i, rating);
        }
        if (best > 0) goal = from + best * 360f / Ways;

        float Rate(float way)
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, way, 0));
            var aside = Aside(way, opponent - head);
            // Beyond a right angle the other one stands before the lens.
            var seen = (0.4f + 0.6f * Seen(aside)) * Maths.InverseLerp(95, 70, MathF.Abs(aside)) * (aside * roomySide > 0 ? 1 : Crowded);
            probed.Set(head, Maths.LookRotation(ahead));
            dummy.SetPosture(probed);
            var lens = dummy.GetReachable(followTransform, head, head - ahead * back);
            room = Maths.InverseLerp(Scarce, Ample, Vector3.Distance(lens, head));
            if (room < 1 && openWall.LooksOut(head - ahead * back, head)) room = 1;
            // A pillar between the lens and him hides him as well as any back.
            if (Vector3.Distance(dummy.GetReachable(followTransform, lens, opponent), opponent) > Width) seen *= 0.3f;
            var eye = lens + Vector3.Transform(Vector3.UnitX, Maths.Euler(0, way, 0)) * (AtShoulder * roomySide);
            if (IsBehindPost(eye, head) || IsBehindPost(eye, opponent)) seen -= PostInView;
            var covered = 0f;
            foreach (var other in fight.Places)
                if (((other - head) with { Y = 0 }) is var off && off.LengthSquared() < Ample * Ample) covered += Maths.InverseLerp(30, 10, Maths.Angle(-ahead, off));
            // A fight is not to be seen before a shop window that fills the picture.
            var outlook = Maths.InverseLerp(Scarce, Outlook, Vector3.Distance(dummy.GetReachable(followTransform, head, head + ahead * Outlook), head));
            return seen + room * 1.6f + outlook * 0.4f - MathF.Min(1, covered * 0.5f);
        }
    }

    private bool IsBehindPost(Vector3 eye, Vector3 who) => Physics.Overlap(Form.Capsule(eye, Maths.Lerp(eye, who, 0.8f), PastPosts), inTheWay, posts) > 0;

    /// <summary>In degrees, to the right of the view.</summary>
    private static float Aside(float heading, Vector3 way) => Maths.DeltaAngle(heading, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees);

    /// <summary>Right behind the player nobody is seen.</summary>
    private static float Seen(float aside) => Maths.InverseLerp(5, 25, MathF.Abs(aside));
}
