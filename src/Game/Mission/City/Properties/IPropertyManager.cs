namespace Ostrel.Zelkor.Mission;

/// <summary>Buildings that the player can buy, and the money they bring. Ids are runtime ids, as on the map.</summary>
public interface IPropertyManager : IBean
{
    /// <summary>The entrances of what the player owns in the present location. Always the same list.</summary>
    IReadOnlyList<Vector3> PropertyEntrancesCoords { get; }

    bool BuyProperty(int propertyId);
    void GetIncome(int propertyId);

    /// <summary>Collects everything that is due and returns the sum.</summary>
    int GetAllIncomes();

    void RushPropertyIncomeTimer();
    bool TeleportPlayerToProperty(int propertyId);
    int GetPropertyPrice(int propertyId);

    /// <summary>Reads the properties of the location anew.</summary>
    void ForceUpdatePropertyForManage();

    bool AbleToWatchAds();

    PropertyMapInfo? GetPropertyInfoForMap(int propertyId);
}
