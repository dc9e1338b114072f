namespace Ostrel.Zelkor.Mission;

/// <summary>Which shoulder one looks over: the right one, unless a wall beside or behind it leaves more room on the left.</summary>
internal sealed class Shoulder(ICameraDummy dummy)
{
    /// <summary>Metres beside the head: with less the view changes sides, with more it changes back.</summary>
    private const float Scarce = 0.75f, Ample = 1.1f;

    /// <summary>Metres that the other side must have more.</summary>
    private const float Better = 0.2f;

    /// <summary>Seconds between two looks, before it changes back, and for most of the way across.</summary>
    private const float LookTime = 0.1f, Patience = 0.6f, CrossTime = 0.12f;

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float wanted = 1, leader = 1, sinceLook, free;

    /// <summary>1 for the right one, −1 for the left one.</summary>
    public float Side { get; private set; } = 1;

    public void Reset() => (wanted, leader, Side, free) = (1, 1, 1, 0);

    /// <param name="mayChange">Otherwise it goes back to the right one.</param>
    public void Follow(Transform? followTransform, Vector3 head, Quaternion rotation, bool mayChange, float deltaTime)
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
            if (room < Scarce && other > room + Better) wanted = -1;
            else if (free > Patience) wanted = 1;
            sinceLook = 0;
        }
        var left = MathF.Exp(-deltaTime / CrossTime);
        leader = wanted + (leader - wanted) * left;
        Side = leader + (Side - leader) * left;

        // Where the lens goes: aside and back.
        float Feel(Vector3 way, Vector3 back) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + (way + back) * Ample) - head, way) + 0.01f;
    }
}
