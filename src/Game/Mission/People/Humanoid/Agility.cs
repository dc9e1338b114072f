namespace Ostrel.Zelkor.Mission;

/// <summary>How quickly a body on foot turns and jumps.</summary>
/// <param name="TurnRound">Degrees a second for each radian that it has to turn, when its goal is behind it.</param>
/// <param name="TurnAhead">The same when its goal is ahead.</param>
/// <param name="FastestTurn">In degrees a second.</param>
/// <param name="JumpPause">Seconds on the ground before the next jump.</param>
/// <param name="EdgeGrace">Seconds after running off an edge in which it can still jump.</param>
public sealed record Agility(float TurnRound, float TurnAhead, float FastestTurn, float JumpPause, float EdgeGrace)
{
    public static readonly Agility OfAnybody = new(180, 360, float.MaxValue, 0.25f, 0);

    /// <summary>Quicker than others, because the player expects his keys to act at once.</summary>
    public static readonly Agility OfPlayer = new(600, 900, 720, 0.06f, 0.12f);
}
