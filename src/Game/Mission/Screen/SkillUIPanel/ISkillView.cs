namespace Ostrel.Zelkor.Mission;

/// <summary>The screen on which the player buys skills for skill points.</summary>
public interface ISkillView : IView
{
    void UpdateCategoryButtons(ShopCategory category);
    void UpdateSkillList(List<SkillInfo> skills);
    void UpdateSkill(SkillInfo? item);
    void UpdatePlayerInfo(PlayerInfo info);
}

public interface ISkillUIController : IUIController
{
    void OnSkillCategorySelect(ShopCategory category);
    void OnSkillSelect(string skillName);
    void OnSkillUpgrade(SkillInfo skillInfo);
}

/// <summary>One level of a skill: what it raises, and its price in skill points.</summary>
public readonly record struct SkillUpgradeInfo(int Level, float IncValue, int Price);

/// <summary>The player's level and skill points, and whether the skill in question can be learnt or is complete.</summary>
public readonly record struct PlayerInfo(int Level, int Sp, bool Active, bool FullSkill = false);

/// <summary>A skill with all its levels, as this player has it.</summary>
public sealed class SkillInfo
{
    public required string Name { get; init; }
    public required StatTypeInfo SkillType { get; init; }
    public ShopPreviewAnimationInfo? ShopPreviewAnim { get; init; }
    public string CaptionKey { get; init; } = "";
    public string DescrKey { get; init; } = "";

    /// <summary>In the player's language.</summary>
    public string Caption { get; set; } = "";
    public string Descr { get; set; } = "";
    public Icon? Icon { get; init; }

    /// <summary>The levels of the skill, in their order.</summary>
    public List<SkillUpgradeInfo> UpgradeInfos { get; } = [];

    /// <summary>The number of levels that the player has bought, which is also the index of the next one in <see cref="UpgradeInfos"/>.</summary>
    public int CurrentUpgrade { get; set; }
    public bool EnoughSp { get; set; }

    public bool IsFull => CurrentUpgrade >= UpgradeInfos.Count;
}
