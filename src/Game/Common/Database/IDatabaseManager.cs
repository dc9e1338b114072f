using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Common;

/// <summary>Finds every authored record of the game by its content id.</summary>
public interface IDatabaseManager : IBean
{
    /// <exception cref="KeyNotFoundException">No record has this id.</exception>
    /// <exception cref="InvalidCastException">The record is of another kind.</exception>
    T GetInfo<T>(string infoName) where T : class, IInfo;

    /// <summary>Use it for ids that may be unknown or of another kind, such as saved ones.</summary>
    bool TryGetInfo<T>(string infoName, [NotNullWhen(true)] out T? info) where T : class, IInfo;

    /// <summary>A new list of all records of this kind and of those derived from it, in authored order. Keep it if you need it often.</summary>
    List<T> GetAllInfoByType<T>() where T : class, IInfo;

    List<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo;
}
