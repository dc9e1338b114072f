namespace Ostrel.Zelkor.Mission;

/// <summary>An upright box of ground that belongs to somebody.</summary>
/// <param name="IsCrime">Being there calls the police.</param>
public readonly record struct DangerArea(Vector3 Center, Vector3 Size, FractionType FractionOwner = FractionType.Player, bool IsCrime = false)
{
    public bool IsPointInBox(Vector3 point) => new Bounds(Center - Size / 2, Center + Size / 2).Has(point);
}

/// <summary>The guarded grounds of a location.</summary>
public sealed class DangerAreaHelper : Component
{
    public List<DangerArea> Areas = [];
}
