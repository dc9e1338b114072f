namespace Ostrel.Zelkor.Mission;

/// <summary>Which shoulder one looks over: the right one, unless a wall beside or behind it leaves more room on the left, or he himself hides whoever fires at him.</summary>
internal sealed class Shoulder(ICameraDummy dummy)
{
    /// <summary>Metres beside the head.</summary>
    private const float
        Scarce = 0.75f, // with less the view changes sides
        ScarceInGunfight = 0.5f, // there only with much less
        Ample = 1.1f; // with more it changes back

    /// <summary>Metres that the other side must have more.</summary>
    private const float Better = 0.2f;

    /// <summary>In seconds.</summary>
    private const float
        LookTime = 1 / 60f, // between two looks: the clock sets their pace and not the frames
        Patience = 0.6f, // before it changes back
        CrossTime = 0.12f; // for most of the way across

    /// <summary>Metres beside the line from the lens to an opponent within which his back hides him, and how much further off it must be from the other side.</summary>
    private const float Hides = 0.35f, Clearly = 0.2f;

    /// <summary>Seconds for which somebody must be hidden.</summary>
    private const float Notices = 0.3f;

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private (Vector3 Head, Quaternion Rotation)? last;
    private ShareGlide left;
    private float wanted = 1, sinceLook, free, hidden;
    private bool isForOpponent;

    /// <summary>1 for the right one, −1 for the left one.</summary>
    public float Side => 1 - 2 * left.Share;

    public void Reset() => (last, left, wanted, sinceLook, free, hidden, isForOpponent) = (null, default, 1, 0, 0, 0, false);

    /// <param name="mayChange">Otherwise it goes back to the right one.</param>
    /// <param name="opponent">The one the view must not lose behind his back.</param>
    /// <param name="lens">Metres back and aside.</param>
    /// <param name="isGunfight">Then it changes once for whoever is hidden, and after that for nothing but a wall at the very shoulder.</param>
    /// <param name="isAiming">Then nothing but a wall moves the crosshair.</param>
    /// <param name="looksOut">The wall is behind him, and the view comes out of it.</param>
    public void Follow(Transform? followTransform, Vector3 head, Quaternion rotation, bool mayChange, Vector3? opponent, Vector2 lens, bool isGunfight, bool isAiming, bool looksOut, float deltaTime)
    {
        if (!mayChange) wanted = 1;
        var before = last ?? (head, rotation);
        last = (head, rotation);
        for (var time = 0f; ;)
        {
            var wait = MathF.Min(LookTime - sinceLook, deltaTime - time);
            left.Follow(wanted < 0 ? 1 : 0, CrossTime, wait);
            (time, sinceLook) = (time + wait, sinceLook + wait);
            if (sinceLook < LookTime - 0.00001f) return;
            sinceLook = 0;
            var share = time / deltaTime;
            if (mayChange) Look(followTransform, Maths.Lerp(before.Head, head, share), Maths.Slerp(before.Rotation, rotation, share), opponent, lens, isGunfight, isAiming, looksOut);
        }
    }

    private void Look(Transform? followTransform, Vector3 head, Quaternion rotation, Vector3? opponent, Vector2 lens, bool isGunfight, bool isAiming, bool looksOut)
    {
        var right = Maths.Normalise(Vector3.Transform(Vector3.UnitX, rotation) with { Y = 0 });
        var back = Vector3.Cross(Vector3.UnitY, right);
        probed.Set(head, rotation);
        dummy.SetPosture(probed);
        var room = Feel(wanted * right);
        var other = wanted < 0 || room < Ample ? Feel(-wanted * right) : 0;
        free = wanted < 0 && !isGunfight && (other >= Ample || other > room + Better) ? free + LookTime : 0;
        hidden = opponent is not null && !isAiming && Past(wanted) < Hides ? hidden + LookTime : 0;
        isForOpponent &= isGunfight || opponent is not null;
        if (!looksOut && room < (isGunfight ? ScarceInGunfight : Scarce) && other > room + Better) wanted = -wanted;
        else if (!isForOpponent && hidden > Notices && Past(-wanted) > Hides + Clearly && Feel(-wanted * right) > Scarce) (wanted, isForOpponent) = (-wanted, true);
        else if (!isForOpponent && free > Patience) wanted = 1;

        // Where the lens goes: aside and back.
        float Feel(Vector3 way) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + (way + back) * Ample) - head, way) + 0.01f;

        // How far beside the player one would look past him at the opponent.
        float Past(float side)
        {
            var eye = head + back * lens.X + right * (lens.Y * side);
            return Vector3.Cross((head - eye) with { Y = 0 }, Maths.Normalise((opponent!.Value - eye) with { Y = 0 })).Length();
        }
    }
}
