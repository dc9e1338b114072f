using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player's fists and blades: picks whom to hit by direction and distance, and sweeps what else is in front.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, ISoundManager soundManager,
    IStatsManager statsManager) : HumanoidFightController(dialer, soundManager, useSwitchMeleeAnimation: true)
{
    private const float SelectTargetAngle = 30, OpponentAngle = 90, MaxSourceDistance = 3;

    /// <summary>Metres within which an opponent gets his blow wherever the view looks, and within which a stranger does.</summary>
    private const float ArmsLength = 2, Stranger = 3.6f;

    /// <summary>Metres within which somebody beside him gets the blow when nobody stands right before him: that is a step and a stick.</summary>
    private const float AStepAside = 2.9f;

    /// <summary>Seconds after a fight in which nobody else is meant, and metres within which friends are safe from whoever looks for his opponents.</summary>
    private const float CoolsDown = 2, Battle = 20;

    /// <summary>How much more central a target must be to win over a nearer one, and how much nearer to win over a more central one.</summary>
    private const float DeltaAngle = 10, DistanceRatio = 0.75f;

    /// <summary>
    /// In degrees. Somebody is meant who is so near to where the hand points, or so much nearer to it than the one who was struck last. The eye looks
    /// over his shoulder: when it is right on somebody at arm's length, that one stands well to his side.
    /// </summary>
    private const float Pointed = 32, PointedAway = 15;

    /// <summary>For each metre that somebody is away, the metres that he may stand beside where the player looks and still be right before him.</summary>
    private const float RightBefore = 0.2f;

    /// <summary>Metres to an opponent at which whoever runs at him strikes, and within which one does not turn one's back on him.</summary>
    private const float Upon = 2.5f, CloseQuarters = 3.5f;

    /// <summary>Degrees from an opponent at arm's length: a blow while he goes further aside than this leaves him.</summary>
    private const float LeavesAngle = 135;

    private readonly List<int> targets = [], opponents = [], selectedTargets = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private Predicate<int>? isNotMeant, isUnseen, isOpponent, isAtHand, isOutOfReach;
    private float currentAimTime, weaponDelayTime, lastFight = float.NegativeInfinity;
    private bool points;
    private int seen = -1;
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

    protected override void SelectTarget()
    {
        if (!HasOpponent())
        {
            // Without a fight only he is hit who stands right before him, or beside him when nobody does, however far away.
            if (Time.Now - lastFight < CoolsDown) targets.Clear();
            seen = points ? FindSeen() : -1;
            targets.RemoveAll(isNotMeant ??= id => id != seen && AngleTo(id) > (seen == -1 && DistanceTo(id) < AStepAside && !meleeTargetManager.IsFriend(id) ? OpponentAngle : SelectTargetAngle)
                || DistanceTo(id) > Stranger || meleeTargetManager.IsFriend(id) && IsBattle());
            if (targets.Contains(seen)) CurrentTarget = seen;
            else if (points || !targets.Contains(CurrentTarget)) SelectTargetInAngle(targets);
            return;
        }
        // In a fight, bystanders are not meant, and neither is one who backs away while another stands at arm's length.
        var isPressed = opponents.Exists(isAtHand ??= id => DistanceTo(id) < ArmsLength);
        if (points && FindPointed(isPressed ? Upon : float.PositiveInfinity) is not -1 and var pointed)
        {
            CurrentTarget = pointed;
            return;
        }
        // Unless all who fight him are out of reach and aside, and somebody else stands right before his fist.
        if (points && !isPressed && FindSeen() is not -1 and var before && DistanceTo(before) < ArmsLength)
        {
            CurrentTarget = before;
            return;
        }
        if (opponents.Contains(CurrentTarget) && IsSeen(CurrentTarget) && (!isPressed || DistanceTo(CurrentTarget) < ArmsLength)) return;
        if (isPressed) opponents.RemoveAll(isOutOfReach ??= id => DistanceTo(id) >= ArmsLength);
        else opponents.RemoveAll(isUnseen ??= id => !IsSeen(id));
        SelectTargetInAngle(opponents);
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

    public bool IsBattle() => meleeTargetManager.HasOpponentNear(ControlledTransform.Position, Battle, opponents);

    private bool IsSeen(int id) => AngleTo(id) < OpponentAngle || DistanceTo(id) < ArmsLength;

    /// <summary>
    /// The one he strikes already, unless the hand points past him at another opponent within so many metres; −1 when it points at nobody.
    /// </summary>
    private int FindPointed(float within)
    {
        var (best, least) = (-1, Pointed);
        foreach (var id in opponents)
            if (AngleTo(id) < least && DistanceTo(id) < within) (best, least) = (id, AngleTo(id));
        return opponents.Contains(CurrentTarget) && DistanceTo(CurrentTarget) < within && AngleTo(CurrentTarget) < least + PointedAway ? CurrentTarget : best;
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

    private void SelectTargetInAngle(List<int> targets)
    {
        CurrentTarget = -1;
        if (targets.Count == 0) return;
        selectedTargets.Clear();
        foreach (var id in targets)
            if (AngleTo(id) < SelectTargetAngle) selectedTargets.Add(id);
        var candidates = selectedTargets.Count > 0 ? selectedTargets : targets;

        CurrentTarget = candidates[0];
        var (angle, distance) = (AngleTo(CurrentTarget), DistanceTo(CurrentTarget));
        foreach (var id in candidates)
        {
            // How much more central than the first and nearer than the best so far.
            var (moreCentral, nearer) = (angle - AngleTo(id), distance - DistanceTo(id));
            if (!(moreCentral > 0 && nearer > 0
                || moreCentral >= DeltaAngle && nearer is >= -DistanceRatio and <= 0
                || moreCentral is >= -DeltaAngle and <= 0 && nearer >= DistanceRatio)) continue;
            CurrentTarget = id;
            distance -= nearer;
        }
    }

    private float AngleTo(int id) => AngleTo(id, lookDirection);
    private float AngleTo(int id, Vector3 way) => Maths.Angle(way, (meleeTargetManager.GetTargetPosition(id) - ControlledTransform.Position) with { Y = 0 });
    private float DistanceTo(int id) => Vector3.Distance(meleeTargetManager.GetTargetPosition(id), ControlledTransform.Position);
}
