namespace Ostrel.Zelkor.Mission;

/// <summary>Controls one equipped ability. The ability manager makes it and tells it whatever it has to know.</summary>
public interface IAbility : ISubBean
{
    /// <summary>Once, right after it was made.</summary>
    void SetParameters(BaseAbilityParametrs? abilityParameters) { }

    bool IsActivated();

    /// <summary>The player's way of moving allows it from now on.</summary>
    void Activate();

    /// <summary>It is no longer allowed, or was taken off. What it has begun ends.</summary>
    void Deactivate();

    /// <summary>Every frame while allowed.</summary>
    void ProcessUpdate() { }

    /// <summary>Every physics step while allowed.</summary>
    void ProcessFixedUpdate() { }

    /// <summary>Every frame while not allowed.</summary>
    void InactiveUpdate() { }

    /// <summary>Every physics step while not allowed.</summary>
    void InactiveFixedUpdate() { }

    /// <summary>Whether it would work now: its button shows then.</summary>
    bool IsCanUseAbility();

    /// <summary>Whether the player's stats allow it at all.</summary>
    bool EnoughStatValue();

    /// <summary>The key of its slot; 1 is pressed.</summary>
    void SetInput(float value) { }

    void OnTeleport(Vector3 position) { }
    void OnActorChange(IPlayerActor currentActor) { }
    void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) { }
    void OnStatsRecalculate() { }
}
