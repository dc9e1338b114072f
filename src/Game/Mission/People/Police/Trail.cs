namespace Ostrel.Zelkor.Mission;

/// <summary>The places from which the police watch.</summary>
[Flags]
internal enum Eyes { OnFoot = 1, InCar = 2, InAir = 4 }

/// <summary>
/// What the police know about the wanted player: where he was last seen, and whether they know the car in which he flees. By turning corners he can
/// make them forget the car, unless his crimes are serious.
/// </summary>
/// <param name="zeal">The number of stars for serious crimes: 0 while all crimes are small.</param>
internal sealed class Trail(IPlayerManager player, Func<int> zeal)
{
    /// <summary>In m/s. Officers can see the face of a driver who is slower than this.</summary>
    public const float Passing = 3;

    /// <summary>Seconds for which an officer who has just seen him still counts as seeing him, so that a tree does not hide anybody.</summary>
    private const float KeepsInMind = 1;

    /// <summary>Seconds for which the police know where he is after they last saw him.</summary>
    private const float
        Foresees = 1, // while he is on foot
        ForeseesDriver = 2, // while he drives
        ForeseesMore = 1; // more with each star for serious crimes

    /// <summary>Seconds after a new star.</summary>
    private const float
        PointedAfter = 15, // for which people in the streets tell where he drives
        PressedAfter = 25, // for which corners do not help him, because the police cars need time to come
        Described = 45; // for which every patrol knows his car; later on, after small crimes, only officers who still see the car do

    /// <summary>Corners after which the police forget his car. With more serious crimes they never do.</summary>
    private const int
        CornersForTrifle = 2, // after small crimes
        CornersIfSerious = 5; // with one star for serious crimes

    /// <summary>What counts as a corner.</summary>
    private const float
        SameStreet = 0.5f, // the greatest cosine of the angle between the old and the new direction
        ShortestStreet = 25; // metres from the last corner, so that turning round on the spot does not count

    private readonly float[] seen = [float.NegativeInfinity, float.NegativeInfinity, float.NegativeInfinity];
    private float starred = float.NegativeInfinity;

    /// <summary>The number of corners that he has turned in a car since his last star.</summary>
    private int corners;

    private Vector3
        lastCorner, // the place of the last corner
        street; // the direction of the street after it

    /// <summary>The police do not look for his car any more.</summary>
    private bool isLost;

    /// <summary>Where he was last seen.</summary>
    public Vector3 Place { get; set; }

    /// <summary>The police look for a driver. False after he has taken a car or a boat unseen: then they look for somebody on foot.</summary>
    public bool IsSoughtAtWheel { get; private set; }

    /// <summary>He flies so high that everybody can see him.</summary>
    public bool IsHighUp { get; set; }

    /// <summary>Seconds since his last star.</summary>
    public float SinceStar => Time.Now - starred;

    /// <summary>People in the streets tell where he drives.</summary>
    public bool IsPointedOut => player.IsPlayerCarDrive() && !isLost && SinceStar < (IsHighUp ? Described : PointedAfter);

    /// <summary>All officers know where he is.</summary>
    public bool IsHot => IsPointedOut || IsForeseen(Eyes.OnFoot | Eyes.InCar | Eyes.InAir);

    /// <summary>A police car can be sent right behind his car.</summary>
    public bool LeadsToCar =>
        IsCarDescribed && (IsPointedOut || IsSoughtAtWheel && SinceStar < PressedAfter || Since(Eyes.OnFoot | Eyes.InCar) < ForeseesDriver);

    public bool IsCarDescribed => player.IsPlayerCarDrive()
        && (!isLost && (SinceStar < Described || IsHot) || zeal() > 0 && IsSoughtAtWheel && corners < CornersToLose);

    /// <summary>1 only if the next corner will do.</summary>
    public int CornersLeft => zeal() > 1 || !IsCarDescribed ? 0 : Math.Max(SinceStar > PressedAfter ? 1 : 2, CornersToLose - corners);

    private int CornersToLose => zeal() switch { 0 => CornersForTrifle, 1 => CornersIfSerious, _ => int.MaxValue };

    public void BeginAnew() => (starred, corners, street, isLost) = (Time.Now, 0, default, false);
    public void See(Eyes by) => seen[BitOperations.Log2((uint)by)] = Time.Now;
    public bool IsInView(Eyes of) => Since(of) < KeepsInMind;

    /// <summary>Whether officers who saw him a moment ago still know where he is.</summary>
    public bool IsForeseen(Eyes by) => Since(by) < (player.IsPlayerCarDrive() ? ForeseesDriver : Foresees) + zeal() * ForeseesMore;

    /// <summary>Updates his last known place, as long as the police know where he is.</summary>
    public void Follow()
    {
        if (IsHot) (Place, IsSoughtAtWheel) = (player.GetPlayerPosition(), player.IsPlayerCarDrive());
    }

    /// <summary>Counts the corners that he turns in his car. If he leaves the car unseen, the police do not look for it any more.</summary>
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
        // The police lose him at a corner, and never on a straight road.
        isLost |= isCorner && corners >= CornersToLose && SinceStar > PressedAfter;
    }

    /// <summary>Seconds since one of these kinds of officers last saw him.</summary>
    private float Since(Eyes by)
    {
        var last = float.NegativeInfinity;
        for (var i = 0; i < seen.Length; i++)
            if (((int)by >> i & 1) != 0) last = MathF.Max(last, seen[i]);
        return Time.Now - last;
    }
}
