namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Turns the view in a fist fight, in which the player has no time to look around. While the mouse rests, it turns to where both he and his opponent
/// can be seen and no wall is behind the camera. A view that is good enough stays.
/// </summary>
internal sealed class SideView(ICameraDummy dummy, OpenWall openWall, LayerMask posts)
{
    /// <summary>In seconds.</summary>
    private const float
        Patience = 0.25f, // for which the mouse must have rested
        LookTime = 0.2f, // between two looks
        TurnTime = 0.3f; // for most of the way there

    /// <summary>How much better another view must be for the camera to turn there.</summary>
    private const float WorthIt = 0.2f;

    /// <summary>What each degree of turning takes away from a view's value. After a wide turn the player has lost his bearings.</summary>
    private const float Effort = 1 / 240f;

    /// <summary>
    /// Degrees by which the view turns at most from where the player left it, if he has several opponents. One of them could always be seen better from
    /// elsewhere, so without this limit the view would go on turning.
    /// </summary>
    private const float Farthest = 60;

    /// <summary>The highest speed of the turn, in degrees a second.</summary>
    private const float Fastest = 200;

    /// <summary>The value from which on no better view is looked for. The highest is 3.</summary>
    private const float GoodEnough = 2.75f;

    /// <summary>Metres behind the player.</summary>
    private const float
        Ample = 3.2f, // enough for the camera
        Scarce = 0.8f; // so little that the camera sees only the wall

    /// <summary>Metres before the player that are enough.</summary>
    private const float Outlook = 6;

    /// <summary>Seconds in which the camera goes most of the way up.</summary>
    private const float RiseTime = 0.35f;

    /// <summary>Metres a second. A player who runs faster wants to get somewhere, and his keys mean directions in the view, so it must not turn.</summary>
    private const float Runs = 2.5f;

    /// <summary>Metres. A player who runs at a nearer opponent reaches him before the turn could change his direction.</summary>
    private const float Meets = 3.2f;

    /// <summary>Seconds in which a player who has run from an opponent may only be resting. The view does not turn back.</summary>
    private const float Flees = 2.5f;

    private const int Ways = 24;

    /// <summary>Metres from the middle of an opponent within which a free line of sight shows him.</summary>
    private const float Width = 0.7f;

    /// <summary>The factor for a view in which the player and his opponent stand at the same edge of the picture.</summary>
    private const float Crowded = 0.75f;

    /// <summary>What a post before one of them takes away from a view's value.</summary>
    private const float PostInView = 0.6f;

    /// <summary>Metres.</summary>
    private const float
        AtShoulder = 0.8f, // from the player to the side, where the lens stands
        PastPosts = 0.25f; // from the line of sight to a post at least

    private readonly Collider[] inTheWay = new Collider[1];
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float rested, sinceLook, rate, speed, roomySide = 1, sinceFlight = Flees;

    /// <summary>The direction in which the player has left the view, in degrees.</summary>
    private float chosen;

    private float? goal;
    private Vector3 last;

    /// <summary>1 if the player hides his opponent, so that the camera must look over his shoulder; else 0.</summary>
    public float Over { get; private set; }

    public void Reset() => (rested, rate, goal, Over, sinceFlight) = (0, 0, null, 0, Flees);

    /// <summary>The radians by which to turn the view in this move.</summary>
    /// <param name="heading">The direction of the view, in radians.</param>
    /// <param name="walks">Whether the player holds keys to walk, even if something stops him.</param>
    /// <param name="shoulder">1 if the view is over the right shoulder, −1 if over the left one. On that side the picture has room.</param>
    public float Follow(Transform? followTransform, Vector3 head, float heading, bool isHandAtRest,
        bool walks, FightView fight, float shoulder, float deltaTime)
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
        sinceFlight = fight.IsStriking ? Flees : speed > Runs && fight.Shooter is { } enemy
            && Vector3.Dot(enemy.Position - head, step) < 0 ? 0 : sinceFlight + deltaTime;
        if (rested < Patience || fight.Opponent is not { } opponent || sinceFlight < Flees
            || isUnderway
            && !(speed > Runs && Vector3.Distance(opponent.Position + Vector3.UnitY, head) < Meets && Vector3.Dot(opponent.Position - head, step) > 0))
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
        var back = MathF.Max(Ample, fight.GiantDistance);
        var from = goal ?? heading;
        float room;
        var (best, most) = (0f, Rate(from) + WorthIt);
        if (most > GoodEnough + WorthIt) return;
        // With a wall behind the camera, every other view is better.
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
            // Beyond a right angle the opponent stands before the lens.
            var seen = (0.4f + 0.6f * Seen(aside)) * Maths.InverseLerp(95, 70, MathF.Abs(aside)) * (aside * roomySide > 0 ? 1 : Crowded);
            probed.Set(head, Maths.LookRotation(ahead));
            dummy.SetPosture(probed);
            var lens = dummy.GetReachable(followTransform, head, head - ahead * back);
            room = Maths.InverseLerp(Scarce, Ample, Vector3.Distance(lens, head));
            if (room < 1 && openWall.LooksOut(head - ahead * back, head)) room = 1;
            // A pillar between the lens and the opponent hides him, too.
            if (Vector3.Distance(dummy.GetReachable(followTransform, lens, opponent), opponent) > Width) seen *= 0.3f;
            var eye = lens + Vector3.Transform(Vector3.UnitX, Maths.Euler(0, way, 0)) * (AtShoulder * roomySide);
            if (IsBehindPost(eye, head) || IsBehindPost(eye, opponent)) seen -= PostInView;
            var covered = 0f;
            foreach (var other in fight.Places)
                if (((other - head) with { Y = 0 }) is var off && off.LengthSquared() < Ample * Ample)
                    covered += Maths.InverseLerp(30, 10, Maths.Angle(-ahead, off));
            // A shop window close behind the two would fill the picture.
            var outlook = Maths.InverseLerp(Scarce, Outlook, Vector3.Distance(dummy.GetReachable(followTransform, head, head + ahead * Outlook), head));
            return seen + room * 1.6f + outlook * 0.4f - MathF.Min(1, covered * 0.5f);
        }
    }

    private bool IsBehindPost(Vector3 eye, Vector3 who) => Physics.Overlap(Form.Capsule(eye, Maths.Lerp(eye, who, 0.8f), PastPosts), inTheWay, posts) > 0;

    /// <summary>Degrees from the view to this direction, to the right positive.</summary>
    private static float Aside(float heading, Vector3 way) => Maths.DeltaAngle(heading, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees);

    /// <summary>How well somebody can be seen past the player, from 0 to 1. Straight behind him nobody can.</summary>
    private static float Seen(float aside) => Maths.InverseLerp(5, 25, MathF.Abs(aside));
}
