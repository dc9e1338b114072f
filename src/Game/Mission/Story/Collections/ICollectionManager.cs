namespace Ostrel.Zelkor.Mission;

/// <summary>Things to find all over the city, and what finding them all is worth.</summary>
public interface ICollectionManager : IPostResolved, IBean
{
    int GetCollectionsTypeCount();

    /// <summary>Counts the pieces that lie in the city. Both numbers are 0 until the pieces have been laid out.</summary>
    void GetCollectionsCountsByType(CollectionInfo collection, out int total, out int pickedUp);
}

/// <summary>Collections whose pieces are also counted for achievements.</summary>
public static class AchievementTypes
{
    public const string PoliceDropCollection = "Collection/PoliceDropCollection";
    public const string PoliceStarDropCollection = "Collection/PoliceStarDropCollection";
    public const string Biceps = "Collection/Biceps";
    public const string Rope = "Collection/Rope";
    public const string Hook = "Collection/Hook";
}
