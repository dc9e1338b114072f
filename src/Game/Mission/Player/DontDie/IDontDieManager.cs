namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the player, before a fatal blow lands, to go on living.</summary>
public interface IDontDieManager : IBean
{
    /// <summary>
    /// True if the offer is open: hold the fatal damage back, <paramref name="noAction"/> does it if the player declines.
    /// False if there is no offer now: do the damage.
    /// </summary>
    bool TrySavePlayer(Action noAction);

    /// <summary>For a moment after the offer nothing hurts.</summary>
    bool IsGodMode();
}
