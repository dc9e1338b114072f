namespace Ostrel.Zelkor.Mission;

/// <summary>If a wall behind the player leaves no room for the camera, the camera goes up along the wall and looks down over his head.</summary>
internal sealed class HighView(ICameraDummy dummy)
{
    /// <summary>In degrees, downwards.</summary>
    public const float MostTilt = 55;

    /// <summary>Metres behind the head.</summary>
    private const float
        Ample = 1.9f, // with more room the view stays as it is
        Scarce = 0.4f; // with less room the camera is as high as it gets

    /// <summary>Metres above the head.</summary>
    private const float
        MostLift = 1, // that the camera rises at most
        LeastLift = 0.25f; // that must be free for it to rise at all

    /// <summary>Metres above the head in a fight, so that the player sees all his opponents.</summary>
    private const float FightLift = 1.8f;

    /// <summary>Seconds in which the camera goes most of the way.</summary>
    private const float GlideTime = 0.25f;

    /// <summary>Seconds between two looks for a wall. They come at the same pace at any frame rate, so that the view is always the same.</summary>
    private const float LookInterval = 1 / 30f;

    /// <summary>
    /// Two directions past a thing behind the player. If there is room in one of them, the thing is only a post, and the camera goes round it.
    /// </summary>
    private static readonly Quaternion toTheLeft = Maths.Euler(0, -40, 0), toTheRight = Maths.Euler(0, 40, 0);

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private ShareGlide need, rise;
    private (float Needed, float Free) found;
    private (Vector3 Head, Quaternion Rotation)? last;
    private float sinceLook, most = MostLift;

    /// <summary>How little room there is behind the player: 0 for enough, 1 for none.</summary>
    public float Need => need.Share;

    /// <summary>How high the camera is: 0 for its usual place, 1 for the highest.</summary>
    public float Share => rise.Share;

    public float Lift => most * Share;

    public void Reset() => (need, rise, found, last, sinceLook, most) = (default, default, default, null, 0, MostLift);

    /// <param name="mayRise">Whether the camera may rise. If not, only <see cref="Need"/> is kept up to date.</param>
    public void Follow(Transform? followTransform, Vector3 head, Quaternion rotation, bool mayRise, bool isFight, float deltaTime)
    {
        most = Maths.Lerp(most, isFight ? FightLift : MostLift, 1 - MathF.Exp(-deltaTime / GlideTime));
        var before = last ?? (head, rotation);
        last = (head, rotation);
        for (var time = 0f; ;)
        {
            var wait = MathF.Min(LookInterval - sinceLook, deltaTime - time);
            need.Follow(found.Needed, GlideTime, wait);
            rise.Follow(mayRise ? found.Needed * found.Free : 0, GlideTime, wait);
            (time, sinceLook) = (time + wait, sinceLook + wait);
            if (sinceLook < LookInterval - 0.00001f) return;
            sinceLook = 0;
            var share = time / deltaTime;
            found = mayRise || isFight ? Look(followTransform, Maths.Lerp(before.Head, head, share), Maths.Slerp(before.Rotation, rotation, share)) : default;
        }
    }

    private (float Needed, float Free) Look(Transform? followTransform, Vector3 head, Quaternion rotation)
    {
        // Found from the view's right, because a view straight down has no level direction ahead.
        var back = Maths.Normalise(Vector3.Cross(Vector3.UnitY, Vector3.Transform(Vector3.UnitX, rotation)));
        probed.Set(head, Maths.LookRotation(-back));
        dummy.SetPosture(probed);
        var room = Feel(back);
        if (room < Ample) room = MathF.Max(room, MathF.Min(Feel(Vector3.Transform(back, toTheLeft)), Feel(Vector3.Transform(back, toTheRight))));
        if (room >= Ample) return default;
        var lift = dummy.GetReachable(followTransform, head, head + Vector3.UnitY * most).Y - head.Y;
        return (Maths.InverseLerp(Ample, Scarce, room), Maths.InverseLerp(LeastLift, most, lift));

        float Feel(Vector3 way) => Vector3.Dot(dummy.GetReachable(followTransform, head, head + way * (Ample / Vector3.Dot(way, back))) - head, back) + 0.01f;
    }
}
