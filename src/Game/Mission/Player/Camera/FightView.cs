namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Knows whom the player fights at close quarters. Against many opponents the camera goes back and up, so that it shows all of them around him.
/// </summary>
internal sealed class FightView(INPCManager people, IBossManager bosses, Func<Vector3> where, Func<Vector3> ahead)
{
    private const float
        Range = 5, // metres around the player within which opponents count
        LookTime = 0.25f; // seconds between two looks

    /// <summary>Seconds in which the camera goes most of the way.</summary>
    private const float
        GrowTime = 0.5f, // back from the player
        FadeTime = 1.2f; // to its usual place again

    /// <summary>Metres by which another opponent must be nearer to take the place of the present one.</summary>
    private const float Nearer = 0.7f;

    /// <summary>Metres within which the camera goes back as far as it can for a boss or a giant.</summary>
    private const float Awe = 15;

    /// <summary>How far the camera goes back from a giant.</summary>
    private const float
        Tall = 2.3f, // metres up to the head of the tallest opponent who is no giant
        BackByHeight = 2.5f, // metres for each metre of his height
        Least = 6,
        Most = 9;

    /// <summary>Seconds without an opponent after which a fight is over.</summary>
    private const float Calm = 3;

    /// <summary>Metres to an opponent who is close enough to grip the player.</summary>
    private const float AtHand = 2;

    private readonly List<int> near = new(64);
    private readonly Dictionary<int, IBaseNPCPresenter> giants = [];
    private readonly List<Vector3> places = new(16);
    private float wanted, leader, sinceLook = LookTime, quiet = Calm, sinceBlow = Calm;
    private int opponent = -1, shooter = -1, struck = -1;
    private Transform? boss;
    private float height, back;

    /// <summary>The runtime id of the opponent whom the player strikes. While he is near, he counts as the present one. −1 for nobody.</summary>
    public int Struck
    {
        private get => struck;
        set => (struck, sinceBlow) = (value, 0);
    }

    /// <summary>Whether the player has struck just now.</summary>
    public bool IsStriking => sinceBlow < LookTime;

    /// <summary>The share of the way back: 0 with one opponent or none, 1 with four or more.</summary>
    public float CrowdShare { get; private set; }

    /// <summary>The opponent whom the player strikes, or else the nearest one, or the one who has just been knocked down.</summary>
    public Transform? Opponent => boss is { IsAlive: true } ? boss : opponent == -1
        || !people.IsNPCAlive(opponent) ? null : people.GetTargetTransform(opponent);

    /// <summary>The nearest character who fights the player, even from afar.</summary>
    public Transform? Shooter => shooter == -1 || !people.IsNPCAllRight(shooter) ? null : people.GetTargetTransform(shooter);

    /// <summary>Metres from the player at which the camera shows all of the giant whom he fights; 0 without a giant.</summary>
    public float GiantDistance { get; private set; }

    /// <summary>Whether the player fights somebody near, or did a moment ago.</summary>
    public bool IsOn => quiet < Calm;

    public bool IsGiant => height > Tall && Opponent is not null;

    /// <summary>Whether the opponent is so near or so big that he must stay in view, even if the player holds a gun.</summary>
    public bool IsPressing => IsGiant || Opponent is { } one && Vector3.Distance(one.Position, where()) < AtHand;

    /// <summary>The places of all opponents who are near.</summary>
    public List<Vector3> Places => places;

    public void Follow(float deltaTime)
    {
        if ((sinceLook += deltaTime) >= LookTime)
        {
            sinceLook = 0;
            Look(where());
        }
        sinceBlow += deltaTime;
        quiet = Opponent is null ? quiet + deltaTime : 0;
        var left = MathF.Exp(-deltaTime / (wanted > CrowdShare ? GrowTime : FadeTime) * 2);
        leader = wanted + (leader - wanted) * left;
        CrowdShare = leader + (CrowdShare - leader) * left;
        // If the giant is behind the player, the camera stays close: farther back it would stand behind the giant.
        back = IsGiant && Vector3.Dot(Opponent!.Position - where(), ahead()) > 0 ? Maths.Clamp(height * BackByHeight, Least, Most) : 0;
        GiantDistance = Maths.Lerp(GiantDistance, back, 1 - left);
    }

    private void Look(Vector3 here)
    {
        people.GetIDsInSphereNonAlloc(here, Awe, near);
        places.Clear();
        var (nearest, least, closest) = (-1, float.MaxValue, float.MaxValue);
        shooter = -1;
        foreach (var id in near)
        {
            if (!people.IsNPCAllRight(id) || !people.IsFightingPlayer(id) || people.GetTargetTransform(id) is not { } body) continue;
            var far = Vector3.Distance(body.Position, here);
            if (far < closest) (shooter, closest) = (id, far);
            if (far > (id == opponent && IsGiant ? Awe : Range)) continue;
            places.Add(body.Position);
            var away = far - (id == Struck ? Range : id == opponent ? Nearer : 0);
            if (away < least) (nearest, least) = (id, away);
        }
        if (nearest != -1) opponent = nearest;
        else if (Opponent is not { } last || Vector3.Distance(last.Position, here) > Range) opponent = -1;
        wanted = Maths.Clamp01((places.Count - 1) / 3f);
        bosses.GetPresenters(giants);
        boss = null;
        foreach (var giant in giants.Values)
            if (giant.GetTransform() is { IsAlive: true } body && Vector3.Distance(body.Position, here) < Awe) (boss, wanted) = (body, 1);
        giants.Clear();
        height = Opponent is { } one ? Measure(one) : 0;
    }

    /// <summary>Metres from his feet to his head. Measured each time, because a car may turn into a robot.</summary>
    private static float Measure(Transform body) => body.Object.Root.Find("Head") is { } head ? head.Transform.Position.Y - body.Position.Y : 0;
}
