namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Rivals race the player, whoever he is: each of them wants to be a little ahead of him until his share of the way is done, and then right
/// behind him. The slowest gives in first.
/// </summary>
internal sealed class RivalPace
{
    /// <summary>
    /// So many metres ahead, fewer with every bend, up to the last share of the way. From then on the first of them keeps so many metres
    /// behind the player, and each other one as many behind the one before. For each metre too few he drives so many m/s faster than the
    /// player has lately, up to this share of his usual speed.
    /// </summary>
    private const float Lead = 90, LastGivesIn = 0.8f, OnHisTail = 18, Closing = 0.4f, Spurt = 0.55f;

    /// <summary>
    /// Behind him nobody is slower than usual, so that he passes whoever brakes badly. Ahead of him they ease off by this share at most, and
    /// never far below what the player can do: nobody waits for whoever has crashed. They forget in so many seconds how fast he was.
    /// </summary>
    private const float Ease = 0.3f, OfHisBest = 0.85f, Memory = 40;

    /// <summary>It comes so many seconds later, so that nobody is seen to chase or to wait.</summary>
    private const float SecondsToChange = 1.5f;

    /// <summary>Boats have no bends to lose time in. From so many metres on they are faster or slower by these shares.</summary>
    private const float Far = 45, SpurtOfBoats = 0.1f, EaseOfBoats = 0.12f;

    /// <summary>Of the player, lately and at his best.</summary>
    private float pace, best;

    public void Begin(List<SpeedRacer> rivals)
    {
        // Until the player has shown what he can do, he is taken for as good as they are.
        best = rivals.Max(static rival => rival.Speed);
        foreach (var rival in rivals) rival.GivesIn = LastGivesIn * rivals.Count(other => other.Speed <= rival.Speed) / rivals.Count;
    }

    /// <summary>Every frame.</summary>
    public void Watch(float playerSpeed)
    {
        pace += (playerSpeed - pace) * Time.Delta / SecondsToChange;
        best = MathF.Max(pace, best - best * Time.Delta / Memory);
    }

    /// <param name="place">1 for the first of them.</param>
    public void Urge(SpeedRacer rival, int place, SpeedRacer player) => rival.Zeal += (GetZeal(rival, place, player) - rival.Zeal) * Time.Delta / SecondsToChange;

    private float GetZeal(SpeedRacer rival, int place, SpeedRacer player)
    {
        var lead = player.DistanceToFinish - rival.DistanceToFinish;
        if (rival.IsBoat) return lead > 0 ? MathF.Max(-1, -lead / Far) * EaseOfBoats : MathF.Min(1, -lead / Far) * SpurtOfBoats;
        var left = rival.GivesIn - (1 - player.DistanceToFinish / player.Course.GetRest(0));
        var wanted = left > 0 ? Lead * left : -OnHisTail * place;
        var least = lead > 0 ? MathF.Max(-Ease, MathF.Min(0, best * OfHisBest / rival.Speed - 1)) : 0;
        return Maths.Clamp(((lead > 0 ? best : pace) + (wanted - lead) * Closing) / rival.Speed - 1, least, Spurt);
    }
}
