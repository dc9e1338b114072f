namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the player, before a fatal blow lands, to go on living.</summary>
public interface IDontDieManager : IBean
{
    /// <summary>
    /// True if the offer is open: hold the fatal damage back, <paramref name="noAction"/> does it if the player declines.
    /// False if there is no offer now: do the damage.
    /// </summary>
    /// <param name="isVehicle">It is not himself who is about to perish, but what he drives.</param>
    bool TrySavePlayer(Action noAction, bool isVehicle = false);

    /// <summary>For a moment after the offer nothing hurts.</summary>
    bool IsGodMode();
}
