/*
 * Turns the held rope key into shots, with a cooldown between them. ProcessUpdate takes the
 * current aim from ropeFlyActor before IsCanUseAbility judges it, so the aim that is checked is
 * also the one that is reported. The shot itself is left to the current actor, and an actor that
 * does not implement IAvailableToRopeShootActor blocks it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shoots a rope at what the crosshair rests on, and shoots again as long as the key is held.</summary>
public sealed class RopeAbilityController : IAbility
{
    internal const float ShootRopeCooldown = 1.5f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private IAvailableToRopeShootActor? availableToRopeShootActor;
    private IPlayerActor? currentPlayerActor;
    private RopeAbilityParametrs? ropeAbilityParameters;
    private Transform? ropeSource;
    private RopeShootInfo currentInfo;
    private bool shootRopeInput, isActiveAlready;
    private float validateTime;

    public void SetParameters(BaseAbilityParametrs? abilityParameters) => ropeAbilityParameters = abilityParameters as RopeAbilityParametrs;
    public bool IsActivated() => isActiveAlready;

    public void Activate()
    {
        if (isActiveAlready) return;
        ropeFlyActor.SetParameters(ropeAbilityParameters);
        currentInfo = ropeFlyActor.GetCurrentShootInfo();
        isActiveAlready = true;
    }

    public void Deactivate()
    {
        // Another actor may hold the player by now, and then there is no flight to break off.
        if (currentPlayerActor == ropeFlyActor) ropeFlyActor.StopProcess();
        ropeFlyActor.SetParameters(null);
        isActiveAlready = false;
    }

    public void ProcessUpdate()
    {
        currentInfo = ropeFlyActor.GetCurrentShootInfo();
        if (!shootRopeInput || !IsCanUseAbility()) return;
        // A shot at 10 s allows the next one from 11.5 s on, even if the flight ends sooner.
        validateTime = Time.Now + ShootRopeCooldown;
        var shot = currentInfo;
        availableToRopeShootActor!.OnRopeShootStart();
        factManager.SendEvent(new RopeShootTargetContainer(shot.TargetID, shot.RopeRayHitPosition));
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseRopeAbility, 1);
    }

    /// <summary>
    /// Water rules out only a plain surface; a target with an ID of 0 or more can be caught there
    /// too. A true result also means that availableToRopeShootActor is not null, which
    /// ProcessUpdate relies on.
    /// </summary>
    public bool IsCanUseAbility() => Time.Now >= validateTime
        && currentInfo.GotObject && (currentInfo.TargetID >= 0 || !waterManager.IsInWater(currentInfo.RopeRayHitPosition))
        && playerManager.IsEnoughStaminaForAction(StaminaActionType.Rope)
        && availableToRopeShootActor?.IsCanStartRopeShoot() == true && ropeSource.IsAlive;

    public bool EnoughStatValue() => true;
    public void SetInput(float value) => shootRopeInput = value >= 1;

    public void OnActorChange(IPlayerActor currentActor)
    {
        currentPlayerActor = currentActor;
        availableToRopeShootActor = currentActor as IAvailableToRopeShootActor;
    }

    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) =>
        ropeSource = currentPlayerPresenter.GetModelHelper()?.GetPlaceholder(ClothesSlot.RightPalm);
}
