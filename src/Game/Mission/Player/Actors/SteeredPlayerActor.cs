namespace Ostrel.Zelkor.Mission;

/// <summary>The base of all actors with movement keys and a panel of controls. If the body goes limp, it keeps its speed.</summary>
public abstract class SteeredPlayerActor : PlayerActor
{
    /// <summary>Metres from the hips within which a wall counts, and the greatest speed with which a limp body meets it.</summary>
    private const float BodyLength = 1.5f, FastestIntoWall = 3;

    [Inject] protected IInputManager inputManager = null!;
    [Inject] protected ICameraManager cameraManager = null!;
    [Inject] protected IWaterManager waterManager = null!;
    [Inject] protected IDefaultView defaultView = null!;
    [Inject] protected IDefaultUIController defaultUIController = null!;

    /// <summary>The movement keys, −1 to 1: x to the right, y ahead.</summary>
    protected Vector2 keyInput;

    private bool sprintInput;

    /// <summary>
    /// In the water, in the air and on a wall a sprint leads ahead, without any other key as well. Keys that only lead aside or back count for more.
    /// </summary>
    protected bool SprintsAhead => sprintInput && (keyInput.Y > 0 || keyInput == default);

    protected Transform BodyTransform => playerPresenter!.GetTransform();

    protected bool IsInDeepWater => waterManager.GetWaterInteractionType(BodyTransform.Position) >= WaterInteractionType.Swiming;

    public override void PlayerDie() => FallLimp();

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (isStopped) return;
        FallLimp();
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    /// <summary>Hands over to the limp body, unless the player's death has done so already.</summary>
    protected void FallLimp()
    {
        if (isStopped || !ragdollPlayerActor.IsStopped()) return;
        var velocity = GetPlayerVelocity();
        HandOver(ragdollPlayerActor);
        if (playerManager.GetCurrentPlayerPresenter().GetModelHelper()?.Rigidbodies is not { } limbs) return;
        velocity = BrakedAtWall(limbs[0].Transform.Position, velocity);
        foreach (var limb in limbs) limb.Velocity += velocity;
    }

    /// <summary>Who flies into a wall is there head first. At full speed, the head would get stuck in the wall and hold the whole body.</summary>
    private Vector3 BrakedAtWall(Vector3 hips, Vector3 velocity) =>
        velocity.Length() > FastestIntoWall && Physics.Ray(hips, velocity, BodyLength, out var wall, new(playerManager.GetGroundedLayerMask()))
            ? velocity + wall.Normal * MathF.Max(0, -Vector3.Dot(velocity, wall.Normal) - FastestIntoWall) : velocity;

    /// <summary>Listens to the movement keys. Keys that are held already count at once.</summary>
    protected void TakeKeys()
    {
        keyInput = default;
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, UpdateXInput, true);
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, UpdateYInput, true);
    }

    protected void TakeSprintKey()
    {
        sprintInput = false;
        // The present value comes at once, so a player who came running goes on running.
        inputManager.SubscribeToInputEvent(InputType.Sprint, UpdateSprintInput, true);
    }

    protected void LeaveSprintKey() => inputManager.UnsubscribeFromInputEvent(InputType.Sprint, UpdateSprintInput);

    protected void LeaveKeys()
    {
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, UpdateXInput);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, UpdateYInput);
    }

    protected void FollowBody()
    {
        if (cameraManager.GetFollowTarget() != BodyTransform) cameraManager.SetFollowTarget(BodyTransform, true);
    }

    protected void ShowControls(RightControllPanelType panel)
    {
        if (!defaultView.IsActive()) defaultView.Open();
        defaultView.ChangeRightControlPanel(panel);
    }

    /// <summary>Harm that the player does to himself by how he moves.</summary>
    protected void Hurt(float damage, DamageType damageType = DamageType.Simple) => playerManager.Hit(new HitParams
    {
        OwnerId = playerManager.GetPlayerID(),
        OtherId = -1,
        Damage = damage,
        DamageType = damageType,
        HitPos = playerManager.GetPlayerPosition(),
        HitDir = -Vector3.UnitY,
    });

    private void UpdateXInput(float value) => keyInput.X = MathF.Abs(value) < 0.01f ? 0 : value;
    private void UpdateYInput(float value) => keyInput.Y = MathF.Abs(value) < 0.01f ? 0 : value;
    private void UpdateSprintInput(float value) => sprintInput = value == 1;
}

/// <summary>One step of steering in the air.</summary>
/// <param name="LookDirection">Where the camera looks.</param>
public readonly record struct GlideInput(float ForwardInput, float SideInput, Vector3 LookDirection)
{
    /// <summary>Level, to where the camera looks.</summary>
    public Vector3 Ahead => Maths.Normalise(LookDirection with { Y = 0 });

    public Vector3 ToTheRight => Vector3.Cross(Vector3.UnitY, Ahead);
}
