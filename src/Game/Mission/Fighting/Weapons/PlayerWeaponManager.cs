/*
 * Turns the player's shoot, fire and aim input into orders for weapon controls, one in each slot,
 * and keeps the crosshair up to date. Input callbacks only note what is held; OnStep later hands a
 * change to the control in that slot, while OnFrame runs the visual updates and moves the
 * crosshair. EquipWeapon builds a control through CreateWeaponControl and replaces the one that
 * was in the slot. A replaced control that still has projectiles in the air moves to
 * waitForFinishControls, where OnStep drives it until they are gone.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IInventoryManager), typeof(IPlayerManager))]
public sealed class PlayerWeaponManager() : Announcer<PlayerShotEvent, PlayerShotEventParametrs>(forgets: false),
    IPlayerWeaponManager, IShootParametrs, IPostResolved
{
    private const int CrosshairScatterMultiplier = 4;

    /// <summary>Seconds in which the crosshair covers most of its way to a person for whom the shot is meant, or back to the middle.</summary>
    private const float CrosshairTime = 0.04f;

    private static readonly Vector2 middle = new(0.5f, 0.5f);

    private static readonly ShotSlot[] slots = [ShotSlot.Shoot, ShotSlot.Fire];

    private readonly Dictionary<ShotSlot, bool> shotInputs = new() { [ShotSlot.Shoot] = false, [ShotSlot.Fire] = false };
    /// <summary>
    /// A mark stays set until the slot has a control to hear of it, so a button pressed with an
    /// empty slot reaches the next weapon that is equipped there.
    /// </summary>
    private readonly Dictionary<ShotSlot, bool> shotInputsChanged = new() { [ShotSlot.Shoot] = false, [ShotSlot.Fire] = false };
    private readonly Dictionary<ShotSlot, IWeaponTypeControl> slotsControls = [];
    /// <summary>
    /// The first list holds the same controls as slotsControls. The second holds removed ones,
    /// which get physics steps but no input, frame updates or new modificator.
    /// </summary>
    private readonly List<IWeaponTypeControl> controls = [], waitForFinishControls = [];

    /// <summary>
    /// Each class must derive from WeaponTypeControl. For a weapon type that is not listed here no
    /// control is made, and its slot stays empty.
    /// </summary>
    private readonly Dictionary<WeaponType, Type> weaponControlClasses = new()
    {
        [WeaponType.Range] = typeof(RangeWeaponTypeControl),
        [WeaponType.LaserVision] = typeof(RangeWeaponTypeControl),
        [WeaponType.Projectile] = typeof(ProjectileWeaponControl),
        [WeaponType.Grenade] = typeof(GrenadeWeaponControl),
        [WeaponType.Thrower] = typeof(ThrowerWeaponControl),
        [WeaponType.Kinetic] = typeof(KineticWeaponControl),
    };

    internal string defaultEffect = VisualEffectType.None;
    internal EnvironmentEffect[] environmentEffects = [];
    /// <summary>
    /// Must be set before the first weapon is equipped, because each control receives it when it is
    /// created.
    /// </summary>
    internal WeaponConfig config = null!;

    [Inject] private WireboxContext context = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private IWeaponModificator? modificator;
    private float lastScatterValue;
    /// <summary>
    /// In viewport coordinates, where 0.5, 0.5 is the middle of the screen.
    /// </summary>
    private Vector2 crosshair = middle;
    private bool isBlocked;

    public IReadOnlyDictionary<ShotSlot, IWeaponTypeControl> SlotsControls => slotsControls;
    public bool TakesAim { get; private set; }

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.Shoot, ShootInput, false);
        inputManager.SubscribeToInputEvent(InputType.Fire2, FireInput, false);
        inputManager.SubscribeToInputEvent(InputType.Aim, AimInput, false);
        inputManager.SubscribeToInputEvent(InputType.Sprint, SprintInput, false);
        EquipCurrentWeapon();
    }

    public bool IsShooting() => IsShooting(ShotSlot.Fire) || IsShooting(ShotSlot.Shoot);

    /// <summary>
    /// Kept in the field as well, so that CreateWeaponControl can pass it to controls that are made
    /// later.
    /// </summary>
    public void SetModificator(IWeaponModificator? modificator)
    {
        this.modificator = modificator;
        foreach (var control in controls) control.SetModificator(modificator);
    }

    public void EquipWeapon(IWeapon? weapon, IReadOnlyList<Transform>? muzzles, ShotSlot slot, bool isAimed)
    {
        // Whoever puts on other clothes or picks something up goes on firing.
        shotInputsChanged[slot] |= shotInputs[slot] && weapon is IModable same
            && (slotsControls.GetValueOrDefault(slot)?.GetRangeWeaponConfig() as IModable)?.GetName() == same.GetName();
        // Only now, because the comparison above reads the name of the old weapon. If the names
        // match while the button is held, the new mark makes OnStep send InputChanged(true) to the
        // new control; after a change to another weapon the button must be pressed anew.
        Remove(slot);
        if (weapon is null || CreateWeaponControl(weapon.WeaponType, null) is not { } control) return;
        slotsControls[slot] = control;
        controls.Add(control);
        control.Equip(weapon, muzzles, isAimed);
    }

    /// <summary>
    /// The Fire slot stays empty afterwards, while the Shoot slot gets the inventory's current
    /// range weapon back.
    /// </summary>
    public void UnequipWeapons()
    {
        Remove(ShotSlot.Shoot);
        Remove(ShotSlot.Fire);
        EquipCurrentWeapon();
    }

    /// <summary>
    /// Runs from 0 just after a shot to 1 when ready: with a delay of 2 seconds, half a second
    /// after the shot gives 0.25. An empty slot, or a weapon without an animated reload, counts as
    /// ready.
    /// </summary>
    public float ShotSlotCooldown(ShotSlot slot) =>
        slotsControls.GetValueOrDefault(slot) is { } control && control.GetRangeWeaponConfig() is { IsAnimateReload: true } weapon
            ? Maths.Clamp01(control.TimeSinceLastShot() / ShotUtils.GetAttackDelay(weapon)) : 1;

    /// <summary>
    /// Does not put the control into a slot; EquipWeapon does that. Without ammo of its own the
    /// control draws on the inventory.
    /// </summary>
    public IWeaponTypeControl? CreateWeaponControl(WeaponType type, IWeaponAmmo? ammo)
    {
        if (!weaponControlClasses.TryGetValue(type, out var kind)) return null;
        var control = context.InjectDependenciesTo<WeaponTypeControl>(kind);
        control.SetConfig(config);
        control.SetEventController(Events);
        control.SetModificator(modificator);
        control.SetWeaponAmmo(ammo ?? inventoryManager);
        return control;
    }

    /// <summary>
    /// The first entry with this damage type wins, so the order of the array matters if a type
    /// occurs twice.
    /// </summary>
    public string GetEnvironmentEffect(DamageType damageType)
    {
        foreach (var effect in environmentEffects)
            if (effect.DamageType == damageType) return effect.VisualEffect;
        return defaultEffect;
    }

    public LayerMask GetShootLayerMask() => config.GetShootLayerMask();

    protected override void OnCheck() => Require(config is not null);

    protected override void OnFrame()
    {
        // Comes before the check for standing time, so the scatter also follows a change of weapon
        // during a pause.
        ShowScatter();
        // Beams that are drawn while time stands still never fade.
        if (Time.Delta == 0) return;
        // Counts by index, as a control may cause a weapon to be equipped or removed during its
        // update, and a foreach would then throw.
        for (var i = 0; i < controls.Count; i++) controls[i].UpdateProcess();
        ShowWhoIsMeant();
    }

    protected override void OnStep()
    {
        for (var i = 0; i < controls.Count; i++) controls[i].FixedUpdateProcess();
        // Runs backwards because Finish may take the current control out of the list.
        for (var i = waitForFinishControls.Count - 1; i >= 0; i--) Finish(waitForFinishControls[i]);
        foreach (var slot in slots)
        {
            if (!shotInputsChanged[slot] || !slotsControls.TryGetValue(slot, out var control)) continue;
            // Cleared before the call, so that a mark set by EquipWeapon during InputChanged is
            // not lost.
            shotInputsChanged[slot] = false;
            control.InputChanged(shotInputs[slot]);
        }
    }

    private bool IsShooting(ShotSlot slot) => slotsControls.TryGetValue(slot, out var control) && control.IsNeedShot();

    private void ShootInput(float value) => Press(ShotSlot.Shoot, value > 0);
    private void FireInput(float value) => Press(ShotSlot.Fire, value > 0);
    private void AimInput(float value) => TakesAim = value > 0;

    /// <summary>Whoever runs off before his weapon is ready does not want to shoot any more.</summary>
    private void SprintInput(float value)
    {
        if (value > 0)
            foreach (var control in controls) control.GiveUpEarlyShot();
    }

    private void Press(ShotSlot slot, bool isHeld)
    {
        // Compares with the old state, so it must come before the assignment. The mark is only
        // ever added here: press and release between two steps leave it set, and the control hears
        // the last state once.
        shotInputsChanged[slot] |= shotInputs[slot] != isHeld;
        shotInputs[slot] = isHeld;
    }

    /// <summary>
    /// Anything in the hand that is not a range weapon empties the Shoot slot.
    /// </summary>
    private void EquipCurrentWeapon()
    {
        if (inventoryManager.GetCurrentWeapon() is IRangeWeapon weapon) EquipWeapon(weapon, null, ShotSlot.Shoot, isAimed: true);
        else Remove(ShotSlot.Shoot);
    }

    private void Remove(ShotSlot slot)
    {
        if (!slotsControls.Remove(slot, out var control)) return;
        // Must come before Unequip, since ending a beam still needs the equipped weapon to find
        // its muzzles and tracer.
        control.StopAttack();
        controls.Remove(control);
        // Projectiles that are on their way need no weapon any more, and must not use the next one in the hand.
        control.Unequip();
        // Without further steps the projectiles' time limit would no longer be checked, and those
        // that meet nothing would not land.
        if (control.IsHaveActivity()) waitForFinishControls.Add(control);
    }

    /// <summary>Moves the projectiles of a removed weapon until all have landed.</summary>
    private void Finish(IWeaponTypeControl control)
    {
        // Steps first and asks afterwards, because the last projectile may land in this very step.
        control.FixedUpdateProcess();
        if (!control.IsHaveActivity()) waitForFinishControls.Remove(control);
    }

    /// <summary>Moves the crosshair to the person or vehicle for which the next shot is meant.</summary>
    private void ShowWhoIsMeant()
    {
        var control = slotsControls.GetValueOrDefault(ShotSlot.Shoot);
        var ((id, place), wanted) = (control?.GetMeant() ?? (-1, default), middle);
        // The sign for a blocked shot appears only while nobody is meant, and the UI is called
        // only when the state flips.
        if ((id == -1 && control?.IsBlocked() == true) != isBlocked) defaultUIController.ShowBlocked(isBlocked = !isBlocked);
        // A point behind the camera has no useful place on the screen, so the crosshair then heads
        // for the middle.
        if (id != -1 && cameraManager.WorldToViewportPoint(place) is { Z: > 0 } seen) wanted = new(seen.X, seen.Y);
        if (wanted == crosshair) return;
        // The share of the way depends on the time passed, not on the frame rate: 0.04 seconds
        // cover about 63 %, and two frames of 0.02 seconds with 39 % of the rest each come to the
        // same. Below a distance of 0.001 it jumps to the goal, or it would creep on and call the
        // UI in each frame.
        crosshair = Vector2.DistanceSquared(wanted, crosshair) < 0.000001f ? wanted
            : Vector2.Lerp(crosshair, wanted, 1 - MathF.Exp(-Time.Delta / CrosshairTime));
        defaultUIController.SetCrosshairPlace(crosshair);
    }

    private void ShowScatter()
    {
        // −1 stands for no weapon in the slot or an actor who cannot shoot, and 0 for a control
        // without a range weapon. Otherwise a scatter of 0.5 is shown as 2.
        var scatter = !slotsControls.TryGetValue(ShotSlot.Shoot, out var control) || !currentActorProcessor.CurrentActorCanShoot() ? -1
            : control.GetRangeWeaponConfig() is { } weapon ? ShotUtils.GetScatterValue(weapon, control.TimeSinceLastShot()) * CrosshairScatterMultiplier : 0;
        if (Maths.AreClose(scatter, lastScatterValue)) return;
        defaultUIController.SetCrosshairScatter(scatter);
        lastScatterValue = scatter;
    }
}
