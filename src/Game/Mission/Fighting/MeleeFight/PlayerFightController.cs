using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player's fists and blades: picks whom to hit by direction and distance, and sweeps what else is in front.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, ISoundManager soundManager,
    IStatsManager statsManager) : HumanoidFightController(dialer, soundManager, useSwitchMeleeAnimation: true)
{
    private const float MaxSourceDistance = 3;

    /// <summary>In degrees to each side of where he looks.</summary>
    private const float
        SelectTargetAngle = 30, // somebody stands before him
        OpponentAngle = 90, // he sees an opponent, or somebody beside him
        Anywhere = 360; // who means him, or is meant for certain

    /// <summary>In metres.</summary>
    private const float
        ArmsLength = 2, // an opponent gets his blow wherever the view looks
        Upon = 2.5f, // he gets it if the hand points at him, or the player runs there
        AStepAside = 2.9f, // somebody beside him gets it when nobody stands before him: that is a step and a stick
        CloseQuarters = 3.5f, // one does not turn one's back on an opponent
        Stranger = 3.6f, // somebody who does not fight him gets it
        Battle = 20; // while an opponent is so near, friends get no blow

    /// <summary>Seconds after a fight in which nobody else is meant.</summary>
    private const float CoolsDown = 2;

    /// <summary>
    /// In degrees. Somebody is meant who is so near to where the hand points, or so much nearer to it than the one who was struck last. The eye looks
    /// over his shoulder: when it is right on somebody at arm's length, that one stands well to his side.
    /// </summary>
    private const float Pointed = 32, PointedAway = 15;

    /// <summary>For each metre that somebody is away, the metres that he may stand beside where the player looks and still be right before him.</summary>
    private const float RightBefore = 0.2f;

    /// <summary>In degrees from an opponent at arm's length. A player who strikes and goes further aside than this leaves him.</summary>
    private const float LeavesAngle = 135;

    private readonly List<int> targets = [], opponents = [], near = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private Predicate<int>? isOpponent, isAtHand;
    private float currentAimTime, weaponDelayTime, lastFight = float.NegativeInfinity;
    private bool points;

    /// <summary>The opponent and the stranger at whom the hand has just pointed; −1 for nobody.</summary>
    private int pointed = -1, seen = -1;
    private Vector3 lookDirection = Vector3.UnitZ, shoulder;

    /// <summary>The runtime id of whom he strikes; −1 for nobody.</summary>
    public int Target => CurrentTarget;

    /// <summary>How long a gun stays up after aiming.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>The player aims a gun now.</summary>
    public void SetCurrentTime(float time) => currentAimTime = time;

    /// <summary>There he looks for somebody to hit, and there he strikes when nobody is near.</summary>
    /// <param name="shoulder">From him to where the middle of the view passes beside him.</param>
    /// <param name="points">The hand has just chosen it, and with it whom he means.</param>
    public void SetLookDirection(Vector3 direction, Vector3 shoulder, bool points) => (lookDirection, this.shoulder, this.points) = (direction with { Y = 0 }, shoulder with { Y = 0 }, points);

    /// <summary>There is somebody to strike on this way.</summary>
    public bool IsSomebodyOn(Vector3 way)
    {
        if (HasOpponent())
        {
            foreach (var id in opponents)
                if (DistanceTo(id) < (IsProcessed() ? CloseQuarters : Upon) && AngleTo(id, way) < (DistanceTo(id) < ArmsLength ? LeavesAngle : OpponentAngle)) return true;
            return false;
        }
        if (Time.Now - lastFight < CoolsDown) return false;
        foreach (var id in targets)
            if (DistanceTo(id) < ArmsLength && AngleTo(id, way) < SelectTargetAngle && !meleeTargetManager.IsFriend(id)) return true;
        return false;
    }

    /// <summary>The level way, one metre of it, to whom he strikes, or else to the nearest who fights him, as long as that one is at close quarters; zero without one.</summary>
    public Vector3 GetWayToOpponent()
    {
        if (!HasOpponent()) return default;
        var nearest = opponents[0];
        foreach (var id in opponents)
            if (id == CurrentTarget || nearest != CurrentTarget && DistanceTo(id) < DistanceTo(nearest)) nearest = id;
        return DistanceTo(nearest) < CloseQuarters ? Maths.Normalise((meleeTargetManager.GetTargetPosition(nearest) - ControlledTransform.Position) with { Y = 0 }) : default;
    }

    public void SourceInFrontPlayer(ISourceWithID source)
    {
        if (!targetsInFrontPlayer.Contains(source)) targetsInFrontPlayer.Add(source);
    }

    public void SourceOutFrontPlayer(ISourceWithID source) => targetsInFrontPlayer.Remove(source);

    protected override float Halt => 0.07f;
    protected override float Windup => 0;
    protected override float Haste => 10;
    protected override float Closest => 0;

    /// <summary>In a crowd he keeps his place.</summary>
    protected override float Lunge => opponents.Count > 1 ? 0 : 4;

    protected override void UpdateAim()
    {
        if (ControlledAnimator.Is(Anim.AimAnimationParameterHash) && Time.Now - currentAimTime >= weaponDelayTime) base.UpdateAim();
    }

    protected override Vector3 GetTargetPosition() => meleeTargetManager.GetTargetPosition(CurrentTarget);
    protected override Vector3 GetFacing() => CurrentTarget == -1 ? lookDirection : base.GetFacing();
    protected override float GetCurrentAnimationSpeed() => base.GetCurrentAnimationSpeed() + statsManager.GetStatValue(StatTypes.MeleeAttackSpeed);

    /// <summary>Also a mere threat throws off balance.</summary>
    protected override void HitTarget(bool aggroOnly)
    {
        // A fist that was meant for somebody else insults nobody before it lands.
        if (CurrentTarget == -1 || IsTargetHitted || aggroOnly && !meleeTargetManager.IsOpponent(CurrentTarget)) return;
        IsTargetHitted = !aggroOnly;
        HitMelee(CurrentTarget, aggroOnly ? 0 : CurWeapon?.Damage ?? 0, CurWeapon?.EquilibriumDamage ?? 0);
    }

    /// <summary>His opponent lies on the ground and will get up. Until then he means no one else.</summary>
    public bool WaitsForOpponent
    {
        get
        {
            if (IsProcessed() || HasOpponent() || !meleeTargetManager.IsOpponentDown(ControlledTransform.Position, MaxChaseDistance + 1)) return false;
            lastFight = Time.Now;
            return true;
        }
    }

    public bool HasOpponentAtHand
    {
        get
        {
            meleeTargetManager.GetTargetsInRange(ControlledTransform.Position, ArmsLength, targets);
            return targets.Exists(isOpponent ??= meleeTargetManager.IsOpponent);
        }
    }

    /// <summary>When somebody fights him, nobody means those who merely stand between.</summary>
    private Meant[] InFight => field ??=
    [
        new(id => id == pointed, MaxChaseDistance, Anywhere),
        new(IsStruck, ArmsLength, Anywhere),
        new(opponents.Contains, ArmsLength, SelectTargetAngle),
        new(opponents.Contains, ArmsLength, Anywhere),
        new(id => id == seen, ArmsLength, Anywhere),
        new(IsStruck, MaxChaseDistance, OpponentAngle),
        new(opponents.Contains, MaxChaseDistance, SelectTargetAngle),
        new(opponents.Contains, MaxChaseDistance, OpponentAngle),
    ];

    private Meant[] InPeace => field ??=
    [
        new(id => id == seen, Stranger, Anywhere),
        new(id => !points && id == CurrentTarget && IsStranger(id), AStepAside, OpponentAngle),
        new(id => IsStranger(id) || !IsBattle(), Stranger, SelectTargetAngle),
        new(id => seen == -1 && IsStranger(id), AStepAside, OpponentAngle),
    ];

    /// <summary>Whom he points at, else whom he struck last, else the nearest before him.</summary>
    protected override void SelectTarget()
    {
        var fights = HasOpponent();
        if (!fights && Time.Now - lastFight < CoolsDown) targets.Clear();
        (pointed, seen) = points ? (FindPointed(), FindSeen()) : (-1, -1);
        CurrentTarget = meleeTargetManager.FindMeant(ControlledTransform.Position, lookDirection, targets, fights ? InFight : InPeace);
    }

    protected override void TryOtherHit()
    {
        if (IsTryOtherHit) return;
        base.TryOtherHit();
        // A blow may destroy what it hits, and with it entries of this list.
        for (var i = targetsInFrontPlayer.Count - 1; i >= 0; i--)
        {
            if (i >= targetsInFrontPlayer.Count) continue;
            var source = targetsInFrontPlayer[i];
            if (!source.IsAlive || Vector3.Distance(source.GetMainObjectPosition(), ControlledTransform.Position) > MaxSourceDistance)
                targetsInFrontPlayer.RemoveAt(i);
            else if (source.GetSourceOwnerType() != SourceOwnerType.NPC || CurWeapon?.DmgType == DamageType.Slice)
                HitMelee(source.GetID(), CurWeapon?.Damage ?? 0, 0);
        }
    }

    /// <summary>Somebody who fights him stands near.</summary>
    private bool HasOpponent()
    {
        meleeTargetManager.GetTargetsInRange(ControlledTransform.Position, MaxChaseDistance, targets);
        opponents.Clear();
        foreach (var id in targets)
            if (meleeTargetManager.IsOpponent(id)) opponents.Add(id);
        if (opponents.Count > 0) lastFight = Time.Now;
        return opponents.Count > 0;
    }

    public bool IsBattle() => meleeTargetManager.HasOpponentNear(ControlledTransform.Position, Battle, near);

    private bool IsStruck(int id) => id == CurrentTarget && opponents.Contains(id);
    private bool IsStranger(int id) => !meleeTargetManager.IsFriend(id);

    /// <summary>Whom he strikes already, unless the hand points past him at another opponent; −1 when it points at nobody.</summary>
    private int FindPointed()
    {
        // He does not run after one who backs away while another stands at arm's length.
        var within = opponents.Exists(isAtHand ??= id => DistanceTo(id) < ArmsLength) ? Upon : MaxChaseDistance;
        var (best, least) = (-1, Pointed);
        foreach (var id in opponents)
            if (AngleTo(id) < least && DistanceTo(id) < within) (best, least) = (id, AngleTo(id));
        return IsStruck(CurrentTarget) && DistanceTo(CurrentTarget) < within && AngleTo(CurrentTarget) < least + PointedAway ? CurrentTarget : best;
    }

    /// <summary>The nearest stranger right before him, or under the crosshair, which lies beside him; −1 for nobody.</summary>
    private int FindSeen()
    {
        var (nearest, ahead) = (-1, Maths.Normalise(lookDirection));
        foreach (var id in targets)
        {
            var way = (meleeTargetManager.GetTargetPosition(id) - ControlledTransform.Position) with { Y = 0 };
            var far = Vector3.Dot(way, ahead);
            var aside = way - ahead * far;
            aside -= shoulder * Maths.Clamp01(Vector3.Dot(aside, shoulder) / MathF.Max(0.01f, shoulder.LengthSquared()));
            if (aside.Length() < far * RightBefore && !meleeTargetManager.IsFriend(id) && (nearest == -1 || DistanceTo(id) < DistanceTo(nearest))) nearest = id;
        }
        return nearest;
    }

    private float AngleTo(int id) => AngleTo(id, lookDirection);
    private float AngleTo(int id, Vector3 way) => Maths.Angle(way, (meleeTargetManager.GetTargetPosition(id) - ControlledTransform.Position) with { Y = 0 });
    private float DistanceTo(int id) => Vector3.Distance(meleeTargetManager.GetTargetPosition(id), ControlledTransform.Position);
}
