namespace Ostrel.Zelkor.Mission;

/// <summary>Somebody to aim at. The empty one, without a transform, stands for nobody.</summary>
public readonly record struct NPCTarget(int ID, Transform? Transform, Vector3 ShootOffset, FractionType Fraction, NPCTargetState TargetState)
{
    /// <summary>When somebody chose it; −1 when nobody has. Targets that differ in this alone are the same.</summary>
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
