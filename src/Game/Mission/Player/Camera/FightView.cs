namespace Ostrel.Zelkor.Mission;

/// <summary>Knows whom the player fights at close quarters. With many against one the eye goes back and up, so that one sees all of them, and him among them.</summary>
internal sealed class FightView(INPCManager people, IBossManager bosses, Func<Vector3> where, Func<Vector3> ahead)
{
    /// <summary>Metres around him within which opponents count, and the seconds between two looks.</summary>
    private const float Range = 5, LookTime = 0.25f;

    /// <summary>Seconds that it takes to go most of the way there, and back again.</summary>
    private const float GrowTime = 0.5f, FadeTime = 1.2f;

    /// <summary>Metres by which another one must be nearer to become the one he fights.</summary>
    private const float Nearer = 0.7f;

    /// <summary>Metres within which a boss or a giant asks for all the room there is.</summary>
    private const float Awe = 15;

    /// <summary>In metres, how the eye stands back from a giant.</summary>
    private const float
        Tall = 2.3f, // up to the head of one who is none yet
        BackByHeight = 2.5f, // times his height
        Least = 6,
        Most = 9;

    /// <summary>Seconds after which a fight is over.</summary>
    private const float Calm = 3;

    /// <summary>Metres to somebody who has got hold of him.</summary>
    private const float AtHand = 2;

    private readonly List<int> near = new(64);
    private readonly Dictionary<int, IBaseNPCPresenter> giants = [];
    private readonly List<Vector3> places = new(16);
    private float wanted, leader, sinceLook = LookTime, quiet = Calm, sinceBlow = Calm;
    private int opponent = -1, shooter = -1, struck = -1;
    private Transform? boss;
    private float height, back;

    /// <summary>The runtime id of whom he strikes: as long as that one is near, he is the one. −1 for nobody.</summary>
    public int Struck
    {
        private get => struck;
        set => (struck, sinceBlow) = (value, 0);
    }

    /// <summary>He deals out blows himself.</summary>
    public bool IsStriking => sinceBlow < LookTime;

    /// <summary>0 with one opponent or none, 1 with four or more.</summary>
    public float Share { get; private set; }

    /// <summary>The one he strikes, else the nearest of them, or the one he has just knocked down.</summary>
    public Transform? Opponent => boss is { IsAlive: true } ? boss : opponent == -1 || !people.IsNPCAlive(opponent) ? null : people.GetTargetTransform(opponent);

    /// <summary>The nearest who fights him, even from afar.</summary>
    public Transform? Shooter => shooter == -1 || !people.IsNPCAllRight(shooter) ? null : people.GetTargetTransform(shooter);

    /// <summary>Metres from the player at which one sees all of a giant whom he fights; 0 without one.</summary>
    public float Distance { get; private set; }

    /// <summary>He fights somebody near, or did a moment ago.</summary>
    public bool IsOn => quiet < Calm;

    public bool IsGiant => height > Tall && Opponent is not null;

    /// <summary>So near or so big that one must not lose sight of him, gun in the hand or not.</summary>
    public bool IsPressing => IsGiant || Opponent is { } one && Vector3.Distance(one.Position, where()) < AtHand;

    /// <summary>Where all of them stand.</summary>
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
        var left = MathF.Exp(-deltaTime / (wanted > Share ? GrowTime : FadeTime) * 2);
        leader = wanted + (leader - wanted) * left;
        Share = leader + (Share - leader) * left;
        // With a giant behind him he wants the eye before it, and not behind it.
        back = IsGiant && Vector3.Dot(Opponent!.Position - where(), ahead()) > 0 ? Maths.Clamp(height * BackByHeight, Least, Most) : 0;
        Distance = Maths.Lerp(Distance, back, 1 - left);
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

    /// <summary>How high he carries his head. A car may stand up and be a robot, so it is asked each time.</summary>
    private static float Measure(Transform body) => body.Object.Root.Find("Head") is { } head ? head.Transform.Position.Y - body.Position.Y : 0;
}
