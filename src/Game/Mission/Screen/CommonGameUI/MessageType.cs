namespace Ostrel.Zelkor.Mission;

/// <summary>What a floating message is about; it decides the colour.</summary>
public enum MessageType
{
    Undefined = 0,
    Money = 1,
    HealthPack = 2,
    Item = 3,
    Ammo = 4,
    QuestItem = 5,
    SitInCar = 6,
    RadioName = 7,
    Enegry = 8,
    Experience = 9,
    Gems = 10,
    Collect = 11,
    NegativeMoney = 12,
    Weapon = 13,
    QuestFailed = 14,

    /// <summary>Any warning.</summary>
    Chase = 15,

    /// <summary>Said in a quest. It ends when the quest is lost, or when the next one begins.</summary>
    Remark = 16,

    /// <summary>A warning about the game itself, such as a full disk. It has nothing to do with quests, and outlives them.</summary>
    Trouble = 17,
}
