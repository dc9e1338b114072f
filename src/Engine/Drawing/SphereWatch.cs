namespace Ostrel.Engine;

/// <summary>
/// Watches many spheres that stand still and tells when a camera begins or ceases to see one, walls not considered. Put it
/// on the camera's object.
/// </summary>
public sealed class SphereWatch(IReadOnlyList<(Vector3 Centre, float Radius)> spheres) : Behaviour
{
    private readonly bool[] seen = new bool[spheres.Count];

    /// <summary>The sphere's number, and whether it is seen now.</summary>
    public event Action<int, bool>? Changed;

    protected internal override void OnLateFrame()
    {
        if (Get<CameraView>() is not { } camera) return;
        for (var i = 0; i < seen.Length; i++)
        {
            var isSeen = camera.Sees(spheres[i].Centre, spheres[i].Radius);
            if (isSeen == seen[i]) continue;
            seen[i] = isSeen;
            Changed?.Invoke(i, isSeen);
        }
    }
}
