using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The player's fists and blades: picks whom to hit by direction and distance, and sweeps what else is in front.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, ISoundManager soundManager,
    IStatsManager statsManager) : HumanoidFightController(dialer, soundManager, useSwitchMeleeAnimation: true)
{
    private const float SelectTargetAngle = 30, OpponentAngle = 90, MaxSourceDistance = 3;

    /// <summary>How much more central a target must be to win over a nearer one, and how much nearer to win over a more central one.</summary>
    private const float DeltaAngle = 10, DistanceRatio = 0.75f;

    private readonly List<int> targets = [], opponents = [], selectedTargets = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private float currentAimTime, weaponDelayTime;
    private Vector3 lookDirection = Vector3.UnitZ;

    /// <summary>How long a gun stays up after aiming.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>The player aims a gun now.</summary>
    public void SetCurrentTime(float time) => currentAimTime = time;

    /// <summary>There he looks for somebody to hit, and there he strikes when nobody is near.</summary>
    public void SetLookDirection(Vector3 direction) => lookDirection = direction with { Y = 0 };

    public void SourceInFrontPlayer(ISourceWithID source)
    {
        if (!targetsInFrontPlayer.Contains(source)) targetsInFrontPlayer.Add(source);
    }

    public void SourceOutFrontPlayer(ISourceWithID source) => targetsInFrontPlayer.Remove(source);

    protected override float Halt => 0.07f;
    protected override float Windup => 0;
    protected override float Haste => 10;
    protected override float Closest => 5;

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

    protected override void SelectTarget()
    {
        meleeTargetManager.GetTargetsInRange(ControlledTransform.Position, MaxChaseDistance, targets);
        // In a fight nobody means those who merely stand between.
        opponents.Clear();
        foreach (var id in targets)
            if (AngleTo(id) < OpponentAngle && meleeTargetManager.IsOpponent(id)) opponents.Add(id);
        if (opponents.Count == 0 ? targets.Contains(CurrentTarget) : opponents.Contains(CurrentTarget)) return;
        SelectTargetInAngle(opponents.Count > 0 ? opponents : targets);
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

    private float AngleTo(int id) => Maths.Angle(lookDirection, meleeTargetManager.GetTargetPosition(id) - ControlledTransform.Position);
    private float DistanceTo(int id) => Vector3.Distance(meleeTargetManager.GetTargetPosition(id), ControlledTransform.Position);
}
