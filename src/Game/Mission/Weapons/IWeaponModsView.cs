namespace Ostrel.Zelkor.Mission;

/// <summary>Where a weapon is upgraded.</summary>
public interface IWeaponModsView : IView
{
    void Open(string weaponName);
}
