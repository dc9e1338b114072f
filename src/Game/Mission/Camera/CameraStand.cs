namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the camera a free place behind a target, for one mode.</summary>
/// <param name="growTime">Seconds that it takes to go most of the way back after a wall.</param>
internal sealed class CameraStand(CameraBehaviourReferences references, float growTime = 0.3f)
{
    private const float AsideTime = 0.12f;

    private readonly ICameraDummy dummy = references.CameraDummy;
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float share, lastRoom;
    private float near;
    private float slant, lastFound;
    private bool isFresh;

    /// <summary>Begins with all the room there is.</summary>
    public void Reset()
    {
        near = references.CameraManager.CurrentNearCamera().Near;
        share = lastRoom = 1;
        isFresh = true;
    }

    /// <summary>
    /// Behind a point that has room around it, so many metres back against the view and aside to its right. Walls bring it
    /// nearer at once or lead it aside; after them it goes back gently.
    /// </summary>
    public Vector3 Behind(Transform? followTransform, Vector3 point, Quaternion rotation, float distance, float deltaTime, float aside = 0)
    {
        var (right, view) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitZ, rotation));
        // Only the nearest plane must be free. Nobody sees what the eye behind it stands in.
        var length = MathF.Max(0.01f, distance - near);
        Probe(point, rotation);
        point = dummy.GetReachable(followTransform, point, point);
        FollowSlant(dummy.FindWayAside(followTransform, point, length, aside / length), deltaTime);

        var way = (right * slant - view) * length;
        Probe(point + way - view * near, rotation);
        var room = dummy.PostureIsClear(followTransform, point, out var obstacleOffset) ? 1 : 1 - obstacleOffset / way.Length();
        var part = Follow(room, deltaTime);
        return GoBeside(followTransform, point + way * part, right * aside * (1 - part)) - view * near;
    }

    /// <summary>What comes close to a head has to look past it: over one shoulder, or over the other where a wall is.</summary>
    private Vector3 GoBeside(Transform? followTransform, Vector3 place, Vector3 aside)
    {
        if (aside.LengthSquared() < 0.0001f) return place;
        var beside = dummy.GetReachable(followTransform, place, place + aside);
        var missing = 1 - Vector3.Dot(beside - place, aside) / aside.LengthSquared();
        return missing < 0.01f ? beside : Maths.Lerp(beside, dummy.GetReachable(followTransform, place, place - aside), Maths.SmoothStep(0, 1, missing * 1.5f));
    }

    private void Probe(Vector3 place, Quaternion rotation)
    {
        probed.Set(place, rotation);
        dummy.SetPosture(probed);
    }

    // What is followed changes during the move, so its middle counts: then the length of moves does not matter.
    private void FollowSlant(float found, float deltaTime)
    {
        slant = isFresh ? found : Maths.Lerp(slant, (lastFound + found) / 2, 1 - MathF.Exp(-deltaTime / AsideTime));
        (lastFound, isFresh) = (found, false);
    }

    private float Follow(float room, float deltaTime)
    {
        var middle = (MathF.Min(lastRoom, room) + room) / 2;
        lastRoom = room;
        return share = share >= room ? room : MathF.Min(room, share + MathF.Max(0, middle - share) * (1 - MathF.Exp(-deltaTime / growTime)));
    }
}
