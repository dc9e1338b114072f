namespace Ostrel.Zelkor.Mission;

/// <summary>A type of character.</summary>
public sealed class NPCInfo : IInfo
{
    [SelectiveString("NPC")] internal string npcName = "";
    internal Template? modelPrefab;
    internal Template? ragdollPrefab;
    internal NPCSpecialRagdolls? specialRagdollsPrefab;
    internal Skeleton? animatorAvatar;
    internal OverrideController? smartOverrideAnimator;
    internal HitableType hitableType;
    internal float maxHealth = 100;
    internal float maxEquilibrium = 100;
    internal float equilibriumResistance = 0.1f;
    internal float equilibriumRegeneration = 0.15f;
    internal FractionType fraction = FractionType.Civilian;
    internal Vector3 npcShootOffset;
    internal List<NPCWeaponSettings> usedWeapons = [];
    internal NPCBehaviourType preferedBehaviour;
    internal MapIconType preferedIconType = MapIconType.RedDot;
    internal NPCWaitingType waitingAnimType;
    internal int startPriority;
    internal Vector3 forwardSensorOffset = new(0.002f, 1.076f, 0.87f);
    internal Vector3 sensorHalfExtends = new(0.4f, 1, 0.5f);
    internal LootInfo? lootInfo;
    internal string vocalizeHit = "None";
    internal string vocalizeTaunt = "None";
    internal List<string> animationSetIdList = [];

    /// <summary>The body while the character stands or walks.</summary>
    public Template ModelPrefab => modelPrefab ?? throw new InvalidOperationException($"{npcName} has no body.");

    /// <summary>The bones of that body.</summary>
    public Skeleton AnimatorAvatar => animatorAvatar ?? Human.Skeleton;

    /// <summary>The animations while the character acts on its own. Without them it moves like everybody.</summary>
    public OverrideController? SmartOverrideAnimator => smartOverrideAnimator;

    public HitableType HitableType => hitableType;
    public float MaxHealth => maxHealth;
    public float MaxEquilibrium => maxEquilibrium;
    public float EquilibriumResistance => equilibriumResistance;

    /// <summary>The balance points that are regained at each tick.</summary>
    public float EquilibriumRegeneration => maxEquilibrium * equilibriumRegeneration;

    public FractionType Fraction => fraction;
    public Vector3 NpcShootOffset => npcShootOffset;
    public IReadOnlyList<NPCWeaponSettings> UsedWeapons => usedWeapons;
    public NPCBehaviourType PreferedBehaviour => preferedBehaviour;
    public MapIconType PreferedIconType => preferedIconType;
    public NPCWaitingType WaitingAnimType => waitingAnimType;

    /// <summary>When not all characters may act, those with the highest priority come first.</summary>
    public int StartPriority => startPriority;

    /// <summary>The space ahead of the body in which it notices obstacles.</summary>
    public Vector3 ForwardSensorOffset => forwardSensorOffset;

    public Vector3 SensorHalfExtends => sensorHalfExtends;

    /// <summary>The sound of being hit.</summary>
    public string VocalizeHit => vocalizeHit;

    /// <summary>The shouts during a fight; "None" for silence.</summary>
    public string VocalizeTaunt => vocalizeTaunt;

    /// <summary>The ids of the animation sets with which it strolls.</summary>
    public IReadOnlyList<string> AnimationSetIdList => animationSetIdList;

    public LootInfo? LootInfo => lootInfo;

    public string GetName() => npcName;

    /// <summary>The model of a body killed by this kind of damage.</summary>
    public Template? GetSpecialModel(DamageType damageType) => specialRagdollsPrefab?.GetSpecialModel(damageType) ?? modelPrefab;

    /// <summary>The limp body. Living characters always have the plain one.</summary>
    public Template? GetSpecialRagdoll(DamageType damageType, bool isDead) =>
        (isDead ? specialRagdollsPrefab?.GetSpecialRagdoll(damageType) : null) ?? ragdollPrefab;
}

public sealed class NPCDatabase : Database<NPCInfo>
{
    internal int NPCLayer;
}

/// <summary>A weapon of this type of character, and how the hand holds it.</summary>
public readonly record struct NPCWeaponSettings(string WeaponName, Vector3 PositionOffset, Quaternion RotationOffset);

/// <summary>Other models for bodies killed by certain kinds of damage.</summary>
public sealed class NPCSpecialRagdolls
{
    internal List<NPCSpecialRagdoll> specialRagdolls = [];

    public Template? GetSpecialModel(DamageType damageType) => Find(damageType).SpecialModelPrefab;
    public Template? GetSpecialRagdoll(DamageType damageType) => Find(damageType).SpecialRagdollPrefab;

    private NPCSpecialRagdoll Find(DamageType damageType)
    {
        foreach (var entry in specialRagdolls)
            if (entry.DamageType == damageType) return entry;
        return default;
    }
}

public readonly record struct NPCSpecialRagdoll(DamageType DamageType, Template? SpecialModelPrefab, Template? SpecialRagdollPrefab);

/// <summary>What a character does by itself.</summary>
public enum NPCBehaviourType
{
    Running = 0,
    ChaseAndAttackPlayer = 1,
    QwestNPC1 = 3,
    ChaseAndAttackClosestEnemy = 4,
    QuestActor1 = 5,
    ChaseAndAttackWithLauncher = 7,
    ChaseAndDistanceAttack = 8,
    ChaseAndAttackWithoutRunaway = 9,
    Frozen = 10,
    ZombieChaseAndAttack = 11,
    ZombieChaseAndExplode = 12,
    Dance = 13,
    Teammate = 14,
    ChaseAndAttackPlayerAndTeammate = 15,
    ChaseAndDistanceAttackPlayerAndTeammate = 16,
    TransformerChaseAndAttackPlayer = 20,
    TransformerChaseAndAttackClosestEnemy = 21,
}

/// <summary>How a character stands while it waits.</summary>
public enum NPCWaitingType
{
    FightIdle = 0,
    LookAround = 100,
}
