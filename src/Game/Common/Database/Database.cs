/*
 * Keeps the records of one kind in a list and searches it by id.
 */
namespace Ostrel.Zelkor.Common;

public abstract class Database<T> : IDatabase<T> where T : IInfo
{
    internal List<T> entities = [];

    public T GetInfo(string entityName)
    {
        // The first match wins; duplicate ids are only caught by DatabaseManager.PostResolved.
        foreach (var entity in entities)
            if (entity.GetName() == entityName) return entity;
        throw new KeyNotFoundException($"No entity with name `{entityName}` in Database: {GetType().FullName}");
    }

    public IReadOnlyList<T> GetEntities() => entities;
}
