namespace Ostrel.Zelkor.Mission;

public enum EffectPriority { Player = 0, NPC = 1 }

/// <summary>Shows the smoke of sliding tyres, and the marks that they leave on the road.</summary>
public interface IVehicleEffectManager : IBean
{
    /// <summary>The player's car leaves smoke and marks. Others only leave smoke, as long as there is room for more.</summary>
    void AddEffectCreator(ICarPresenter? presenter, EffectPriority priority);

    void RemoveEffectCreator(ICarPresenter? presenter);
}
