/*
 * Casts rays from the player at the walls about him and passes the result to the climbing actor.
 * In each step ProcessFixedUpdate uses FindWall before a climb and FollowWall during it, starts a
 * climb if the conditions are met, and then calls SetWallInfo. isClimbing selects between the two
 * searches; StartClimbing sets it, and OnActorChange clears it when an actor of another kind takes
 * over.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Looks for a wall to climb while the player jumps, falls or swims, and keeps him close to it.</summary>
public sealed class WallClimbAbilityController : IAbility, IPostInject
{
    /// <summary>
    /// A normal with a Y of 0.5 belongs to a surface that leans 30 degrees from upright; from there
    /// on FollowWall takes the wall as ended.
    /// </summary>
    private const float TopUpRayCastOffset = 1.7f, BotUpRayCastOffset = 0.2f, SideCastOffset = 0.5f, MaxSurfaceNormalY = 0.5f, BoundaryOffset = 1.7f;

    /// <summary>In m/s. A player who moves up more slowly does not want to climb.</summary>
    private const float MinVerticalSpeed = 1;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IStaticColliderManager staticColliderManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;

    private readonly Collider[] wallColliders = new Collider[20];
    private IPlayerActor? currentActor;
    private IAvailableToClimbActor? availableToClimbActor;
    private IPlayerPresenter playerPresenter = null!;
    private WallClimbAbilityParameters? parameters;
    private LayerMask wallLayerMask;
    private Hit lastRayCastHit;
    private bool isClimbing, canClimbing, isActiveAlready;
    private float canClimbTimer, xDirection;

    private Transform Player => playerPresenter.GetTransform();

    /// <summary>
    /// Parameters of another type become null, and ProcessFixedUpdate then stops before it looks
    /// for walls.
    /// </summary>
    public void SetParameters(BaseAbilityParametrs? abilityParameters) => parameters = abilityParameters as WallClimbAbilityParameters;

    public void PostInject()
    {
        playerPresenter = playerManager.GetCurrentPlayerPresenter();
        wallLayerMask = playerManager.GetWallLayerMask();
    }

    public void OnPresenterChange(IPlayerPresenter currentPlayerPresenter) => playerPresenter = currentPlayerPresenter;

    public void OnActorChange(IPlayerActor currentActor)
    {
        this.currentActor = currentActor;
        availableToClimbActor = currentActor as IAvailableToClimbActor;
        if (currentActor is not IWallClimbPlayerActor) isClimbing = false;
    }

    public bool IsActivated() => isActiveAlready;

    public void Activate()
    {
        if (isActiveAlready) return;
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, UpdateXInput, true);
        isActiveAlready = true;
    }

    public void Deactivate()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, UpdateXInput);
        if (currentActor == wallClimbPlayerActor) wallClimbPlayerActor.StopClimbing();
        isActiveAlready = false;
    }

    public void ProcessFixedUpdate()
    {
        // SetWallInfo is not called during this pause, so the actor keeps the refusal it was given
        // in the step that began it.
        if (canClimbTimer > 0)
        {
            canClimbTimer -= Time.Delta;
            return;
        }
        if (parameters is null || currentActor is null) return;
        canClimbing = !currentActor.IsOnGround() && !inventoryManager.WeaponIsReloading() && (isClimbing ? FollowWall(parameters) : FindWall(parameters));
        // The absolute value lets a fall count as well as a leap: -3 passes, 0.5 does not. Without
        // a rigidbody the speed is 0, and only the water test can start a climb.
        if (!isClimbing && canClimbing && (MathF.Abs(playerPresenter.GetRigidbody()?.Velocity.Y ?? 0) > MinVerticalSpeed || CheckWater()))
            StartClimbing(parameters);
        // Without a wall the normal and distance are those of the last hit, so they mean something
        // only together with canClimbing.
        wallClimbPlayerActor.SetWallInfo(canClimbing, lastRayCastHit.Normal, lastRayCastHit.Distance);
    }

    public bool IsCanUseAbility() => false;
    public bool EnoughStatValue() => true;

    private void UpdateXInput(float value) => xDirection = value;

    private bool FindWall(WallClimbAbilityParameters wall)
    {
        // Both heights must meet a wall, so one that is only knee-high is not climbed.
        if (availableToClimbActor is null || !HasNearWall(wall) || !Ray(wall, TopUpRayCastOffset, 0, 0, out _)
            || !Ray(wall, BotUpRayCastOffset, 0, 0, out var low)) return false;
        lastRayCastHit = low;
        return true;
    }

    private bool HasNearWall(WallClimbAbilityParameters wall)
    {
        var neck = playerPresenter.GetAnimator().PositionOf(HumanBone.Neck);
        var found = Physics.Overlap(Form.Sphere(neck, wall.StartClimbDistance), wallColliders, new(wallLayerMask));
        for (var i = 0; i < found; i++)
            if (staticColliderManager.ColliderIsStatic(wallColliders[i])) return true;
        return false;
    }

    private bool FollowWall(WallClimbAbilityParameters wall)
    {
        var isLow = Ray(wall, BotUpRayCastOffset, 0, 0, out var low);
        if (!Ray(wall, TopUpRayCastOffset, 0, 0, out var high) || MathF.Abs(high.Normal.Y) >= MaxSurfaceNormalY)
        {
            // The player's head is above the edge, so he must have time to get over it.
            if (isLow) canClimbTimer += wall.BreakClimbOnJumpTime;
            return false;
        }
        if (!isLow) return false;
        lastRayCastHit = low;
        // The player has reached a corner: looks for the wall that goes on round it, inwards or outwards.
        var side = MathF.Sign(xDirection);
        // With an xDirection of 0.4, side is 1: the first ray is turned by 90 degrees, and if it
        // finds nothing, the second starts 0.5 to the right and is turned by -30. If both fail,
        // the low hit stays.
        if (side != 0 && (Ray(wall, TopUpRayCastOffset, 0, side * 90, out var corner)
            || Ray(wall, TopUpRayCastOffset, side * SideCastOffset, side * -30, out corner))) lastRayCastHit = corner;
        return true;
    }

    /// <summary>Finds only walls that never move.</summary>
    private bool Ray(WallClimbAbilityParameters wall, float up, float aside, float turn, out Hit hit)
    {
        var from = Player.Position + Player.Up * up + Player.Right * aside;
        // A moving wall can fill hit although the result is false, so callers use it only on true.
        // The layers come from the parameters, not from wallLayerMask as in HasNearWall.
        return Physics.Ray(from, Vector3.Transform(Player.Forward, Maths.AngleAxis(turn, Vector3.UnitY)), wall.StartClimbDistance, out hit, new(wall.LayerMask))
            && staticColliderManager.ColliderIsStatic(hit.Collider);
    }

    private bool CheckWater()
    {
        var place = playerManager.GetPlayerPosition();
        // With the surface 1 above his position the player passes; with it 2 above he is under
        // water and does not.
        return waterManager.IsInWater(place) && !waterManager.IsInWater(place + Vector3.UnitY * BoundaryOffset);
    }

    private void StartClimbing(WallClimbAbilityParameters wall)
    {
        // If the actor refuses, isClimbing stays false, and a later step can try again.
        if (availableToClimbActor?.IsCanStartClimb() != true) return;
        playerPresenter.ShowWeapon(false);
        isClimbing = true;
        availableToClimbActor.StartClimb(wall);
    }
}
