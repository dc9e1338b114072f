namespace Ostrel.Zelkor.Mission;

/// <summary>From where the police watch.</summary>
[Flags]
internal enum Eyes { OnFoot = 1, InCar = 2, InAir = 4 }

/// <summary>
/// What the police know of the one they are after: who saw him last and where, and whether they still look out for the car he flees in. He shakes
/// them off by turning corners, unless it is too serious for that.
/// </summary>
/// <param name="zeal">0 for what is no more than a trifle.</param>
internal sealed class Trail(IPlayerManager player, Func<int> zeal)
{
    /// <summary>Slower than this, in m/s, whoever sits at the wheel is looked in the face.</summary>
    public const float Passing = 3;

    /// <summary>Seconds for which one who has seen him still counts: a tree does not hide anybody.</summary>
    private const float KeepsInMind = 1;

    /// <summary>Seconds for which they know where he is after they last saw him.</summary>
    private const float
        Foresees = 1, // on foot
        ForeseesDriver = 2, // at the wheel
        ForeseesMore = 1; // more, with each star that makes it serious

    /// <summary>Seconds after a new star.</summary>
    private const float
        PointedAfter = 15, // so long people in the streets tell where he drives
        PressedAfter = 25, // so long no corner shakes anybody off, for his pursuers must have come first
        Described = 45; // so long every patrol looks out for his car; then only those who still see him, unless it is serious

    /// <summary>After so many corners they have lost the track of a car that is wanted for a trifle, and for the first star that makes it serious. For more nobody forgets it.</summary>
    private const int CornersForTrifle = 2, CornersIfSerious = 5;

    /// <summary>
    /// The cosine of a bend that is still no corner, and the metres between two corners, so that turning round on the spot is none.
    /// </summary>
    private const float SameStreet = 0.5f, ShortestStreet = 25;

    private readonly float[] seen = [float.NegativeInfinity, float.NegativeInfinity, float.NegativeInfinity];
    private float starred = float.NegativeInfinity;

    /// <summary>Corners that he has turned at the wheel since his last star, where the last one was, and the way along the street behind it.</summary>
    private int corners;
    private Vector3 lastCorner, street;

    /// <summary>They no longer look out for his car.</summary>
    private bool isLost;

    /// <summary>Where somebody saw him last.</summary>
    public Vector3 Place { get; set; }

    /// <summary>False after he has taken a car or a boat unseen: then they look for somebody on foot.</summary>
    public bool IsSoughtAtWheel { get; private set; }

    /// <summary>Nothing hides him from anybody.</summary>
    public bool IsHighUp { get; set; }

    /// <summary>In seconds.</summary>
    public float SinceStar => Time.Now - starred;

    /// <summary>People in the streets tell where he drives.</summary>
    public bool IsPointedOut => player.IsPlayerCarDrive() && !isLost && SinceStar < (IsHighUp ? Described : PointedAfter);

    /// <summary>All of them know where he is.</summary>
    public bool IsHot => IsPointedOut || IsForeseen(Eyes.OnFoot | Eyes.InCar | Eyes.InAir);

    /// <summary>Somebody can be sent right behind his car.</summary>
    public bool LeadsToCar => IsCarDescribed && (IsPointedOut || IsSoughtAtWheel && SinceStar < PressedAfter || Since(Eyes.OnFoot | Eyes.InCar) < ForeseesDriver);

    public bool IsCarDescribed => player.IsPlayerCarDrive() && (!isLost && (SinceStar < Described || IsHot) || zeal() > 0 && IsSoughtAtWheel && corners < CornersToLose);
    public int CornersLeft => zeal() > 1 || !IsCarDescribed ? 0 : Math.Max(1, CornersToLose - corners);
    private int CornersToLose => zeal() switch { 0 => CornersForTrifle, 1 => CornersIfSerious, _ => int.MaxValue };

    public void BeginAnew() => (starred, corners, street, isLost) = (Time.Now, 0, default, false);
    public void See(Eyes by) => seen[BitOperations.Log2((uint)by)] = Time.Now;
    public bool IsInView(Eyes of) => Since(of) < KeepsInMind;

    /// <summary>Those who saw him a moment ago still know where he is.</summary>
    public bool IsForeseen(Eyes by) => Since(by) < (player.IsPlayerCarDrive() ? ForeseesDriver : Foresees) + zeal() * ForeseesMore;

    /// <summary>As long as they know where he is.</summary>
    public void Follow()
    {
        if (IsHot) (Place, IsSoughtAtWheel) = (player.GetPlayerPosition(), player.IsPlayerCarDrive());
    }

    /// <summary>A corner is turned once he drives along another street. After he has left his car unseen he is no longer known by it.</summary>
    public void CountCorners(bool isFlying)
    {
        var (isDriving, velocity, place) = (player.IsPlayerCarDrive(), player.GetPlayerVelocity() with { Y = 0 }, player.GetPlayerPosition());
        if (!isDriving && street != default && !IsHot) (isLost, IsSoughtAtWheel) = (true, false);
        if (isDriving && !IsHot) isLost |= SinceStar > (corners < CornersToLose ? Described : PressedAfter);
        if (!isDriving || isFlying || velocity.Length() < Passing) return;
        var way = Maths.Normalise(velocity);
        if (street == default) (street, lastCorner) = (way, place);
        var isCorner = Vector3.Dot(way, street) < SameStreet && Vector3.Distance(place, lastCorner) > ShortestStreet;
        if (isCorner) (corners, street, lastCorner) = (corners + 1, way, place);
        // They lose him at a corner, and never on a straight road.
        isLost |= isCorner && corners >= CornersToLose && SinceStar > PressedAfter;
    }

    /// <summary>Seconds since any of them saw him.</summary>
    private float Since(Eyes by)
    {
        var last = float.NegativeInfinity;
        for (var i = 0; i < seen.Length; i++)
            if (((int)by >> i & 1) != 0) last = MathF.Max(last, seen[i]);
        return Time.Now - last;
    }
}
