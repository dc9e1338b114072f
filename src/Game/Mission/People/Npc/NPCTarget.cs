namespace Ostrel.Zelkor.Mission;

/// <summary>A possible target. Without a transform it stands for nobody.</summary>
public readonly record struct NPCTarget(int ID, Transform? Transform, Vector3 ShootOffset, FractionType Fraction, NPCTargetState TargetState)
{
    /// <summary>When the target was chosen; −1 if it was not. This value does not count when targets are compared.</summary>
    public float FoundTime { get; init; } = -1;

    public bool Equals(NPCTarget other) => ID == other.ID && ReferenceEquals(Transform, other.Transform) && ShootOffset == other.ShootOffset
        && Fraction == other.Fraction && TargetState == other.TargetState;

    public override int GetHashCode() =>
        ((((ID * 397 ^ (Transform?.GetHashCode() ?? 0)) * 397 ^ ShootOffset.GetHashCode()) * 397 ^ (int)Fraction) * 397) ^ (int)TargetState;
}

public enum NPCTargetState
{
    Passive = 0,
    Active = 1,
    InVehicle = 2,
}
