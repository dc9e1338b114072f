using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Turns simple orders into movements of a character's body: walk there, aim at that, shoot, strike. It belongs to one character for good. While the
/// character waits, lies or sits, it has no body, and the orders wait.
/// </summary>
public sealed partial class NPCController : IPostInject
{
    private const string HittedStateAnimationTag = "Hitted";
    private const int MeleeHittedAnimationCount = 7;
    private const int HitStanInMeleeFightProbability = 50;
    private const float MinVelocityToHardLanding = -9;

    /// <summary>Seconds after a blow that has stopped the character, in which no other can stop it. So it gets a chance to strike back.</summary>
    private const float UnstoppableTime = 3.2f;

    /// <summary>In m/s. On a car that drives faster than this the character falls.</summary>
    private const float KeepsBalance = 4;

    private static readonly int MeleeHittedHash = Animator.Hash("MeleeHitted"), MeleeHittedTypeHash = Animator.Hash("MeleeHittedType"),
        InHittedStateHash = Animator.Hash("InHittedState"), FlinchHash = Animator.Hash("Flinch"), PainHash = Animator.Hash("Pain"),
        StandsFirmHash = Animator.Hash("StandsFirm");

    /// <summary>The damage of a fall, depending on the vertical speed at its end.</summary>
    private static readonly Curve damageLandingMultiplier = Curve.Ease((-20, 5), (-9, 2));

    [Inject] private INPCManager npcManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ISoundManager soundManager = null!;

    private HumanoidMovementController movementController = null!;
    private HumanoidFightController humanoidFightController = null!;
    private SmartNPCPresenter? presenter;
    private Animator controlledAnimator = null!;
    private int weaponLayerWeightIndex;
    private bool inHittedState, inFightState, inAirFromJumper, jumpAside;
    private float lastStopTime = float.NegativeInfinity, lastBlowTime = float.NegativeInfinity;

    /// <summary>The mark that shows it on the map.</summary>
    public MapIconType CurrentMapIcon { get; set; }

    /// <summary>The character has a body now.</summary>
    public bool IsSetuped { get; private set; }

    /// <summary>There are too many characters, and this one may disappear when nobody sees it.</summary>
    public bool IsExcess { get; set; }

    /// <summary>Whether blows only hurt the character and do not move it, because somebody will look for it at its place.</summary>
    public bool StandsFirm { get; set; }

    public bool IsAsideJumpProgress => jumpAside || movementController.IsJumpAside;
    public bool OnGround => humanoidFightController.OnGround() || movementController.OnGround();

    private SmartNPCPresenter Body =>
        presenter ?? throw new NullReferenceException($"PresenterIsNull {presenter is null} OnGround {OnGround} IsSetuped {IsSetuped} ");
    private Vector3 Position => Body.Transform.Position;

    public void PostInject()
    {
        movementController = new HumanoidMovementController(npcManager.GetHighFrictionMaterial(),
            npcManager.GetZeroFrictionMaterial(), npcManager.GetGroundLayerMask(), soundManager);
        humanoidFightController = new HumanoidFightController(universalDialer, soundManager, true);
    }

    /// <summary>Gives the character another body, or none.</summary>
    public void SetPresenter(SmartNPCPresenter? newPresenter)
    {
        if (newPresenter == presenter) return;
        Release();
        presenter = newPresenter;
        if (presenter is not null)
        {
            var body = presenter.GetRigidbody();
            controlledAnimator = presenter.GetAnimator();
            movementController.Init(body, presenter.Transform, presenter.GetMainCollider(), controlledAnimator);
            humanoidFightController.Init(body, presenter.Transform, controlledAnimator, presenter.ID, presenter.GetModelHelper());
            weaponLayerWeightIndex = controlledAnimator.FindLayer(Anim.WeaponLayerName);
            IsSetuped = true;
        }
        if (currentWeaponConfig is null) ChangeWeapon(0);
        else if (IsSetuped) HoldWeapon(currentWeaponConfig);
    }

    public void DeInit() => Release();

