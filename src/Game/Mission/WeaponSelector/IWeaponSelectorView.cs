namespace Ostrel.Zelkor.Mission;

/// <summary>The weapons at hand, to choose from while time stands still.</summary>
public interface IWeaponSelectorView : IView;
