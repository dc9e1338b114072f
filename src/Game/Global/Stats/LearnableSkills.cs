namespace Ostrel.Zelkor.Global;

internal static class LearnableSkills
{
    /// <summary>Whether the player has the points for a skill that he has not learnt yet. Each level costs more than the one before it.</summary>
    public static bool CanLearn(this IStorageManager storage, IDatabaseManager records)
    {
        var points = storage.SkillPoints;
        return points > 0 && records.GetAllInfoByType<StatSkillInfo>().Exists(level => level.CurrencyPrice <= points && !storage.IsItemBought(level.GetName()));
    }
}
