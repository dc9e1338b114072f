/*
 * Runs a laser weapon whose muzzles are the eye bones of the player's model. Activate builds the
 * weapon and equips a weapon control, to which this class hands itself as the ammunition, so the
 * control's requests for ammo are answered from stamina. SetInput passes key changes on to that
 * control, while ProcessFixedUpdate poses the player and turns him with the camera. Without a
 * fitting weapon there is no control, and the calls to it are skipped.
 */
using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player shoots a laser from his eyes. Its ammunition is his stamina.</summary>
public sealed class EyeLaserAbilityController : IAbility, IWeaponAmmo
{
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStatsManager statsManager = null!;

    /// <summary>
    /// Right eye first, then left. FindEyes refills this same array, and its length is also the
    /// loaded ammo that is reported.
    /// </summary>
    private readonly Transform[] muzzles = new Transform[2];
    private string weaponName = "";
    private LaserVisionResultingWeapon? weapon;
    private IWeaponTypeControl? weaponControl;
    private Animator? currentAnimator;
    private bool input, isPosed, isActivated;

    private bool HasStamina => playerManager.IsEnoughStaminaForAction(StaminaActionType.EyeLaser);

    public void SetParameters(BaseAbilityParametrs? abilityParameters)
    {
        if (abilityParameters is EyeLaserAbilityParametrs laser) weaponName = laser.WeaponName;
    }

    public bool IsActivated() => isActivated;

    public void Activate()
    {
        if (isActivated) return;
        isActivated = true;
        // Any other kind of weapon gives null: the ability then counts as activated but has no
        // beam.
        weapon = databaseManager.GetInfo<WeaponInfo>(weaponName) is LaserVisionWeaponInfo eyes ? new(eyes) : null;
        if (weapon is null) return;
        OnStatsRecalculate();
        FindEyes(playerManager.GetCurrentPlayerPresenter());
        weaponControl = playerWeaponManager.CreateWeaponControl(weapon.WeaponType, this);
        weaponControl?.Equip(weapon, muzzles, isAimed: true);
    }

    /// <summary>Ends the beam and its sound.</summary>
    public void Deactivate()
    {
        if (!isActivated) return;
        // Before Unequip, while the control is still there to be told that the key was released.
        SetInput(0);
        weaponControl?.Unequip();
        weaponControl = null;
        Pose(false);
        isActivated = false;
    }

    public void ProcessUpdate() => weaponControl?.UpdateProcess();

    public void ProcessFixedUpdate()
    {
        // The input is kept when stamina runs out, so the pose returns with the stamina, without a
        // new press.
        var stares = input && HasStamina;
        Pose(stares);
        // The height is dropped so that the body turns but does not tilt when he looks up or down.
        if (stares) playerManager.GetPlayerTransform().Forward = Maths.Normalise(cameraManager.GetGameCameraForward() with { Y = 0 });
        weaponControl?.FixedUpdateProcess();
    }

    public bool IsCanUseAbility() => HasStamina;
    public bool EnoughStatValue() => true;

    public void SetInput(float value)
    {
        var pressed = value >= 1;
        // Only changes go on to the control; a repeated value does nothing.
        if (pressed == input) return;
        input = pressed;
        weaponControl?.InputChanged(pressed);
    }

    public void OnStatsRecalculate()
    {
        // Starts from the damage in the info each time, so repeated calls do not pile up the
        // bonus: 20 with a stat of 0.5 gives 30.
        if (weapon is not null) weapon.Damage = weapon.Info.Damage * (1 + statsManager.GetStatValue(weapon.Info.DamageStat));
    }

    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter)
    {
        currentAnimator = currentPlayerPresenter.GetAnimator();
        FindEyes(currentPlayerPresenter);
    }

    public bool DecreaseAmmo(int value)
    {
        // Each unit costs one stamina action. If stamina runs out midway, the units already paid
        // are not given back: asked for 2 with enough for 1, it takes one and returns false.
        for (; value > 0; value--)
        {
            if (!HasStamina) return false;
            playerManager.ConfirmStaminaAction(StaminaActionType.EyeLaser);
        }
        return true;
    }

    public int GetLoadedAmmo() => HasStamina ? muzzles.Length : 0;
    public int GetCartridgeClipSize() => weapon?.CartridgeClipSize ?? 0;
    public bool CanReload() => false;
    public bool StartReloading() => true;
    public bool IsReloading() => false;
    public bool IsAvailableToShoot() => HasStamina;
    public int GetTotalAmmo() => GetLoadedAmmo();

    private void Pose(bool stares)
    {
        if (stares == isPosed) return;
        isPosed = stares;
        currentAnimator?.Set(Anim.EyeLaserAnimationHash, stares);
        // Takes back a shot trigger, so that it does not play once the pose has ended.
        if (!stares) currentAnimator?.Unfire(PlayerAnimationsContainer.ShootHash);
    }

    private void FindEyes(IPlayerPresenter body)
    {
        // A body without a model helper leaves the earlier eyes in place.
        if (body.GetModelHelper() is not { } model) return;
        (muzzles[0], muzzles[1]) = (model.GetBoneTransform(HumanBone.RightEye)!, model.GetBoneTransform(HumanBone.LeftEye)!);
    }
}
