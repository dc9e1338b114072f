using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Turns plain orders into what a body does: walk there, aim at that, shoot, strike. It stays with its character; while the
/// character waits, lies or sits it has no body, and orders wait.
/// </summary>
public sealed partial class NPCController : IPostInject
{
    private const string HittedStateAnimationTag = "Hitted";
    private const int MeleeHittedAnimationCount = 7;
    private const int HitStanInMeleeFightProbability = 50;
    private const float MinVelocityToHardLanding = -9;

    /// <summary>Seconds for which blows no longer stop whoever was stopped by one: he gets his turn, too.</summary>
    private const float UnstoppableTime = 1.7f;

    /// <summary>Blows that come quicker than this, in seconds, come in a row.</summary>
    private const float InARow = 1.6f;

    /// <summary>In metres a second: on a car that drives faster nobody stays on his feet.</summary>
    private const float KeepsBalance = 4;

    private static readonly int MeleeHittedHash = Animator.Hash("MeleeHitted"), MeleeHittedTypeHash = Animator.Hash("MeleeHittedType"),
        InHittedStateHash = Animator.Hash("InHittedState"), FlinchHash = Animator.Hash("Flinch"), PainHash = Animator.Hash("Pain"),
        DazedHash = Animator.Hash("Dazed"), StandsFirmHash = Animator.Hash("StandsFirm"), AfraidHash = Animator.Hash("Afraid"),
        DrawsBackHash = Animator.Hash("DrawsBack");

    /// <summary>By how fast it came down.</summary>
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
    private bool inHittedState, inFightState, inAirFromJumper, jumpAside, isHurt;
    private float lastFrightTime = float.NegativeInfinity, lastStopTime = float.NegativeInfinity, lastBlowTime = float.NegativeInfinity, lastBraceTime = float.NegativeInfinity;
    private int blowsInARow;

    /// <summary>The mark that shows it on the map.</summary>
    public MapIconType CurrentMapIcon { get; set; }

    /// <summary>It has a body to act with.</summary>
    public bool IsSetuped { get; private set; }

    /// <summary>There are too many of them, and it may go when nobody looks.</summary>
    public bool IsExcess { get; set; }

    /// <summary>Blows hurt it, but do not drive it from its place: somebody will look for it there.</summary>
    public bool StandsFirm { get; set; }

    public bool IsAsideJumpProgress => jumpAside || movementController.IsJumpAside;
    public bool OnGround => humanoidFightController.OnGround() || movementController.OnGround();

    private SmartNPCPresenter Body => presenter ?? throw new NullReferenceException($"PresenterIsNull {presenter is null} OnGround {OnGround} IsSetuped {IsSetuped} ");
    private Vector3 Position => Body.Transform.Position;

    public void PostInject()
    {
        movementController = new HumanoidMovementController(npcManager.GetHighFrictionMaterial(), npcManager.GetZeroFrictionMaterial(), npcManager.GetGroundLayerMask(), soundManager);
        humanoidFightController = new HumanoidFightController(universalDialer, soundManager, true);
    }

    /// <summary>Gives it another body, or none.</summary>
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

    /// <summary>Once a physics step, while it has a body.</summary>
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

    /// <exception cref="NullReferenceException">It has no body now.</exception>
    public Vector3 GetNPCPosition() => Body.GetSourcePosition();

    /// <inheritdoc cref="GetNPCPosition"/>
    public Quaternion GetNPCRotation() => Body.GetSourceRotation();

    // ---- by hand

    /// <summary>−1 for nobody.</summary>
    public void SetMeleeTarget(int targetId, Vector3 targetPosition) => humanoidFightController.SetTarget(targetId, targetPosition);

    /// <summary>It strikes again and again, until it is told to walk.</summary>
    /// <param name="isHeavy">It has drawn back its arm before, and strikes with all its might.</param>
    public void MeleeFight(bool isHeavy = false)
    {
        inFightState = true;
        if (currentWeaponConfig?.Weapon is NPCMeleeWeaponInfo weapon) humanoidFightController.SetWeapon(isHeavy ? weapon.Heavy : weapon);
    }

