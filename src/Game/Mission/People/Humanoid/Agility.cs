namespace Ostrel.Zelkor.Mission;

/// <summary>How readily a body on foot does what it is told.</summary>
/// <param name="TurnRound">Degrees a second for each radian that it is off, while it has to turn round.</param>
/// <param name="TurnAhead">The same once it nearly faces its way.</param>
/// <param name="FastestTurn">In degrees a second.</param>
/// <param name="JumpPause">Seconds on the ground before the next jump.</param>
/// <param name="EdgeGrace">Seconds after an edge in which it is not too late to jump off it.</param>
public sealed record Agility(float TurnRound, float TurnAhead, float FastestTurn, float JumpPause, float EdgeGrace)
{
    public static readonly Agility OfAnybody = new(180, 360, float.MaxValue, 0.25f, 0);

    /// <summary>His body is the player's hand.</summary>
    public static readonly Agility OfPlayer = new(600, 900, 720, 0.06f, 0.12f);
}
