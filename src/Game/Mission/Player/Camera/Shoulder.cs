namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Chooses the shoulder over which the camera looks. It is the right one, unless a wall leaves more room on the left, or the player blocks
/// the view of an opponent who shoots at him. In a narrow lane the camera goes behind his head instead.
/// </summary>
internal sealed class Shoulder(ICameraDummy dummy)
{
    /// <summary>Metres of room to the side of the head.</summary>
    private const float
        Scarce = 0.75f, // with less room the view changes sides
        ScarceInGunfight = 0.5f, // the same in a gunfight
        Ample = 1.1f; // with more room it changes back

    /// <summary>The view changes sides for a wall only if the other side has at least this many metres more.</summary>
    private const float Better = 0.2f;

    /// <summary>Seconds.</summary>
    private const float
        LookTime = 1 / 60f, // between two looks, at any frame rate
        Patience = 0.6f, // before it changes back
        CrossTime = 0.12f; // for most of the way to the other shoulder

    /// <summary>Metres from the player's head to the line of sight to an opponent.</summary>
    private const float
        Hides = 0.35f, // with less, the player blocks the view of him
        Clearly = 0.2f; // the other shoulder must offer this much more than that

    /// <summary>Seconds for which the view of the opponent must be blocked before the camera changes sides.</summary>
    private const float Notices = 0.3f;

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private (Vector3 Head, Quaternion Rotation)? last;
    private ShareGlide left, behind;
    private float wanted = 1, sinceLook, free, hidden;
    private bool isForOpponent, isLane;

    /// <summary>1 for the right shoulder, −1 for the left one.</summary>
    public float Side => 1 - 2 * left.Share;

    /// <summary>0 over a shoulder, 1 behind the player's head, because a lane has no room over either shoulder.</summary>
    public float Behind => behind.Share;

    public void Reset() => (last, left, behind, wanted, sinceLook, free, hidden, isForOpponent, isLane) =
        (null, default, default, 1, 0, 0, 0, false, false);

    /// <param name="mayChange">Whether the view may change sides. If not, it goes back to the right one.</param>
    /// <param name="opponent">An opponent whom the player's back must not hide.</param>
    /// <param name="lens">Metres from the head to the lens: back and aside.</param>
    /// <param name="isGunfight">
    /// In a gunfight the view changes sides only once for a hidden opponent, and otherwise only for a wall close to the shoulder.
    /// </param>
    /// <param name="isAiming">While the player aims, only a wall changes sides, because the crosshair moves with the view.</param>
    /// <param name="looksOut">Whether the camera looks out of a house from inside the wall behind the player. Then this wall does not matter.</param>
    public void Follow(Transform? followTransform, Vector3 head, Quaternion rotation, bool mayChange, Vector3? opponent,
        Vector2 lens, bool isGunfight, bool isAiming, bool looksOut, float deltaTime)
    {
        if (!mayChange) (wanted, isLane) = (1, false);
        var before = last ?? (head, rotation);
        last = (head, rotation);
        for (var time = 0f; ;)
        {
            var wait = MathF.Min(LookTime - sinceLook, deltaTime - time);
            left.Follow(wanted < 0 ? 1 : 0, CrossTime, wait);
            behind.Follow(isLane ? 1 : 0, CrossTime, wait);
            (time, sinceLook) = (time + wait, sinceLook + wait);
            if (sinceLook < LookTime - 0.00001f) return;
            sinceLook = 0;
            var share = time / deltaTime;
            if (mayChange) Look(followTransform, Maths.Lerp(before.Head, head, share), Maths.Slerp(before.Rotation, rotation, share),
                opponent, lens, isGunfight, isAiming, looksOut);
        }
    }

    private void Look(Transform? followTransform, Vector3 head, Quaternion rotation, Vector3? opponent,
        Vector2 lens, bool isGunfight, bool isAiming, bool looksOut)
    {
        var right = Maths.Normalise(Vector3.Transform(Vector3.UnitX, rotation) with { Y = 0 });
        var back = Vector3.Cross(Vector3.UnitY, right);
        probed.Set(head, rotation);
        dummy.SetPosture(probed);
        var room = Feel(wanted * right);
        var other = wanted < 0 || room < Ample ? Feel(-wanted * right) : 0;
        isLane = !isGunfight && opponent is null && MathF.Max(room, other) < (isLane ? Ample : Scarce)
            && Back(0) > Back(wanted * lens.Y) + (isLane ? 0 : Better);
        free = wanted < 0 && !isGunfight && (other >= Ample || other > room + Better) ? free + LookTime : 0;
        hidden = opponent is not null && !isAiming && Past(wanted) < Hides ? hidden + LookTime : 0;
        isForOpponent &= isGunfight || opponent is not null;
        if (!looksOut && room < (isGunfight ? ScarceInGunfight : Scarce) && other > room + Better) wanted = -wanted;
        else if (!isForOpponent && hidden > Notices && Past(-wanted) > Hides + Clearly && Feel(-wanted * right) > Scarce)
            (wanted, isForOpponent) = (-wanted, true);
        else if (!isForOpponent && free > Patience) wanted = 1;

        // Metres to the side that are free for the lens, which also goes back.
        float Feel(Vector3 way) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + (way + back) * Ample) - head, way) + 0.01f;

        // Metres that are free for the lens behind the head, if it stands so far aside.
        float Back(float aside) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + back * lens.X + right * aside) - head, back);

        // Metres from the player's head to the line of sight to the opponent.
        float Past(float side)
        {
            var eye = head + back * lens.X + right * (lens.Y * side);
            return Vector3.Cross((head - eye) with { Y = 0 }, Maths.Normalise((opponent!.Value - eye) with { Y = 0 })).Length();
        }
    }
}
