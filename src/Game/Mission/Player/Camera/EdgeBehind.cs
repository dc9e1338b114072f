namespace Ostrel.Zelkor.Mission;

/// <summary>Helps a low camera where the ground ends behind the player, at a quay or on a roof. It would see nothing but the edge there.</summary>
internal sealed class EdgeBehind(ICameraDummy dummy)
{
    /// <summary>In metres.</summary>
    private const float
        AboveGround = 0.1f, // between the lens and the ground
        Depth = 4, // below the head: deeper ground does not count
        Step = 2.2f; // down to the next ground: a smaller step is no edge

    private const float
        Low = 1.1f, // metres above the feet: a lower camera would see a quay only as an edge
        NearEdge = 2.8f; // metres from the head to the lens in that case

    private float offLand;

    /// <param name="feet">The feet of the target.</param>
    /// <param name="matters">Whether edges matter. They do not for a target in the air or in the water.</param>
    public Vector3 Avoid(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place, bool matters, float deltaTime) =>
        StayOnLand(followTransform, feet, head, matters ? StayAbove(followTransform, feet, head, place) : place, matters, deltaTime);

    /// <summary>From low above the water, a quay would hide all but a line of the player. So the camera comes nearer and higher.</summary>
    private Vector3 StayOnLand(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place, bool matters, float deltaTime)
    {
        var height = place.Y - feet.Y;
        offLand = Maths.MoveTowards(offLand, matters && height < Low && IsOut(followTransform, place) ? 1 : 0, deltaTime * 3);
        if (offLand == 0 || height >= Low) return place;
        var near = Vector3.Lerp(head, place, MathF.Min(1, NearEdge / Vector3.Distance(head, place)));
        near.Y = MathF.Max(near.Y, feet.Y + Low);
        return Vector3.Lerp(place, near, offLand * Maths.Clamp01((Low - height) / (Low - AboveGround)));
    }

    /// <summary>
    /// When the player looks up, the camera comes down near the ground. If the ground ends behind him, the camera stays as high as if there were
    /// ground.
    /// </summary>
    private Vector3 StayAbove(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place)
    {
        if (place.Y > feet.Y + AboveGround) return place;
        var floor = dummy.GetReachable(followTransform, head, head - new Vector3(0, Depth, 0)).Y + AboveGround;
        if (floor <= head.Y - Depth + AboveGround * 2 || place.Y >= floor || head.Y <= floor) return place;
        var end = Vector3.Lerp(head, place, (head.Y - floor) / (head.Y - place.Y));
        return IsOut(followTransform, end) ? end : place;
    }

    /// <summary>Whether there is no ground below the place.</summary>
    private bool IsOut(Transform? followTransform, Vector3 place) =>
        dummy.GetReachable(followTransform, place, place - new Vector3(0, Step, 0)).Y < place.Y - Step + 0.01f;
}
