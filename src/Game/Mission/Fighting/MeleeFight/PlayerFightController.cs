using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player's fists and blades: picks a person to hit by direction and distance, and also hits the things in front of the player.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, ISoundManager soundManager,
    IStatsManager statsManager) : HumanoidFightController(dialer, soundManager, useSwitchMeleeAnimation: true)
{
    private const float MaxSourceDistance = 3;

    /// <summary>Degrees to each side of where the player looks.</summary>
    private const float
        SelectTargetAngle = 30, // people who stand before him
        OpponentAngle = 90, // people who stand beside him
        Anywhere = 360; // people for whom the direction does not matter

    /// <summary>Metres from the player to another person.</summary>
    private const float
        ArmsLength = 2, // an opponent is struck even if the player looks elsewhere
        Upon = 2.5f, // an opponent is struck if the player points at him or runs towards him
        AStepAside = 2.9f, // a stranger beside the player is struck if nobody stands before him: it is one step and the length of a stick
        CloseQuarters = 3.5f, // the player keeps facing an opponent
        Stranger = 3.6f, // a stranger before the player is struck
        Battle = 20; // friends are not struck while an opponent is within this distance

    /// <summary>Seconds after a fight in which the player strikes no bystander.</summary>
    private const float CoolsDown = 2;

    /// <summary>
    /// Degrees between where the player looks and an opponent at whom he points. The camera looks over his shoulder, so a person at arm's length
    /// who is right under the crosshair stands well to the player's side.
    /// </summary>
    private const float
        Pointed = 32, // the greatest angle to an opponent at whom the player points
        PointedAway = 15; // the player turns to another opponent if the angle to him is smaller by this much

    /// <summary>Metres that somebody may stand beside the player's line of sight for each metre of distance, and still be right before him.</summary>
    private const float RightBefore = 0.2f;

    /// <summary>Degrees between the player's path and the direction to an opponent at arm's length. At a greater angle the player leaves the fight.</summary>
    private const float LeavesAngle = 135;

    private readonly List<int> targets = [], opponents = [], near = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private Predicate<int>? isOpponent, isAtHand;
    private float currentAimTime, weaponDelayTime, lastFight = float.NegativeInfinity;
    private bool points;

    /// <summary>The ids of people at whom the player has just pointed; −1 for nobody.</summary>
    private int
        pointed = -1, // an opponent
        seen = -1; // the nearest person right before the player, whether he fights or not
    private Vector3 lookDirection = Vector3.UnitZ, shoulder;

    /// <summary>The runtime id of the person whom the player strikes; −1 for nobody.</summary>
    public int Target => CurrentTarget;

    /// <summary>How long a gun stays up after aiming.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>Sets the time at which the player last aimed a gun.</summary>
    public void SetCurrentTime(float time) => currentAimTime = time;

    /// <summary>Sets the direction in which the player looks for somebody to hit, and strikes when nobody is near.</summary>
    /// <param name="shoulder">From the player to the point beside him where the line of the crosshair passes.</param>
    /// <param name="points">Whether the player has just turned or walked in this direction, and so points at somebody.</param>
    public void SetLookDirection(Vector3 direction, Vector3 shoulder, bool points) =>
        (lookDirection, this.shoulder, this.points) = (direction with { Y = 0 }, shoulder with { Y = 0 }, points);

    /// <summary>Whether there is somebody to strike in this direction.</summary>
    public bool IsSomebodyOn(Vector3 way)
    {
        if (HasOpponent())
        {
            foreach (var id in opponents)
                if (DistanceTo(id) < (IsProcessed() ? CloseQuarters : Upon) && AngleTo(id, way) < (DistanceTo(id) < ArmsLength ? LeavesAngle : OpponentAngle))
                    return true;
            return false;
        }
        if (Time.Now - lastFight < CoolsDown) return false;
        foreach (var id in targets)
            if (DistanceTo(id) < ArmsLength && AngleTo(id, way) < SelectTargetAngle && !meleeTargetManager.IsFriend(id)) return true;
        return false;
    }

    /// <summary>The level direction to the opponent whom the player strikes, or else to the nearest one. Zero if he is not at close quarters.</summary>
    public Vector3 GetWayToOpponent()
    {
        if (!HasOpponent()) return default;
        var nearest = opponents[0];
        foreach (var id in opponents)
            if (id == CurrentTarget || nearest != CurrentTarget && DistanceTo(id) < DistanceTo(nearest)) nearest = id;
        return DistanceTo(nearest) < CloseQuarters
            ? Maths.Normalise((meleeTargetManager.GetTargetPosition(nearest) - ControlledTransform.Position) with { Y = 0 }) : default;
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

    /// <summary>The player does not lunge when he has several opponents.</summary>
    protected override float Lunge => opponents.Count > 1 ? 0 : 4;

    protected override void UpdateAim()
    {
        if (ControlledAnimator.Is(Anim.AimAnimationParameterHash) && Time.Now - currentAimTime >= weaponDelayTime) base.UpdateAim();
    }

    protected override Vector3 GetTargetPosition() => meleeTargetManager.GetTargetPosition(CurrentTarget);
    protected override Vector3 GetFacing() => CurrentTarget == -1 ? lookDirection : base.GetFacing();
    protected override float GetCurrentAnimationSpeed() => base.GetCurrentAnimationSpeed() + statsManager.GetStatValue(StatTypes.MeleeAttackSpeed);

    /// <summary>A mere threat does no damage, but it also throws the target off balance.</summary>
    protected override void HitTarget(bool aggroOnly)
    {
        // Only opponents react to a threat. Other people react when the blow lands.
        if (CurrentTarget == -1 || IsTargetHitted || aggroOnly && !meleeTargetManager.IsOpponent(CurrentTarget)) return;
        IsTargetHitted = !aggroOnly;
        HitMelee(CurrentTarget, aggroOnly ? 0 : CurWeapon?.Damage ?? 0, CurWeapon?.EquilibriumDamage ?? 0);
    }

    /// <summary>Whether an opponent lies on the ground and will get up. Until then the player strikes nobody else.</summary>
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

    /// <summary>The rules while somebody fights the player. A bystander is struck only if the player points at him at arm's length.</summary>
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

    /// <summary>Chooses the person at whom the player points, or else the one whom he struck last, or else the nearest before him.</summary>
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
            if (!source.IsAlive || Vector3.Distance(NearestOf(source), ControlledTransform.Position) > MaxSourceDistance)
                targetsInFrontPlayer.RemoveAt(i);
            else if (source.GetSourceOwnerType() != SourceOwnerType.NPC || CurWeapon?.DmgType == DamageType.Slice)
                HitMelee(source.GetID(), CurWeapon?.Damage ?? 0, 0);
        }
    }

    private Vector3 NearestOf(ISourceWithID source) =>
        source.GetSourceCollider()?.ClosestPoint(ControlledTransform.Position) ?? source.GetMainObjectPosition();

    /// <summary>Finds the people near the player. True if an opponent is among them.</summary>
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

    /// <summary>The opponent at whom the player points; −1 for nobody. The one whom he struck last is kept unless he clearly points at another.</summary>
    private int FindPointed()
    {
        // The player does not run after an opponent who backs away while another one stands at arm's length.
        var within = opponents.Exists(isAtHand ??= id => DistanceTo(id) < ArmsLength) ? Upon : MaxChaseDistance;
        var (best, least) = (-1, Pointed);
        foreach (var id in opponents)
            if (AngleTo(id) < least && DistanceTo(id) < within) (best, least) = (id, AngleTo(id));
        return IsStruck(CurrentTarget) && DistanceTo(CurrentTarget) < within && AngleTo(CurrentTarget) < least + PointedAway ? CurrentTarget : best;
    }

    /// <summary>The nearest person right before the player or under the crosshair, but no friend; −1 for nobody.</summary>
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
