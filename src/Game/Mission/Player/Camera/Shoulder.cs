namespace Ostrel.Zelkor.Mission;

/// <summary>Which shoulder one looks over: the right one, unless a wall beside or behind it leaves more room on the left, or he himself hides whoever fires at him.</summary>
internal sealed class Shoulder(ICameraDummy dummy)
{
    /// <summary>Metres beside the head: with less the view changes sides, with more it changes back.</summary>
    private const float Scarce = 0.75f, Ample = 1.1f;

    /// <summary>Metres that the other side must have more.</summary>
    private const float Better = 0.2f;

    /// <summary>Seconds between two looks, before it changes back, and for most of the way across.</summary>
    private const float LookTime = 0.1f, Patience = 0.6f, CrossTime = 0.12f;

    /// <summary>Metres beside the line from the lens to an opponent within which his back hides him, and how much further off it must be from the other side.</summary>
    private const float Hides = 0.35f, Clearly = 0.2f;

    /// <summary>Seconds for which somebody must be hidden, and between two changes for his sake.</summary>
    private const float Notices = 0.3f, Rests = 1.5f;

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float wanted = 1, leader = 1, sinceLook, free, hidden;
    private bool isForOpponent;

    /// <summary>1 for the right one, −1 for the left one.</summary>
    public float Side { get; private set; } = 1;

    public void Reset() => (wanted, leader, Side, free, hidden, isForOpponent) = (1, 1, 1, 0, 0, false);

    /// <param name="mayChange">Otherwise it goes back to the right one.</param>
    /// <param name="opponent">Whom the view must not lose behind his back.</param>
    /// <param name="lens">Metres back and aside.</param>
    /// <param name="isAiming">Then nothing but a wall moves the crosshair.</param>
    public void Follow(Transform? followTransform, Vector3 head, Quaternion rotation, bool mayChange, Vector3? opponent, Vector2 lens, bool isAiming, float deltaTime)
    {
        if (!mayChange) wanted = 1;
        else if ((sinceLook += deltaTime) >= LookTime)
        {
            var right = Maths.Normalise(Vector3.Transform(Vector3.UnitX, rotation) with { Y = 0 });
            probed.Set(head, rotation);
            dummy.SetPosture(probed);
            var back = Vector3.Cross(Vector3.UnitY, right);
            var room = Feel(right, back);
            var other = room < Ample ? Feel(-right, back) : 0;
            free = room >= Ample || room > other + Better ? free + sinceLook : 0;
            hidden = opponent is not null && !isAiming && Past(wanted) < Hides ? hidden + sinceLook : MathF.Min(0, hidden + sinceLook);
            if (room < Scarce && other > room + Better) (wanted, isForOpponent) = (-1, false);
            else if (hidden > Notices && Past(-wanted) > Hides + Clearly && Feel(-wanted * right, back) > Scarce) (wanted, hidden, isForOpponent) = (-wanted, -Rests, true);
            else if (free > Patience && !(isForOpponent && (isAiming || opponent is not null))) (wanted, isForOpponent) = (1, false);
            sinceLook = 0;

            // How far beside the player one would look past him at the opponent.
            float Past(float side)
            {
                var eye = head + back * lens.X + right * (lens.Y * side);
                return Vector3.Cross((head - eye) with { Y = 0 }, Maths.Normalise((opponent!.Value - eye) with { Y = 0 })).Length();
            }
        }
        var left = MathF.Exp(-deltaTime / CrossTime);
        leader = wanted + (leader - wanted) * left;
        Side = leader + (Side - leader) * left;

        // Where the lens goes: aside and back.
        float Feel(Vector3 way, Vector3 back) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + (way + back) * Ample) - head, way) + 0.01f;
    }
}
