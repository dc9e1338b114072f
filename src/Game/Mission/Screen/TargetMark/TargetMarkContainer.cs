namespace Ostrel.Zelkor.Mission;

/// <summary>How one kind of mark looks on the screen and on the map.</summary>
public sealed class TargetMarkInfo : IInfo
{
    [SelectiveString("TargetMarkNames")] internal string TargetMarkName = "";
    internal MapIconType mapIconType;

    /// <summary>A template with a <see cref="TargetMarkObject"/>.</summary>
    internal Template? targetMarkObjectPrefab;

    public MapIconType MapIconType => mapIconType;
    public Template? TargetMarkObjectPrefab => targetMarkObjectPrefab;

    public string GetName() => TargetMarkName;
}

public sealed class TargetMarkDataBase : Database<TargetMarkInfo>;

/// <summary>A living mark. Its owner keeps the public values up to date.</summary>
public sealed class TargetMarkContainer(int targetID, string markName, int id, Vector3 offset, TargetMarkInfo targetMarkInfo)
{
    /// <summary>In screen pixels.</summary>
    public Vector3 ScreenPosition;
    public TurnSide Turn;

    /// <summary>In whole metres.</summary>
    public int DistanceToPlayer;
    public Vector3 WorldPosition;
    public Quaternion WorldRotation = Quaternion.Identity;
    public float LastUpdateTime;

    public string MarkName => markName;

    /// <summary>The mark's own id, as on the map.</summary>
    public int ID => id;

    /// <summary>The id of what is marked.</summary>
    public int TargetID => targetID;
    public Vector3 Offset => offset;
    public TargetMarkInfo TargetMarkInfo => targetMarkInfo;
}

/// <summary>The element that shows a mark on the screen.</summary>
public class TargetMarkObject : Behaviour
{
    internal Text? DistanceText;
    internal MarkArrows arrows = null!;

    public void PointTo(TurnSide side) => arrows.PointTo(side);

    public virtual void SetDistanceText(int dist, string unit)
    {
        DistanceText?.Write($"{dist} {unit}");
    }

    protected override void OnCheck() => Require(arrows is not null);
}

/// <summary>A mark that is only seen near its target.</summary>
public sealed class TargetMarkAdvancedObject : TargetMarkObject
{
    /// <summary>In metres.</summary>
    internal int maximumDistance = 35;
    internal Pictogram markImage = null!;

    /// <summary>The picture and the distance, with their background.</summary>
    internal Element sign = null!;

    public override void SetDistanceText(int dist, string unit)
    {
        sign.Show(dist < maximumDistance);
        base.SetDistanceText(dist, unit);
    }

    public void SetImageColor(Colour color) => markImage.Colour = color;

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(markImage is not null && sign is not null && maximumDistance > 0);
    }
}
