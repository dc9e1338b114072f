namespace Ostrel.Zelkor.Mission;

/// <summary>Knows whom the player fights at close quarters. With many against one the eye goes back and up, so that one sees all of them, and him among them.</summary>
internal sealed class FightView(INPCManager people, Func<Vector3> where)
{
    /// <summary>Metres around him within which opponents count, and the seconds between two looks.</summary>
    private const float Range = 5, LookTime = 0.25f;

    /// <summary>Seconds that it takes to go most of the way there, and back again.</summary>
    private const float GrowTime = 0.5f, FadeTime = 1.2f;

    /// <summary>Metres by which another one must be nearer to become the one he fights.</summary>
    private const float Nearer = 0.7f;

    private readonly List<int> near = new(64);
    private readonly List<Vector3> places = new(16);
    private float wanted, leader, sinceLook = LookTime;
    private int opponent = -1;

    /// <summary>0 with one opponent or none, 1 with four or more.</summary>
    public float Share { get; private set; }

    /// <summary>The nearest of them, or whom he has just knocked down.</summary>
    public Transform? Opponent => opponent == -1 || !people.IsNPCAlive(opponent) ? null : people.GetTargetTransform(opponent);

    /// <summary>Where all of them stand.</summary>
    public IReadOnlyList<Vector3> Places => places;

    public void Follow(float deltaTime)
    {
        if ((sinceLook += deltaTime) >= LookTime)
        {
            sinceLook = 0;
            Look(where());
        }
        var left = MathF.Exp(-deltaTime / (wanted > Share ? GrowTime : FadeTime) * 2);
        leader = wanted + (leader - wanted) * left;
        Share = leader + (Share - leader) * left;
    }

    private void Look(Vector3 here)
    {
        people.GetIDsInSphereNonAlloc(here, Range, near);
        places.Clear();
        var (nearest, least) = (-1, float.MaxValue);
        foreach (var id in near)
        {
            if (!people.IsNPCAllRight(id) || !people.IsFightingPlayer(id) || people.GetTargetTransform(id) is not { } body) continue;
            places.Add(body.Position);
            var away = Vector3.Distance(body.Position, here) - (id == opponent ? Nearer : 0);
            if (away < least) (nearest, least) = (id, away);
        }
        if (nearest != -1) opponent = nearest;
        else if (Opponent is not { } last || Vector3.Distance(last.Position, here) > Range) opponent = -1;
        wanted = Maths.Clamp01((places.Count - 1) / 3f);
    }
}
