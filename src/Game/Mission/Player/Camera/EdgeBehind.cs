namespace Ostrel.Zelkor.Mission;

/// <summary>Where the ground ends behind somebody, at a quay or on a roof, a low camera would see nothing but its edge.</summary>
internal sealed class EdgeBehind(ICameraDummy dummy)
{
    /// <summary>In metres.</summary>
    private const float
        AboveGround = 0.1f, // the lens
        Depth = 4, // below his head: deeper ground is not his
        Step = 2.2f; // a smaller one is no edge

    /// <summary>Metres above his feet from which a quay behind which the camera stands is seen as one, and from his head to the lens below that.</summary>
    private const float Low = 1.1f, NearEdge = 2.8f;

    private float offLand;

    /// <param name="feet">Of whom it follows.</param>
    /// <param name="matters">Otherwise he is where no ground is.</param>
    public Vector3 Avoid(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place, bool matters, float deltaTime) =>
        StayOnLand(followTransform, feet, head, matters ? StayAbove(followTransform, feet, head, place) : place, matters, deltaTime);

    /// <summary>From low above the water behind him a quay is but a line below his feet: there the camera comes nearer, and higher.</summary>
    private Vector3 StayOnLand(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place, bool matters, float deltaTime)
    {
        var height = place.Y - feet.Y;
        offLand = Maths.MoveTowards(offLand, matters && height < Low && IsOut(followTransform, place) ? 1 : 0, deltaTime * 3);
        if (offLand == 0 || height >= Low) return place;
        var near = Vector3.Lerp(head, place, MathF.Min(1, NearEdge / Vector3.Distance(head, place)));
        near.Y = MathF.Max(near.Y, feet.Y + Low);
        return Vector3.Lerp(place, near, offLand * Maths.Clamp01((Low - height) / (Low - AboveGround)));
    }

    /// <summary>Looking up brings the camera near the ground. Where that ends behind him it stays as high as if it went on.</summary>
    private Vector3 StayAbove(Transform? followTransform, Vector3 feet, Vector3 head, Vector3 place)
    {
        if (place.Y > feet.Y + AboveGround) return place;
        var floor = dummy.GetReachable(followTransform, head, head - new Vector3(0, Depth, 0)).Y + AboveGround;
        if (floor <= head.Y - Depth + AboveGround * 2 || place.Y >= floor || head.Y <= floor) return place;
        var end = Vector3.Lerp(head, place, (head.Y - floor) / (head.Y - place.Y));
        return IsOut(followTransform, end) ? end : place;
    }

    /// <summary>No ground lies below.</summary>
    private bool IsOut(Transform? followTransform, Vector3 place) => dummy.GetReachable(followTransform, place, place - new Vector3(0, Step, 0)).Y < place.Y - Step + 0.01f;
}