    /// <summary>Call it in each physics step while the character has a body.</summary>
    public void ProcessFixedUpdate()
    {
        if (presenter is null) return;
        TakeDelayedWeapon();
        var input = new HumanoidMovementInput { AimInput = shootTarget.IsAlive, JumpAsideInput = jumpAside, LookDirection = presenter.Transform.Forward };
        jumpAside = false;
        Walk(ref input);

        var (wasOnGround, isFighting) = (movementController.OnGround(), inFightState || humanoidFightController.IsProcessed());
        if (!isFighting || inHittedState || inFightState && !OnGround)
        {
            movementController.MoveProcess(input);
            humanoidFightController.Reset();
            controlledAnimator.SetWeight(weaponLayerWeightIndex, 1);
        }
        else humanoidFightController.MoveProcess();

        if (!wasOnGround && movementController.OnGround())
        {
            if (inAirFromJumper) inAirFromJumper = false;
            else OnLanding(movementController.LandingSpeed);
        }
        if (movementController.GroundSpeed > KeepsBalance) npcManager.DropNPCToRagdoll(Body.ID, OrderExecute.Delay, Vector3.Zero);
        if (presenter is null) return;
        inHittedState = controlledAnimator.State().Is(HittedStateAnimationTag);
        controlledAnimator.Set(InHittedStateHash, inHittedState);
        DropSensorsStatus();
        if (shootTarget.IsAlive) lastTargetPosition = shootTarget!.Position;
    }

    /// <exception cref="NullReferenceException">The character has no body now.</exception>
    public Vector3 GetNPCPosition() => Body.GetSourcePosition();

    /// <inheritdoc cref="GetNPCPosition"/>
    public Quaternion GetNPCRotation() => Body.GetSourceRotation();

    // ---- Fighting by hand

    /// <summary>−1 for nobody.</summary>
    public void SetMeleeTarget(int targetId, Vector3 targetPosition) => humanoidFightController.SetTarget(targetId, targetPosition);

    /// <summary>Lets the character strike again and again, until it is told to walk.</summary>
    public void MeleeFight() => inFightState = true;

    /// <summary>Call it when a blow has hit the character. It staggers, or only shows pain. While it strikes itself, it shows none.</summary>
    public void MeleeHitted(in HitParams hit)
    {
        if (!IsSetuped) return;
        lastBlowTime = Time.Now;
        var random = World.Current.Random;
        if ((CurrentWeaponIsRanged || random.Range(0, 100) <= HitStanInMeleeFightProbability) && Stop()) return;
        if (!humanoidFightController.IsProcessed()) Flinch(hit);
    }

    /// <summary>Makes the character stagger and break off its own blow. False if nothing can stop it now.</summary>
    private bool Stop()
    {
        if (!IsSetuped || StandsFirm || Time.Now - lastStopTime < UnstoppableTime) return false;
        lastStopTime = Time.Now;
        controlledAnimator.Set(MeleeHittedTypeHash, World.Current.Random.Range(0, MeleeHittedAnimationCount));
        controlledAnimator.Fire(MeleeHittedHash);
        return true;
    }

    /// <summary>Shows pain after a shot or the like, which does not stop the character.</summary>
    public void Flinch(in HitParams hit)
    {
        if (!IsSetuped) return;
        controlledAnimator.Set(PainHash, (int)Pains.Of(hit, Body.Transform));
        controlledAnimator.Set(StandsFirmHash, StandsFirm);
        controlledAnimator.Fire(FlinchHash);
    }

    /// <summary>Seconds since the last blow that hit the character.</summary>
    public float SinceLastBlow => Time.Now - lastBlowTime;

    // ---- Getting out of the way

    /// <param name="action">Called when the character has its feet on the ground again.</param>
    public void JumpAside(FractionType fraction, Action action)
    {
        if (!IsSetuped) return;
        jumpAside = true;
        (movementController.Fraction, movementController.OnJumpAsideAction) = (fraction, action);
    }

    public void NPCStepOnJumper(Vector3 force)
    {
        movementController.ApplyAdditionalJump(force);
        inAirFromJumper = true;
    }

    private void Release()
    {
        if (presenter is null) return;
        Push(0);
        movementController.DeInit();
        humanoidFightController.Release();
        humanoidFightController.Init(null, null, null, -1, null);
        (presenter, IsSetuped, inHittedState) = (null, false, false);
    }

    private void OnLanding(float verticalSpeed)
    {
        if (verticalSpeed >= MinVelocityToHardLanding) return;
        var id = Body.ID;
        universalDialer.Dial<IHitReceiverManager>(id).Hit(new()
        {
            OwnerId = id, OtherId = -1, Damage = -verticalSpeed * damageLandingMultiplier[verticalSpeed], HitPos = Position, HitDir = -Vector3.UnitY,
        });
        npcManager.DropNPCToRagdoll(id, OrderExecute.Delay, Vector3.Zero);
    }
}
