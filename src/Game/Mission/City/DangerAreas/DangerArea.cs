namespace Ostrel.Zelkor.Mission;

/// <summary>Ground that belongs to a faction, as an upright box.</summary>
/// <param name="IsCrime">Whether the police come when the player is there.</param>
public readonly record struct DangerArea(Vector3 Center, Vector3 Size, FractionType FractionOwner = FractionType.Player, bool IsCrime = false)
{
    public bool IsPointInBox(Vector3 point) => new Bounds(Center - Size / 2, Center + Size / 2).Has(point);
}

/// <summary>The guarded grounds of a location.</summary>
public sealed class DangerAreaHelper : Component
{
    public List<DangerArea> Areas = [];
}
