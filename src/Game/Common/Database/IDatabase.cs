namespace Ostrel.Zelkor.Common;

/// <summary>All records of one kind, in authored order.</summary>
public interface IDatabase<out T> where T : IInfo
{
    /// <summary>Searches the whole list. During play, use <see cref="IDatabaseManager"/> instead.</summary>
    /// <exception cref="KeyNotFoundException">No record has this id.</exception>
    T GetInfo(string entityName);

    IReadOnlyList<T> GetEntities();
}
