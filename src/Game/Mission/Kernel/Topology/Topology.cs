namespace Ostrel.Zelkor.Mission;

/// <summary>A piece of space.</summary>
public interface ITopology
{
    Matrix4x4 LocalToWorldMatrix { get; }
    bool ContainsWorldPoint(Vector3 value);
}

/// <summary>A box. Its size and centre are in the space of its matrix.</summary>
public interface IBox : ITopology
{
    Vector3 Size { get; }
    Quaternion Rotation { get; }
    Vector3 Center { get; }
}

/// <summary>A ball. Its centre and radius are in the space of its matrix.</summary>
public interface ISphere : ITopology
{
    Vector3 Center { get; }
    float Radius { get; }
}

/// <summary>A ball that stays where it was made.</summary>
public sealed class Sphere(Vector3 center, float radius) : ISphere
{
    public Vector3 Center { get; } = center;
    public float Radius { get; } = radius;
    public Matrix4x4 LocalToWorldMatrix => Matrix4x4.Identity;

    public bool ContainsWorldPoint(Vector3 value) => Vector3.Distance(value, Center) < Radius;
}
