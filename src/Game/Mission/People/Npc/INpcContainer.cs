namespace Ostrel.Zelkor.Mission;

/// <summary>What a character that acts on its own is doing.</summary>
public enum NPCState
{
    None = 0,

    /// <summary>It stands about until there is room for it to act.</summary>
    Waiting = 1,
    Smart = 2,

    /// <summary>It lies or flies limp.</summary>
    Ragdoll = 3,

    /// <summary>It hangs from a balloon.</summary>
    Aerostat = 4,

    /// <summary>It is on its way into a car.</summary>
    SitsInCar = 5,
}

/// <summary>One character under control, as those see it who do something to it.</summary>
public interface INpcContainer : IInstancedID
{
    NPCState CurrentState { get; }
    NPCStatus Status { get; }
    INPCPresenter Presenter { get; }
    NPCController Controller { get; }
    NPCBehaviourController BehaviourController { get; }

    /// <summary>Only while it lies.</summary>
    NPCRagdollController? RagdollController { get; }

    /// <summary>Only while it hangs from a balloon.</summary>
    AerostatController? AerostatController { get; }

    /// <summary>Takes effect with the next frame. A hit on oneself does nothing.</summary>
    void Hit(HitParams hitParams);

    /// <inheritdoc cref="Hit"/>
    void HitMelee(HitParams hitParams);

    /// <summary>Takes effect with the next frames; one falls after the other.</summary>
    void Explode(int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force, ForceMode applyForceMode);

    /// <summary>Its limbs are being pulled at.</summary>
    void ForceAntiStretch();

    /// <summary>At once. A character that was given away stays as it is.</summary>
    void SetNextState(NPCState state);

    /// <summary>For as long as something makes it. What it does already goes on undisturbed.</summary>
    /// <param name="clips">How it moves meanwhile.</param>
    void Behave(NPCBehaviourType behaviour, OverrideController? clips = null);

    /// <summary>Back to what it was told to do, and to how it moves.</summary>
    void BehaveAgain();
}
