namespace Ostrel.Zelkor.Mission;

/// <summary>One boss: how it looks, what it stands, and what it can do.</summary>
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

    /// <summary>Its movements. Each attack puts its own clip into them.</summary>
    public OverrideController AnimatorController => animatorController ?? throw new InvalidOperationException($"{bossName} cannot move.");

    public float MaxHealth => maxHealth;
    public IReadOnlyList<DamageResist> DamageResists => damageResists;

    /// <summary>By the numbers that its behaviour uses.</summary>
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

        /// <summary>Where shots come from, and how far from there in the bone's own space.</summary>
        public HumanBone PerformBone { get; init; }

        public Vector3 BoneOffset { get; init; }
    }
}

public sealed class BossDatabase : Database<BossInfo>;

/// <summary>The share of one kind of damage that does nothing: 0 none, 1 all.</summary>
public readonly record struct DamageResist(DamageType DamageType, float Resist);

/// <summary>A move with an effect of its own.</summary>
public sealed class SpecialMoveConfig
{
    /// <summary>The name in the boss's movements whose place the clip takes.</summary>
    public string AnimationClipToRewrite { get; init; } = "SpecialMove";

    public required AnimationClip AnimationClip { get; init; }
    public int TriggerHash { get; init; } = Animator.Hash("PerformSpecialMove");
    public int SpeedParamHash { get; init; } = Animator.Hash("SpecialMoveSpeed");
    public float AnimSpeed { get; init; } = 1;

    /// <summary>Marks the state that plays the move.</summary>
    public int StateTagHash { get; init; } = Animator.Hash("SpecialMoveState");

    public int StateLayer { get; init; }

    /// <summary>The seconds before the next move, from the end of this one.</summary>
    public float MoveColldown { get; init; } = 5;

    /// <summary>None if the move is all there is to it.</summary>
    public SpecialMoveResult? MoveResult { get; init; }

    /// <summary>The share of the clip at which it has its effect.</summary>
    public float ResultMoment { get; init; }
}

/// <summary>What a special move does. Shared by all who can do it.</summary>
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
