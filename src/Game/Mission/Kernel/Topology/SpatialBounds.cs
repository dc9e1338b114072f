/*
 * Gives boxes and balls in their object's own space. A world point is first taken into that space,
 * so the shape itself need not be turned or scaled for the test.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A box that goes with its object.</summary>
public class SpatialBounds : Component, IBox
{
    internal Vector3 size = Vector3.One, center;

    public Vector3 Size { get => size; set => size = value; }
    public Vector3 Center { get => center; set => center = value; }
    public Quaternion Rotation => Transform.Rotation;
    public virtual Matrix4x4 LocalToWorldMatrix => Transform.LocalToWorldMatrix();

    /// <summary>In the object's own space.</summary>
    public Bounds Value => new(center - size / 2, center + size / 2);

    /// <summary>
    /// With size (2, 2, 2) and centre (1, 0, 0), the local box runs from (0, -1, -1) to (2, 1, 1).
    /// </summary>
    public virtual bool ContainsWorldPoint(Vector3 value) => Value.Has(Transform.ToLocal(value));

    protected override void OnCheck() => Require(size.X > 0 && size.Y > 0 && size.Z > 0);
}

/// <summary>A ball that goes with its object.</summary>
public sealed class SphereComponent : Component, ISphere
{
    internal Vector3 center;
    internal float radius;

    public Vector3 Center => center;
    public float Radius => radius;
    public Matrix4x4 LocalToWorldMatrix => Transform.LocalToWorldMatrix();

    /// <summary>
    /// Two arguments select the extension method, so this does not call itself. A point exactly at
    /// the radius is outside.
    /// </summary>
    public bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);

    protected override void OnCheck() => Require(radius > 0);
}
