namespace Ostrel.Zelkor.Common;

/// <summary>All records of one kind, in authored order.</summary>
public interface IDatabase<out T> where T : IInfo
{
    /// <summary>Walks the list; play looks records up through <see cref="IDatabaseManager"/>.</summary>
    /// <exception cref="KeyNotFoundException">No record has this id.</exception>
    T GetInfo(string entityName);

    IReadOnlyList<T> GetEntities();
}