    /// <summary>Its arm is out, and has struck somebody or the air.</summary>
    public bool HasSwung => humanoidFightController.HasSwung;

    /// <summary>Its last blow has struck somebody.</summary>
    public bool HasStruck => humanoidFightController.HasStruck;

    /// <summary>A blow has struck it: it staggers, if it does not take it standing. While it strikes it shows no pain.</summary>
    public void MeleeHitted(in HitParams hit)
    {
        if (!IsSetuped) return;
        blowsInARow = Time.Now - lastBlowTime < InARow ? blowsInARow + 1 : 1;
        lastBlowTime = Time.Now;
        var random = World.Current.Random;
        if ((CurrentWeaponIsRanged || random.Range(0, 100) <= HitStanInMeleeFightProbability) && Stop()) return;
        if (!humanoidFightController.IsProcessed()) Flinch(hit);
    }

    /// <summary>It staggers back and forgets its own blow. False for whom nothing stops now.</summary>
    public bool Stop()
    {
        if (!IsSetuped || StandsFirm || Time.Now - lastStopTime < UnstoppableTime) return false;
        lastStopTime = Time.Now;
        controlledAnimator.Set(MeleeHittedTypeHash, World.Current.Random.Range(0, MeleeHittedAnimationCount));
        controlledAnimator.Fire(MeleeHittedHash);
        return true;
    }

    /// <summary>A shot or the like: it hurts, but it goes on.</summary>
    public void Flinch(in HitParams hit)
    {
        isHurt = true;
        if (!IsSetuped) return;
        controlledAnimator.Set(PainHash, (int)Pains.Of(hit, Body.Transform));
        controlledAnimator.Set(StandsFirmHash, StandsFirm);
        controlledAnimator.Fire(FlinchHash);
    }

    /// <summary>For a moment it does not know where it is: it has just got up, or struck the air with all its might.</summary>
    public void Daze()
    {
        if (IsSetuped) controlledAnimator.Fire(DazedHash);
    }

    /// <summary>Arms over the head.</summary>
    public void ShowFear(bool value)
    {
        if (IsSetuped) controlledAnimator.Set(AfraidHash, value);
    }

    /// <summary>Seconds since it was last struck by hand.</summary>
    public float SinceLastBlow => Time.Now - lastBlowTime;

    /// <summary>Whether so many blows have struck it in a row since it was last true.</summary>
    public bool HasHadItsFill(int blows)
    {
        if (blowsInARow < blows || Time.Now - lastBlowTime > InARow) return false;
        blowsInARow = 0;
        return true;
    }

    /// <summary>Breaks off its own blow. For a moment none stops it.</summary>
    public void Brace()
    {
        if (!inFightState) humanoidFightController.Release();
        (lastStopTime, lastBraceTime, blowsInARow) = (Time.Now, Time.Now, 0);
    }

    /// <summary>No blow stops it, and its own are about to come.</summary>
    public bool IsBraced => Time.Now - lastBraceTime < 2 * Clock.Step;

    /// <summary>It stands there with its arms down, and every blow stops it.</summary>
    public void CatchBreath()
    {
        SetMovementPoint(Vector3.Zero);
        SetShootTarget(null, Vector3.Zero);
        humanoidFightController.Release();
        (lastStopTime, blowsInARow) = (float.NegativeInfinity, 0);
    }

    /// <summary>An arm far behind: everybody can see what comes.</summary>
    public void DrawBack(bool value)
    {
        if (IsSetuped) controlledAnimator.Set(DrawsBackHash, value);
    }

    /// <summary>Whether it has been shot since it was last asked. After a fright it keeps its head for so many seconds.</summary>
    public bool TakesFright(float rest)
    {
        var takes = isHurt && Time.Now - lastFrightTime > rest;
        isHurt = false;
        if (takes) lastFrightTime = Time.Now;
        return takes;
    }

    // ---- out of the way

    /// <param name="action">Called when it has its feet on the ground again.</param>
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
