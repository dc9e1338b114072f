/*
 * Answers database queries from Wardrobe.All alone. The list methods filter it by type, or by shop
 * category and type, into a new list, while a lookup by name finds nothing: GetInfo throws and
 * TryGetInfo returns false.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Knows the player's clothes and nothing else.</summary>
internal sealed class WardrobeCatalogue : Behaviour, IDatabaseManager
{
    public T GetInfo<T>(string infoName) where T : class, IInfo => throw new KeyNotFoundException(infoName);

    public bool TryGetInfo<T>(string infoName, out T info) where T : class, IInfo
    {
        info = null!;
        return false;
    }

    public List<T> GetAllInfoByType<T>() where T : class, IInfo => [.. Wardrobe.All.OfType<T>()];
    public List<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo => [.. Wardrobe.All.Where(item => item.ShopCategory == category).OfType<T>()];
}
