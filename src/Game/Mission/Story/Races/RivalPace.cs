namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Fits the speed of the rivals to the player's, whether he drives well or badly. Each rival keeps a little ahead of the player for his own
/// share of the course, and stays right behind him after that. The slowest rival lets him pass first.
/// </summary>
internal sealed class RivalPace
{
    /// <summary>Metres that a rival wants to be ahead at the start. On the way they become fewer.</summary>
    private const float Lead = 90;

    /// <summary>The share of the course after which the last rival lets the player pass.</summary>
    private const float LastGivesIn = 0.8f;

    /// <summary>Metres behind the player at which the first rival then stays. Each of the others stays as far behind the rival before him.</summary>
    private const float OnHisTail = 18;

    /// <summary>Metres a second by which a rival speeds up or slows down, for each metre that he is away from the place he wants.</summary>
    private const float Closing = 0.4f;

    /// <summary>The greatest speed of a rival, as a share of his usual one.</summary>
    private const float Fastest = 1.55f;

    /// <summary>
    /// The least speed of a rival ahead of the player, as a share of his usual one. Behind the player he never drives slower than usual, so he
    /// passes a player who brakes badly.
    /// </summary>
    private const float Slowest = 0.7f;

    /// <summary>The share of the player's best speed that a rival ahead of him always keeps. So nobody waits for a player who has crashed.</summary>
    private const float OfHisBest = 0.85f;

    /// <summary>Seconds after which the player's best speed is forgotten.</summary>
    private const float Memory = 40;

    /// <summary>Seconds until a change of speed shows, so that nobody sees the rivals chase or wait.</summary>
    private const float SecondsToChange = 1.5f;

    /// <summary>The least and the greatest speed of a boat, as shares of its usual one. The limits are narrow because boats lose no time in bends.</summary>
    private const float SlowestBoat = 0.88f, FastestBoat = 1.1f;

    /// <summary>For each metre that a boat is away from the place it wants, its speed changes by this share of its usual speed.</summary>
    private const float PullOfBoats = 0.0025f;

    /// <summary>The player's speed.</summary>
    private float
        pace, // the present one, smoothed
        best; // the best one

    public void Begin(List<SpeedRacer> rivals)
    {
        // Until the player has shown his speed, he counts as just as fast as the rivals.
        best = rivals.Max(static rival => rival.Speed);
        foreach (var rival in rivals)
        {
            rival.GivesIn = LastGivesIn * rivals.Count(other => other.Speed <= rival.Speed) / rivals.Count;
            rival.Pace = rival.Speed;
        }
    }

    /// <summary>Call it every frame.</summary>
    public void Watch(float playerSpeed)
    {
        pace += (playerSpeed - pace) * Time.Delta / SecondsToChange;
        best = MathF.Max(pace, best - best * Time.Delta / Memory);
    }

    /// <param name="place">1 for the first of the rivals.</param>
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
