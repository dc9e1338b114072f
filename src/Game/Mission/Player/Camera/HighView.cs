namespace Ostrel.Zelkor.Mission;

/// <summary>
/// With a wall at his back there is no room behind a man, but above him there is: the camera goes up along the wall and looks
/// down over his head at whoever stands before him.
/// </summary>
internal sealed class HighView(ICameraDummy dummy)
{
    /// <summary>In degrees, downwards.</summary>
    public const float MostTilt = 55;

    /// <summary>Metres behind the head: with more the view stays as it is, with less it is as high as it gets.</summary>
    private const float Ample = 1.9f, Scarce = 0.4f;

    /// <summary>Metres above the head, and how much of it must be free for any of it to help.</summary>
    private const float MostLift = 1, LeastLift = 0.25f;

    /// <summary>In a fight one wants to see who else is there.</summary>
    private const float FightLift = 1.8f;

    /// <summary>Seconds that it takes to go most of the way.</summary>
    private const float GlideTime = 0.25f;

    /// <summary>Seconds between looks for a wall. The clock sets their pace and not the frames, or each frame rate had a view of its own.</summary>
    private const float LookInterval = 1 / 30f;

    /// <summary>A post is no wall: beside it there is room, and the camera goes round it.</summary>
    private static readonly Quaternion toTheLeft = Maths.Euler(0, -40, 0), toTheRight = Maths.Euler(0, 40, 0);

    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private ShareGlide need, rise;
    private (float Needed, float Free) found;
    private (Vector3 Head, Quaternion Rotation)? last;
    private float sinceLook, most = MostLift;

    /// <summary>0 with room enough behind him, 1 with none.</summary>
    public float Need => need.Share;

    /// <summary>0 for the usual view, 1 for the highest.</summary>
    public float Share => rise.Share;

    public float Lift => most * Share;

    public void Reset() => (need, rise, found, last, sinceLook, most) = (default, default, default, null, 0, MostLift);

    /// <param name="mayRise">Otherwise it only knows how little room there is.</param>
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
        // By its right hand, for a look straight down has no way ahead of its own.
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
