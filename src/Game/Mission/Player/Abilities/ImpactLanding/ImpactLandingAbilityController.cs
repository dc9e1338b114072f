/*
 * Watches the ground below the player while the ability is active and, once it is near, tells the
 * free fall actor to start the impact landing. The blast itself is left to the landing actor,
 * which gets its explosion type through SetParameters.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class ImpactLandingAbilityParameters : BaseAbilityParametrs
{
    public ExplosionType ImpactType { get; init; } = ExplosionType.ImpactLanding;
}

/// <summary>Lets the player end a long fall with a blast.</summary>
public sealed class ImpactLandingAbilityController : IAbility, IPostInject
{
    /// <summary>
    /// Equal to the distance from which the landing actor begins its animation; change both
    /// together.
    /// </summary>
    private const float GroundDistanceMin = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IFreeFallPlayerActor freeFallPlayerActor = null!;
    [Inject] private IImpactLandingPlayerActor impactLandingPlayerActor = null!;

    private LayerMask groundLayer;
    /// <summary>
    /// isTriggered allows one landing per activation; Deactivate clears it.
    /// </summary>
    private bool isTriggered, isActiveAlready;

    public void PostInject() => groundLayer = playerManager.GetGroundedLayerMask();

    public void SetParameters(BaseAbilityParametrs? abilityParameters)
    {
        if (abilityParameters is ImpactLandingAbilityParameters impact) impactLandingPlayerActor.SetExplosionType(impact.ImpactType);
    }

    public bool IsActivated() => isActiveAlready;
    public void Activate() => isActiveAlready = true;
    public void Deactivate() => (isTriggered, isActiveAlready) = (false, false);

    public void ProcessFixedUpdate()
    {
        // The ray starts 0.1 above the player's position, so it reaches 4.9 metres below it.
        if (isTriggered || !Physics.Ray(playerManager.GetPlayerPosition() + Vector3.UnitY * 0.1f, -Vector3.UnitY, GroundDistanceMin, out _, new(groundLayer)))
            return;
        isTriggered = true;
        freeFallPlayerActor.StartImpactLanding();
    }

    public bool IsCanUseAbility() => true;
    public bool EnoughStatValue() => true;
}
