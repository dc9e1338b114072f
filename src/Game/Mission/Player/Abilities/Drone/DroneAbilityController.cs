/*
 * Flies a drone beside the player and fires its gun while the player holds the shoot key. Activate
 * only prepares the weapon and starts a delay; when that has run out in ProcessUpdate, Arrive
 * takes the presenter from the pool and sets inited, and until then there is nothing to move or
 * shoot with. After that ProcessUpdate chooses between shooting and wandering, both of which set
 * followOffset, and ProcessFixedUpdate flies the drone towards that place. Deactivate gives the
 * presenter back and clears the flags, so the next Activate begins with the delay again.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A drone flies along with the player and shoots at what he shoots at.</summary>
public sealed class DroneAbilityController : IAbility, IPostInject
{
    private const float MaxRayLength = 100, ArrivalDistance = 2, Scatter = 0.2f;

    /// <summary>Metres that the drone keeps above water. While the player dives, it waits there.</summary>
    private const float AboveWater = 1.5f;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private DroneAbilityParametrs parametrs = null!;
    private DronePresenter? dronePresenter;
    private NPCWeaponConfig weaponConfig = null!;
    private Transform cameraTransform = null!, followTarget = null!;
    private Vector3 followOffset;
    /// <summary>
    /// appearanceTimer counts up to the delay; the other three count down to zero.
    /// </summary>
    private float appearanceTimer, changePositionTimer, flipTimer, shootStateTimer;
    /// <summary>
    /// While inited is true, dronePresenter is set, and the null-forgiving uses of it rest on that.
    /// </summary>
    private bool isActiveAlready, appearing, inited, shooting, shootInput;

    public void PostInject() => cameraTransform = cameraManager.GetGameCameraTransform();

    public void SetParameters(BaseAbilityParametrs? abilityParameters)
    {
        if (abilityParameters is DroneAbilityParametrs drone) parametrs = drone;
    }

    public bool IsActivated() => isActiveAlready;

    public void Activate()
    {
        if (isActiveAlready) return;
        // Needs parametrs, so SetParameters has to come first. The config is new at each
        // activation, so the time of the last shot is not carried over.
        weaponConfig = new() { Weapon = databaseManager.GetInfo<WeaponInfo>(parametrs.WeaponName) };
        (changePositionTimer, flipTimer) = (Scattered(parametrs.ChangePositionPeriod), Scattered(parametrs.FlipPeriod));
        (inited, appearing, isActiveAlready, appearanceTimer) = (false, true, true, 0);
        inputManager.SubscribeToInputEvent(InputType.Shoot, OnShootInput, false);
    }

    public void Deactivate()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.Shoot, OnShootInput);
        (shooting, shootInput, appearing, inited, isActiveAlready) = (false, false, false, false, false);
        // There is no presenter yet if the ability ends during the appearance delay.
        if (dronePresenter is not null) poolManager.ReturnToPool(dronePresenter);
        dronePresenter = null;
    }

    public void ProcessUpdate()
    {
        if (appearing)
        {
            if (appearanceTimer >= parametrs.AppearanceDelay) Arrive();
            else appearanceTimer += Time.Delta;
        }
        if (!inited) return;
        // Shoot comes before the countdown, because it refills shootStateTimer. The drone thus
        // keeps its shooting place until ShootStateTime has passed since the last shot, and the
        // wander timers stand still meanwhile.
        if (shootInput && CanShoot()) Shoot();
        if (shooting) shooting = (shootStateTimer -= Time.Delta) > 0;
        else Wander();
    }

    public void ProcessFixedUpdate()
    {
        if (!inited || !followTarget.IsAlive) return;
        var drone = dronePresenter!.Transform;
        // The offset follows the player's own axes: (1, 2, -1) means one metre to his right, two
        // up and one behind him.
        var goal = followTarget.Position + followTarget.Right * followOffset.X + followTarget.Up * followOffset.Y + followTarget.Forward * followOffset.Z;
        // With the surface at 10 and a goal at height 8, the drone goes to 11.5; a goal already
        // above that stays as it is.
        if (waterManager.IsInWater(followTarget.Position, out var surface)) goal.Y = MathF.Max(goal.Y, surface + AboveWater);
        // The position changes by a limited distance, but the rotation by a share of the angle
        // that is left, so the turn slows down as it nears the camera's rotation.
        dronePresenter.Move(Maths.MoveTowards(drone.Position, goal, parametrs.MoveSpeed * Time.Delta),
            Maths.Slerp(drone.Rotation, cameraTransform.Rotation, parametrs.RotateSpeed * Time.Delta));
    }

    public void OnTeleport(Vector3 position)
    {
        // Place rather than Move, so that the picture jumps along with the player instead of
        // gliding across the gap.
        if (inited) dronePresenter!.Place(position + followOffset, dronePresenter.Transform.Rotation);
    }

    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) => followTarget = currentPlayerPresenter.GetTransform();

    /// <summary>Always false, because the drone has no button.</summary>
    public bool IsCanUseAbility() => false;

    public bool EnoughStatValue() => true;

    private void OnShootInput(float value) => shootInput = value > 0;

    /// <summary>The drone cannot be seen or heard before this.</summary>
    private void Arrive()
    {
        (appearing, appearanceTimer, inited) = (false, 0, true);
        followTarget = playerManager.GetCurrentPlayerPresenter().GetTransform();
        dronePresenter = poolManager.GetFromPool<DronePresenter>(parametrs.DronePresenter);
        // Guns of other weapon types, and weapons that are not range weapons, count as one shot
        // per second for the animation.
        dronePresenter.Init(weaponConfig.Weapon is IRangeWeapon { WeaponType: WeaponType.Range or WeaponType.Projectile } gun ? gun.FireRate : 1,
            parametrs.ShootAnimationLength);
        // Begins two metres behind the camera, so the drone flies into view from there.
        dronePresenter.Place(cameraTransform.Position - cameraTransform.Forward * ArrivalDistance, cameraTransform.Rotation);
        ChangeFollow();
    }

    /// <summary>The first place is the one to shoot from.</summary>
    private void ChangeFollow() => followOffset = shooting ? parametrs.FollowOffsets[0] : World.Current.Random.Pick(parametrs.FollowOffsets);

    private void Wander()
    {
        changePositionTimer -= Time.Delta;
        flipTimer -= Time.Delta;
        if (changePositionTimer <= 0)
        {
            changePositionTimer = Scattered(parametrs.ChangePositionPeriod);
            ChangeFollow();
        }
        if (flipTimer > 0) return;
        flipTimer = Scattered(parametrs.FlipPeriod);
        dronePresenter!.Flip();
    }

    /// <summary>
    /// A weapon that is not a range weapon never fires. For the others, the gun's attack delay has
    /// to pass between shots.
    /// </summary>
    private bool CanShoot() => weaponConfig.Weapon is IRangeWeapon gun && Time.Now - weaponConfig.LastShootTime > ShotUtils.GetAttackDelay(gun);

    private void Shoot()
    {
        if (!shooting)
        {
            shooting = true;
            // Has to follow the change of shooting, which ChangeFollow reads to take the first
            // place instead of a random one.
            ChangeFollow();
        }
        shootStateTimer = parametrs.ShootStateTime;
        dronePresenter!.ShootAnim();
        var ((from, sight), focus) = (cameraManager.GetShootRay(), cameraManager.GetCameraFocus(MaxRayLength));
        // Without a hit, the aim is the point 100 metres along the sight. The shot then goes from
        // the muzzle to that point, not parallel to the camera, so it meets the crosshair although
        // the drone hovers to the side.
        var aim = focus.GotObject ? focus.RayHit.Point : from + sight * MaxRayLength;
        var muzzle = dronePresenter.GetMuzzle();
        npcShootManager.NPCShoot(playerManager.GetPlayerID(), weaponConfig, muzzle, muzzle.Position, Maths.Normalise(aim - muzzle.Position));
        weaponConfig.LastShootTime = Time.Now;
    }

    /// <summary>
    /// Draws between 80 and 120 percent of the period: 10 seconds become 8 to 12.
    /// </summary>
    private static float Scattered(float period) => period * World.Current.Random.Range(1 - Scatter, 1 + Scatter);
}
