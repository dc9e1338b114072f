namespace Ostrel.Zelkor.Mission;

/// <summary>The present state of a character that acts on its own.</summary>
public enum NPCState
{
    None = 0,

    /// <summary>It stands until there is room for one more character to act.</summary>
    Waiting = 1,
    Smart = 2,

    /// <summary>Its body is limp.</summary>
    Ragdoll = 3,

    /// <summary>It hangs from a balloon.</summary>
    Aerostat = 4,

    /// <summary>The character is on its way into a car.</summary>
    SitsInCar = 5,
}

/// <summary>A character that the manager owns, as its modules see it.</summary>
public interface INpcContainer : IInstancedID
{
    NPCState CurrentState { get; }
    NPCStatus Status { get; }
    INPCPresenter Presenter { get; }
    NPCController Controller { get; }
    NPCBehaviourController BehaviourController { get; }

    /// <summary>Null unless the character lies.</summary>
    NPCRagdollController? RagdollController { get; }

    /// <summary>Null unless the character hangs from a balloon.</summary>
    AerostatController? AerostatController { get; }

    /// <summary>The hit takes effect in the next frame. A character cannot hit itself.</summary>
    void Hit(HitParams hitParams);

    /// <inheritdoc cref="Hit"/>
    void HitMelee(HitParams hitParams);

    /// <summary>The blast takes effect in one of the next frames, because only one character falls in each.</summary>
    void Explode(int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force, ForceMode applyForceMode);

    /// <summary>Call it when somebody pulls at the limbs, so that they stay in their joints.</summary>
    void ForceAntiStretch();

    /// <summary>Changes the state at once. If the character was given away, nothing happens.</summary>
    void SetNextState(NPCState state);

    /// <summary>Forces a behaviour on the character for a while. If it is the present one, nothing happens.</summary>
    /// <param name="clips">The character's animations during that time.</param>
    void Behave(NPCBehaviourType behaviour, OverrideController? clips = null);

    /// <summary>Returns to the character's own behaviour and animations.</summary>
    void BehaveAgain();
}
