namespace Ostrel.Engine;

/// <summary>Tells when spheres that stand still enter or leave a camera's view. Walls are ignored. It must be on the camera's object.</summary>
public sealed class SphereWatch(IReadOnlyList<(Vector3 Centre, float Radius)> spheres) : Behaviour
{
    private readonly bool[] seen = new bool[spheres.Count];

    /// <summary>Raised with the index of a sphere, and whether it is now in view.</summary>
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
