namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the player, before a fatal blow lands, to go on living.</summary>
public interface IDontDieManager : IBean
{
    /// <summary>
    /// True if the offer is open: then hold the fatal damage back; <paramref name="noAction"/> does it if the player declines. False if there is
    /// no offer: do the damage at once.
    /// </summary>
    /// <param name="isVehicle">Whether the player's vehicle is about to be destroyed, and not he himself.</param>
    bool TrySavePlayer(Action noAction, bool isVehicle = false);

    /// <summary>Whether nothing hurts the player, for a moment after the offer.</summary>
    bool IsGodMode();
}
