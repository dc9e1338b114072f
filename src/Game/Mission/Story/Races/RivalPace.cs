namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Rivals race the player, whoever he is: each of them wants to be a little ahead of him until his share of the way is done, and then right
/// behind him. The slowest gives in first.
/// </summary>
internal sealed class RivalPace
{
    /// <summary>Metres ahead of the player at the start; with every bend there are fewer.</summary>
    private const float Lead = 90;

    /// <summary>The share of the way after which the last of them lets him pass.</summary>
    private const float LastGivesIn = 0.8f;

    /// <summary>From then on the first of them keeps so many metres behind the player, and each other one as many behind the one before.</summary>
    private const float OnHisTail = 18;

    /// <summary>Metres a second for each metre too few or too many.</summary>
    private const float Closing = 0.4f;

    /// <summary>In a spurt, as a share of his usual speed.</summary>
    private const float Fastest = 1.55f;

    /// <summary>
    /// Ahead of the player he eases off to this share of his usual speed at most. Behind him he is never slower than usual, and so passes a player
    /// who brakes badly.
    /// </summary>
    private const float Slowest = 0.7f;

    /// <summary>He keeps up this share of what the player can do: a player who has crashed is not waited for.</summary>
    private const float OfHisBest = 0.85f;

    /// <summary>Seconds after which they have forgotten how fast the player was.</summary>
    private const float Memory = 40;

    /// <summary>Seconds until a change of pace shows, so that they are not seen to chase or to wait.</summary>
    private const float SecondsToChange = 1.5f;

    /// <summary>Boats have no bends to lose time in, so little is enough: shares of their usual speed.</summary>
    private const float SlowestBoat = 0.88f, FastestBoat = 1.1f;

    /// <summary>The same share for each metre.</summary>
    private const float PullOfBoats = 0.0025f;

    /// <summary>Of the player, lately and at his best.</summary>
    private float pace, best;

    public void Begin(List<SpeedRacer> rivals)
    {
        // Until the player has shown what he can do, he is taken for as good as they are.
        best = rivals.Max(static rival => rival.Speed);
        foreach (var rival in rivals)
        {
            rival.GivesIn = LastGivesIn * rivals.Count(other => other.Speed <= rival.Speed) / rivals.Count;
            rival.Pace = rival.Speed;
        }
    }

    /// <summary>Every frame.</summary>
    public void Watch(float playerSpeed)
    {
        pace += (playerSpeed - pace) * Time.Delta / SecondsToChange;
        best = MathF.Max(pace, best - best * Time.Delta / Memory);
    }

    /// <param name="place">1 for the first of them.</param>
    public void Urge(SpeedRacer rival, int place, SpeedRacer player) =>
        rival.Pace += (GetWish(rival, place, player) - rival.Pace) * Time.Delta / SecondsToChange;

    private float GetWish(SpeedRacer rival, int place, SpeedRacer player)
    {
        var (usual, lead) = (rival.Speed, player.DistanceToFinish - rival.DistanceToFinish);
        if (rival.IsBoat) return new Tether(Lead: 0, usual * PullOfBoats, usual * SlowestBoat, usual * FastestBoat).GetSpeed(lead, usual);
        var left = rival.GivesIn - (1 - player.DistanceToFinish / player.Course.GetRest(0));
        var wanted = left > 0 ? Lead * left : -OnHisTail * place;
        var slowest = lead > 0 ? Maths.Clamp(best * OfHisBest, usual * Slowest, usual) : usual;
        return new Tether(wanted, Closing, slowest, usual * Fastest).GetSpeed(lead, lead > 0 ? best : pace);
    }
}
