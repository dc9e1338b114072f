namespace Ostrel.Zelkor.Mission;

/// <summary>Something that a person carries. When the hand opens, it falls to the ground.</summary>
public sealed class CarriedThing : Component, IInitable
{
    internal Body Body = null!;
    internal Collider[] Colliders = [];

    public void Init() { }

    /// <summary>Fixes the thing to the hand again, for the next person.</summary>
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
