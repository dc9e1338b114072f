namespace Ostrel.Zelkor.Mission;

/// <summary>A ball in world space.</summary>
internal readonly record struct Ball(Vector3 Center, float Radius)
{
    /// <summary>Also true when only the surfaces meet.</summary>
    public bool Touches(in Ball other) => Vector3.Distance(Center, other.Center) <= Radius + other.Radius;

    /// <summary>The smallest ball around both.</summary>
    public Ball Around(in Ball other)
    {
        var offset = Center - other.Center;
        var distance = offset.Length();
        if (distance < 8 * float.Epsilon) return this with { Radius = MathF.Max(Radius, other.Radius) };
        if (distance + other.Radius <= Radius) return this;
        if (distance + Radius <= other.Radius) return other;
        var (mine, theirs) = (Center + offset / distance * Radius, other.Center - offset / distance * other.Radius);
        return new((mine + theirs) / 2, (distance + Radius + other.Radius) / 2);
    }
}

/// <summary>One kind of violence by one person, and where it happens.</summary>
internal sealed class Source(int creatorID, BfSourceType sourceType)
{
    public int CreatorID => creatorID;
    public BfSourceType SourceType => sourceType;
    public Ball Area { get; set; }
    public float LastUpdateTime { get; set; }
    public Battlefield? BattlefieldLink { get; set; }
}

/// <summary>A group of sources whose areas touch each other.</summary>
internal sealed class Battlefield(int id, Ball area)
{
    public int ID => id;
    public List<Source> MemberSources { get; } = [];

    /// <summary>The ball around all members, as of the last calculation.</summary>
    public Ball Area { get; set; } = area;

    public bool ContainsMemberWithID(int creatorID)
    {
        foreach (var source in MemberSources)
            if (source.CreatorID == creatorID) return true;
        return false;
    }

    /// <summary>The ball around all members but the given one. When there is no other member, the last area of the battlefield.</summary>
    public Ball AreaWithout(Source? left)
    {
        Ball? area = null;
        foreach (var source in MemberSources)
            if (source != left) area = area?.Around(source.Area) ?? source.Area;
        return area ?? Area;
    }
}
