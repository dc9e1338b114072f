namespace Ostrel.Zelkor.Mission;

/// <summary>Controls one equipped ability. The ability manager makes it and tells it whatever it has to know.</summary>
public interface IAbility : ISubBean
{
    /// <summary>Called once, right after the ability was made.</summary>
    void SetParameters(BaseAbilityParametrs? abilityParameters) { }

    bool IsActivated();

    /// <summary>From now on the player's way of moving allows the ability.</summary>
    void Activate();

    /// <summary>The ability is no longer allowed, or was taken off. End everything that it has begun.</summary>
    void Deactivate();

    /// <summary>Called every frame while the ability is allowed.</summary>
    void ProcessUpdate() { }

    /// <summary>Called in every physics step while the ability is allowed.</summary>
    void ProcessFixedUpdate() { }

    /// <summary>Called every frame while the ability is not allowed.</summary>
    void InactiveUpdate() { }

    /// <summary>Called in every physics step while the ability is not allowed.</summary>
    void InactiveFixedUpdate() { }

    /// <summary>Whether the ability would work now. Only then is its button shown.</summary>
    bool IsCanUseAbility();

    /// <summary>Whether the player's stats allow it at all.</summary>
    bool EnoughStatValue();

    /// <summary>Called when the key of the ability's slot changes: 1 while it is pressed, else 0.</summary>
    void SetInput(float value) { }

    void OnTeleport(Vector3 position) { }
    void OnActorChange(IPlayerActor currentActor) { }
    void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) { }
    void OnStatsRecalculate() { }
}
