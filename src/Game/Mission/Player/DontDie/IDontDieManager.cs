namespace Ostrel.Zelkor.Mission;

/// <summary>Offers the player, before a fatal blow lands, to go on living.</summary>
public interface IDontDieManager : IBean
{
    /// <summary>
    /// Offers the player, who would die now, to live on. If this returns true, the caller must not do the fatal damage; <paramref name="noAction"/>
    /// does it later if the player declines. If it returns false, there is no offer, and the caller does the damage at once.
    /// </summary>
    /// <param name="isVehicle">Whether the player's vehicle is about to be destroyed, and not he himself.</param>
    bool TrySavePlayer(Action noAction, bool isVehicle = false);

    /// <summary>Whether nothing hurts the player, for a moment after the offer.</summary>
    bool IsGodMode();
}
