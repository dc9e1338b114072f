namespace Ostrel.Zelkor.Mission;

/// <summary>A boss: its look, its health and its abilities.</summary>
public sealed class BossInfo : IInfo
{
    [SelectiveString("Boss")] internal string bossName = "";
    internal ClassTypeReference controllerType;
    internal StateGraph<BossBehaviourController>? behaviourGraph;
    internal Template? modelPrefab;
    internal Skeleton? animatorAvatar;
    internal OverrideController? animatorController;
    internal float maxHealth = 100;
    internal DamageResist[] damageResists = [];
    internal BossWeaponSettings[] usedWeapons = [];
    internal SpecialMoveConfig[] specialMoves = [];

    /// <summary>A class derived from <see cref="BaseBossController"/>.</summary>
    public ClassTypeReference ControllerType => controllerType;

    public StateGraph<BossBehaviourController>? BehaviourGraph => behaviourGraph;
    public Template ModelPrefab => modelPrefab ?? throw new InvalidOperationException($"{bossName} has no body.");
    public Skeleton AnimatorAvatar => animatorAvatar ?? Human.Skeleton;

    /// <summary>Its animations. Each attack puts its own clip into them.</summary>
    public OverrideController AnimatorController => animatorController ?? throw new InvalidOperationException($"{bossName} cannot move.");

    public float MaxHealth => maxHealth;
    public IReadOnlyList<DamageResist> DamageResists => damageResists;

    /// <summary>The boss's behaviour names them by their index.</summary>
    public IReadOnlyList<BossWeaponSettings> UsedWeapons => usedWeapons;

    public IReadOnlyList<SpecialMoveConfig> SpecialMoves => specialMoves;
    public string GetName() => bossName;

    /// <summary>A weapon and the attack that goes with it.</summary>
    public sealed class BossWeaponSettings
    {
        [SelectiveString("NPCWeapon")] internal string weaponName = "";

        public string WeaponName => weaponName;
        public required AnimationClip AttackClip { get; init; }

        /// <summary>The share of the clip at which it fires.</summary>
        public float ActionMoment { get; init; }

        public float ActionAnimSpeed { get; init; } = 1;

        /// <summary>The bone that shots come from. The offset is in the bone's space.</summary>
        public HumanBone PerformBone { get; init; }

        public Vector3 BoneOffset { get; init; }
    }
}

public sealed class BossDatabase : Database<BossInfo>;

/// <summary>The share of one kind of damage that has no effect: 0 is none, 1 is all.</summary>
public readonly record struct DamageResist(DamageType DamageType, float Resist);

/// <summary>A special move and its effect.</summary>
public sealed class SpecialMoveConfig
{
    /// <summary>The name of the clip that is replaced by this one in the boss's animations.</summary>
    public string AnimationClipToRewrite { get; init; } = "SpecialMove";

    public required AnimationClip AnimationClip { get; init; }
    public int TriggerHash { get; init; } = Animator.Hash("PerformSpecialMove");
    public int SpeedParamHash { get; init; } = Animator.Hash("SpecialMoveSpeed");
    public float AnimSpeed { get; init; } = 1;

    /// <summary>Marks the state that plays the move.</summary>
    public int StateTagHash { get; init; } = Animator.Hash("SpecialMoveState");

    public int StateLayer { get; init; }

    /// <summary>Seconds from the end of this move to the next one.</summary>
    public float MoveColldown { get; init; } = 5;

    /// <summary>Null if the move has no effect of its own.</summary>
    public SpecialMoveResult? MoveResult { get; init; }

    /// <summary>The share of the clip at which it has its effect.</summary>
    public float ResultMoment { get; init; }
}

/// <summary>The effect of a special move. All bosses share it.</summary>
public abstract class SpecialMoveResult
{
    public abstract void Perform(WireboxContext context, BaseBossController bossController);
}

/// <summary>A blast between the hands.</summary>
public sealed class HandsExplosionResult(ExplosionType explosionType) : SpecialMoveResult
{
    public override void Perform(WireboxContext context, BaseBossController bossController)
    {
        var model = bossController.GetBossPresenter().GetModelHelper();
        Vector3 right = model.GetBoneTransform(HumanBone.RightHand)!.Position, left = model.GetBoneTransform(HumanBone.LeftHand)!.Position;
        context.GetBean<IExplosionManager>().InitExplosion(bossController.GetBossStatus().BossID, explosionType, (right + left) / 2);
    }
}
