/*
 * Defines the items that restore health, armour, stamina or a vehicle, and the parachute. Each
 * class fills in the hooks of BaseUsableItem: CanUse tells whether use is possible now, IsNeeded
 * whether the value has sunk to the automatic threshold, and Work does the restoring. Amounts are
 * shares of the maximum and not of what is missing, so 0.5 with a maximum of 200 restores 100.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class UsableMedKit : BaseUsableItem
{
    /// <summary>The share of full health that is restored.</summary>
    internal float
        restoreHPProcent, // to the player
        teammateRestoreHPProcent = 0.35f; // to the team-mate

    /// <summary>
    /// Gives a share and not health points, 0.35 unless it was set otherwise. Work does not use it;
    /// the player's own share is separate.
    /// </summary>
    public float GetTeammateMedKitPower() => teammateRestoreHPProcent;

    /// <summary>
    /// Refused at full health, so that a kit is not spent for nothing.
    /// </summary>
    private protected override bool CanUse => base.CanUse && playerManager.GetPlayerHP() < playerManager.GetPlayerMaxHP();
    /// <summary>
    /// The border counts as needed: with a share of 0.3 and a maximum of 200 this is true from 60
    /// downwards.
    /// </summary>
    private protected override bool IsNeeded => playerManager.GetPlayerHP() <= playerManager.GetPlayerMaxHP() * ValueProcentForAuto;
    private protected override GameStatisticsType? Statistic => GameStatisticsType.UseMedKit;
    /// <summary>
    /// The amount does not depend on the present health, and nothing is cut off at the maximum
    /// here.
    /// </summary>
    private protected override void Work() => playerManager.HealPlayer(playerManager.GetPlayerMaxHP() * restoreHPProcent);
}

public sealed class UsableArmor : BaseUsableItem
{
    internal float addArmorProcent;

    private protected override bool CanUse => base.CanUse && playerManager.GetPlayerArmor() != playerManager.GetPlayerMaxArmor();
    private protected override bool IsNeeded => playerManager.GetPlayerArmor() <= playerManager.GetPlayerMaxArmor() * ValueProcentForAuto;
    private protected override GameStatisticsType? Statistic => GameStatisticsType.UseArmorKit;
    private protected override void Work() => playerManager.AddArmor(playerManager.GetPlayerMaxArmor() * addArmorProcent);
}

public sealed class UsableStaminaKit : BaseUsableItem
{
    internal float restoreStaminaProcent;

    private protected override bool CanUse => base.CanUse && playerManager.GetPlayerStamina() < playerManager.GetPlayerMaxStamina();
    private protected override bool IsNeeded => playerManager.GetPlayerStamina() <= playerManager.GetPlayerMaxStamina() * ValueProcentForAuto;
    private protected override GameStatisticsType? Statistic => GameStatisticsType.UseStaminaKit;
    private protected override void Work() => playerManager.AddStamina(playerManager.GetPlayerMaxStamina() * restoreStaminaProcent);
}

/// <summary>Repairs the vehicle that the player sits in, once it is damaged enough.</summary>
public sealed class UsableRepairKit : BaseUsableItem
{
    /// <summary>
    /// The first is the share of full vehicle health that a kit gives back, the second the share
    /// below which it may be used: with a maximum of 1000, below 690.
    /// </summary>
    internal float repairProcent, minimalForUseProcent = 0.69f;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>On foot there is nothing to repair.</summary>
    public override bool GoToShopIfCountZero => base.GoToShopIfCountZero && currentActorProcessor.IsCurrentActorHasVehicle(out _);

    /// <summary>
    /// Does not ask base.CanUse, so the count is checked here. The order matters: the driver may be
    /// questioned only after the first call has found a vehicle.
    /// </summary>
    private protected override bool CanUse => ItemCount >= 1 && currentActorProcessor.IsCurrentActorHasVehicle(out var driver)
        && driver.IsVehicleInited() && driver.IsVehicleAlive() && driver.GetVehicleHP() < driver.GetVehicleMaxHP() * minimalForUseProcent;

    private protected override bool IsNeeded => currentActorProcessor.IsCurrentActorHasVehicle(out var driver)
        && driver.GetVehicleHP() <= driver.GetVehicleMaxHP() * ValueProcentForAuto;

    private protected override GameStatisticsType? Statistic => GameStatisticsType.UseRepairKit;

    private protected override void Work()
    {
        // Looks the vehicle up again and does nothing if there is none.
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var driver)) driver.RepairVehicle(driver.GetVehicleMaxHP() * repairProcent);
    }
}

/// <summary>A parachute, which is used up when it opens. The actor of the fall opens it.</summary>
public sealed class UsableParachute : BaseUsableItem
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    public override bool GoToShopIfCountZero => false;

    /// <summary>
    /// An endless parachute passes even with a count of 0. Without a current actor the pattern
    /// fails, and the answer is no.
    /// </summary>
    private protected override bool CanUse => (IsEndless || ItemCount >= 1) && playerManager.IsAlive()
        && currentActorProcessor.GetCurrentActor() is { } actor && !actor.IsOnGround() && slotsManager.IsItemEquipped(itemType);

    /// <summary>
    /// Depends on what is in the backpack slot; an empty slot gives false.
    /// </summary>
    private protected override bool IsEndless => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is { IsInfinityItem: true };
    private protected override void Work() { }
}
