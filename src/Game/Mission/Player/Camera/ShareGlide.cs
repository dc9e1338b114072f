namespace Ostrel.Zelkor.Mission;

/// <summary>A share that changes gently at the beginning and at the end. It is solved exactly for each move, so it does not depend on the frame rate.</summary>
internal struct ShareGlide
{
    private float leader;

    public float Share { get; private set; }

    /// <param name="glideTime">Seconds in which most of the change is made.</param>
    public void Follow(float goal, float glideTime, float deltaTime)
    {
        var (time, left) = (deltaTime / glideTime, MathF.Exp(-deltaTime / glideTime));
        Share = goal + (Share - goal + (leader - goal) * time) * left;
        leader = goal + (leader - goal) * left;
        if (goal == 0 && Share < 0.0001f) Share = leader = 0;
    }
}
