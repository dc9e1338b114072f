namespace Ostrel.Zelkor.Mission;

/// <summary>What somebody has in his hand. When that opens it falls to the ground.</summary>
public sealed class CarriedThing : Component, IInitable
{
    internal Body Body = null!;
    internal Collider[] Colliders = [];

    public void Init() { }

    /// <summary>The next one to take it up holds it fast.</summary>
    public void DeInit() => Free(false);

    public void Fall(Vector3 velocity)
    {
        Object.SetParent(null);
        Free(true);
        (Body.Velocity, Body.AngularVelocity) = (velocity, World.Current.Random.OnSphere() * 2);
    }

    private void Free(bool isFree)
    {
        foreach (var collider in Colliders) collider.IsEnabled = isFree;
        Body.IsEnabled = isFree;
    }
}
