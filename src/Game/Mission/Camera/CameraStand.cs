namespace Ostrel.Zelkor.Mission;

/// <summary>Finds the camera a free place around a target, for one mode.</summary>
/// <param name="growTime">Seconds that it takes to go most of the way back after a wall.</param>
internal sealed class CameraStand(CameraBehaviourReferences references, float growTime = 0.3f)
{
    private readonly ICameraDummy dummy = references.CameraDummy;
    private readonly CameraPosture probed = new(default, Quaternion.Identity);
    private float length, lastRoom;
    private float near;

    /// <summary>Begins with all the room there is.</summary>
    public void Reset()
    {
        near = references.CameraManager.CurrentNearCamera().Near;
        length = lastRoom = float.MaxValue;
    }

    /// <summary>A place beside another one. Where a wall leaves no room there, the view changes over to the other side.</summary>
    public Vector3 Beside(Transform? followTransform, Vector3 point, Vector3 aside, Quaternion rotation)
    {
        if (aside == Vector3.Zero) return point;
        Probe(point, rotation);
        var place = dummy.GetReachable(followTransform, point, point + aside);
        var missing = 1 - Vector3.Dot(place - point, aside) / aside.LengthSquared();
        return missing < 0.01f ? place : Maths.Lerp(place, dummy.GetReachable(followTransform, point, point - aside), Maths.SmoothStep(0, 1, missing * 1.5f));
    }

    /// <summary>Behind a place, so many metres back against the view; nearer at once where a wall stands, and gently back after it.</summary>
    public Vector3 Behind(Transform? followTransform, Vector3 point, Quaternion rotation, float distance, float deltaTime)
    {
        Probe(point, rotation);
        // Only the nearest plane must be free. Nobody sees what the eye behind it stands in.
        var way = dummy.GetPlaceBehind(followTransform, ref point, distance - near) - point;
        return point + Maths.Normalise(way) * Follow(way.Length(), deltaTime) - Vector3.Transform(Vector3.UnitZ, rotation) * near;
    }

    private void Probe(Vector3 point, Quaternion rotation)
    {
        probed.Set(point, rotation);
        dummy.SetPosture(probed);
    }

    private float Follow(float room, float deltaTime)
    {
        // The room changes during the move, so its middle counts: then the length of moves does not matter.
        var middle = (MathF.Min(lastRoom, room) + room) / 2;
        lastRoom = room;
        return length = length >= room ? room : MathF.Min(room, length + MathF.Max(0, middle - length) * (1 - MathF.Exp(-deltaTime / growTime)));
    }
}
