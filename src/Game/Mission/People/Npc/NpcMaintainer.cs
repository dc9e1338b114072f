namespace Ostrel.Zelkor.Mission;

/// <summary>The number of characters who may act at once, and a few values for all of them.</summary>
public interface INpcMaintainer : IBean
{
    float JumperRagdollTorque { get; }

    /// <summary>The value of the quality settings, or more if a wave needs it.</summary>
    int MaxActiveNpc { get; set; }

    /// <summary>The share of acting characters who may disappear when nobody sees it. It can only be lowered.</summary>
    float ExcessPercent { get; set; }

    void ResetMaxActivateNpc();
    NPCWeaponConfig[] GetPrepareWeapons(NPCInfo npcInfo);
}

[PostResolveDependency(typeof(IQualityManager))]
public sealed class NpcMaintainer : Behaviour, INpcMaintainer, IPostResolved
{
    private const float DefaultExcessPercent = 0.11f;

    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private INpcWeaponManager npcWeaponManager = null!;

    private int maxActiveNpcByQualitySettings = 5, maxActiveNpcOverride = 5;
    private float overrideExcessPercent = DefaultExcessPercent;

    public float JumperRagdollTorque => 10;
    public int MaxActiveNpc { get => Math.Max(maxActiveNpcByQualitySettings, maxActiveNpcOverride); set => maxActiveNpcOverride = value; }
    public float ExcessPercent { get => MathF.Min(overrideExcessPercent, DefaultExcessPercent); set => overrideExcessPercent = value; }

    public void PostResolved()
    {
        ResetMaxActivateNpc();
        qualityManager.AddListener<QualityChangeEvent>(OnQualityChange, EventContextType.Scene);
    }

    public void ResetMaxActivateNpc()
    {
        overrideExcessPercent = DefaultExcessPercent;
        maxActiveNpcByQualitySettings = qualityManager.GetMaxActiveNpcCount();
    }

    public NPCWeaponConfig[] GetPrepareWeapons(NPCInfo npcInfo) => npcWeaponManager.PrepareWeapons(npcInfo);

    private void OnQualityChange(QualityChangeEventParametrs _) => maxActiveNpcByQualitySettings = qualityManager.GetMaxActiveNpcCount();
}
