namespace Ostrel.Zelkor.Mission;

public static class TopologyExtension
{
    /// <summary>Whether a point of the world lies in a ball that is given in the object's space.</summary>
    public static bool ContainsWorldPoint(this ISphere sphere, Transform objectTransform, Vector3 value) =>
        (objectTransform.ToLocal(value) - sphere.Center).Length() < MathF.Abs(sphere.Radius);

    /// <summary>Whether a point of the world lies in a box that is given in the object's space.</summary>
    public static bool ContainsWorldPoint(this IBox box, Transform objectTransform, Vector3 value)
    {
        var offset = Vector3.Abs(objectTransform.ToLocal(value) - box.Center);
        var half = Vector3.Abs(box.Size) / 2;
        return offset.X < half.X && offset.Y < half.Y && offset.Z < half.Z;
    }

    public static Matrix4x4 LocalToWorldMatrix(this Transform transform)
    {
        var matrix = Matrix4x4.CreateScale(transform.Scale) * Matrix4x4.CreateFromQuaternion(transform.Rotation);
        matrix.Translation = transform.Position;
        return matrix;
    }
}
