namespace Ostrel.Zelkor.Mission;

/// <summary>How the player came to die. The numbers have gaps on purpose.</summary>
public enum PlayerDeathType
{
    None = 0,
    Usual = 8,
    Drown = 16,
    Busted = 32,
}

/// <summary>Where the player comes back after dying in this way.</summary>
public sealed record PlayerRespawnInfo(PlayerDeathType Circumstances, Transform RespawnPoint);

/// <summary>
/// Chooses where the player comes back: at a port after drowning, at a police station after an arrest, and else at a
/// hospital. The nearest one counts.
/// </summary>
public sealed class PlayerRespawnContext(IPoliceManager policeManager, IPlayerManager playerManager)
{
    private readonly List<PlayerRespawnInfo> points = new(4);
    private Transform? defaultPoint;
    private PlayerDeathType currentCircumstances;

    public bool IsBusted => currentCircumstances == PlayerDeathType.Busted;

    /// <summary>Null before <see cref="Init"/>.</summary>
    public Transform? ActualRespawnPoint
    {
        get
        {
            var (nearest, best) = (float.PositiveInfinity, defaultPoint);
            foreach (var (circumstances, point) in points)
            {
                if (circumstances != currentCircumstances || !point.IsAlive) continue;
                var distance = Vector3.Distance(point.Position, playerManager.GetPlayerPosition());
                if (distance < nearest) (nearest, best) = (distance, point);
            }
            return best;
        }
    }

    /// <summary>Adds the places of a location.</summary>
    public void Init(MapPlacesHelper placesHelper, Transform newDefaultPoint)
    {
        (currentCircumstances, defaultPoint) = (PlayerDeathType.None, newDefaultPoint);
        foreach (var place in placesHelper.places)
        {
            var circumstances = place.PlaceType switch
            {
                PlaceType.Hospital => PlayerDeathType.Usual,
                PlaceType.Port => PlayerDeathType.Drown,
                PlaceType.Police => PlayerDeathType.Busted,
                _ => PlayerDeathType.None,
            };
            if (circumstances != PlayerDeathType.None && place.PlacePoint != defaultPoint) points.Add(new(circumstances, place.PlacePoint));
        }
    }

    /// <summary>Only the latest hit counts.</summary>
    public void RecordPlayerHit(int damageSourceId, DamageType damageType) => currentCircumstances =
        policeManager.IsIDCop(damageSourceId) ? PlayerDeathType.Busted
        : damageType == DamageType.Water ? PlayerDeathType.Drown
        : PlayerDeathType.Usual;
}
