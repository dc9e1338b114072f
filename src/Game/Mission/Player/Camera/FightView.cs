namespace Ostrel.Zelkor.Mission;

/// <summary>With many against one the eye goes back and up, so that one sees all of them, and him among them.</summary>
internal sealed class FightView(INPCManager people, Func<Vector3> where)
{
    /// <summary>Metres around him within which opponents count, and the seconds between two looks.</summary>
    private const float Range = 5, LookTime = 0.25f;

    /// <summary>Seconds that it takes to go most of the way there, and back again.</summary>
    private const float GrowTime = 0.5f, FadeTime = 1.2f;

    private readonly List<int> near = new(64);
    private float wanted, leader, sinceLook = LookTime;

    /// <summary>0 with one opponent or none, 1 with four or more.</summary>
    public float Share { get; private set; }

    public void Follow(float deltaTime)
    {
        if ((sinceLook += deltaTime) >= LookTime)
        {
            sinceLook = 0;
            people.GetIDsInSphereNonAlloc(where(), Range, near);
            var count = 0;
            foreach (var id in near)
                if (people.IsNPCAllRight(id) && people.IsFightingPlayer(id)) count++;
            wanted = Maths.Clamp01((count - 1) / 3f);
        }
        var left = MathF.Exp(-deltaTime / (wanted > Share ? GrowTime : FadeTime) * 2);
        leader = wanted + (leader - wanted) * left;
        Share = leader + (Share - leader) * left;
    }
}
