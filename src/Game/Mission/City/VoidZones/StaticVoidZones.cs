/*
 * Describes the shapes of harmful ground placed in a location, which VoidZoneManager turns into
 * running zones through the IBox or ISphere that each shape implements.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Ground of a location that always hurts, such as lava.</summary>
public abstract class StaticVoidZone : Component, ITopology
{
    internal string voidZoneName = "";

    public Matrix4x4 LocalToWorldMatrix => Transform.LocalToWorldMatrix();

    public string GetVoidZoneName() => voidZoneName;
    public abstract bool ContainsWorldPoint(Vector3 value);
}

public sealed class VoidZoneBox : StaticVoidZone, IBox
{
    /// <summary>
    /// The centre is in the object's own space. VoidZoneManager moves it into the world with
    /// LocalToWorldMatrix and multiplies the size by that matrix's scale.
    /// </summary>
    internal Vector3 size = Vector3.One, center;

    public Vector3 Size => size;
    public Vector3 Center => center;
    public Quaternion Rotation => Transform.Rotation;

    /// <summary>
    /// The call with two arguments goes to another overload, so this does not call itself.
    /// </summary>
    public override bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);
}

public sealed class VoidZoneSphere : StaticVoidZone, ISphere
{
    internal float radius = 1;
    internal Vector3 center;

    public float Radius => radius;
    public Vector3 Center => center;

    public override bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);
}

public sealed class VoidZoneHelper : SectorHelper<StaticVoidZone>;
