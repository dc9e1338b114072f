namespace Ostrel.Zelkor.Mission;

/// <summary>A box of water in a location.</summary>
public abstract class WaterBounds : SpatialBounds, IWaterBounds
{
    public Vector3 Extents => Size / 2;

    public abstract bool Contains(Vector3 worldPosition);
    public abstract bool GetWaterInteraction(Vector3 worldPosition, out float waterHeight);

    public float GetWaterInteraction(Vector3 worldPosition, Vector3 direction, out float waterHeight)
    {
        waterHeight = 0;
        if (!Contains(worldPosition)) return 0;
        var matrix = LocalToWorldMatrix;
        Matrix4x4.Invert(matrix, out var inverse);
        var distance = DistanceToEdge(Vector3.Transform(worldPosition, inverse), Vector3.TransformNormal(direction, inverse));
        waterHeight = worldPosition.Y + direction.Y * distance;
        return -distance;
    }

    /// <summary>How many times <paramref name="way"/> fits between the point, which is inside the box, and the side of the box in that direction.</summary>
    private protected float DistanceToEdge(Vector3 point, Vector3 way)
    {
        var nearest = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-6f) continue;
            var side = center[axis] + MathF.Sign(way[axis]) * size[axis] / 2;
            nearest = MathF.Min(nearest, (side - point[axis]) / way[axis]);
        }
        return float.IsFinite(nearest) ? nearest : 0;
    }
}

/// <summary>A box that stays where it is in the world, wherever its object goes.</summary>
public sealed class SimpleWaterBounds : WaterBounds
{
    public override Matrix4x4 LocalToWorldMatrix => Matrix4x4.Identity;

    public override bool Contains(Vector3 worldPosition) => Value.Has(worldPosition);

    public override bool GetWaterInteraction(Vector3 worldPosition, out float waterHeight)
    {
        var isInside = Contains(worldPosition);
        waterHeight = isInside ? Value.Max.Y : 0;
        return isInside;
    }
}

/// <summary>A box that moves and turns with its object.</summary>
public sealed class ComplexWaterBounds : WaterBounds
{
    public override bool Contains(Vector3 worldPosition) => ContainsWorldPoint(worldPosition);

    public override bool GetWaterInteraction(Vector3 worldPosition, out float waterHeight)
    {
        waterHeight = 0;
        if (!Contains(worldPosition)) return false;
        var up = Transform.DirectionToLocal(Vector3.UnitY) / Transform.Scale;
        waterHeight = worldPosition.Y + DistanceToEdge(Transform.ToLocal(worldPosition), up);
        return true;
    }
}

/// <summary>Lists the water of a location.</summary>
public sealed class WaterHelper : Component
{
    internal WaterBounds[] bounds = [];
}
