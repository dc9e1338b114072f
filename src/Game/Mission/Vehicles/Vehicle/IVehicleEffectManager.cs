namespace Ostrel.Zelkor.Mission;

public enum EffectPriority { Player = 0, NPC = 1 }

/// <summary>Smoke and marks of sliding tyres.</summary>
public interface IVehicleEffectManager : IBean
{
    /// <summary>The player's car leaves marks too; of the others only as many smoke as there is room for.</summary>
    void AddEffectCreator(ICarPresenter? presenter, EffectPriority priority);

    void RemoveEffectCreator(ICarPresenter? presenter);
}
