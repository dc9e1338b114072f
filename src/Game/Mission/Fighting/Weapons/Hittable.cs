namespace Ostrel.Zelkor.Mission;

public enum BodyPartType { Body = 0, Head = 1 }

/// <summary>Sits beside a collider and says which part of a body it is.</summary>
public sealed class Hittable : Component
{
    internal BodyPartType bodyPartType;

    /// <summary>Points to aim at, in this object's own frame, for an object without a collider.</summary>
    internal Vector3[] posibleHitPositions = [default];

    public BodyPartType GetBodyPartType() => bodyPartType;
    public void SetBodyPartType(BodyPartType type) => bodyPartType = type;

    /// <summary>The middle of the collider, or one of the points if there is none.</summary>
    public Vector3 RandomHitPosition() => Get<Collider>() is { } collider
        ? collider.Bounds.Center
        : Transform.ToWorld(World.Random.Pick(posibleHitPositions));

    protected override void OnCheck() => Require(posibleHitPositions.Length > 0);
}
