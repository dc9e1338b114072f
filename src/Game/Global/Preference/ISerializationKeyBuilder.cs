namespace Ostrel.Zelkor.Global;

/// <summary>Says under which names values lie in the platform's store.</summary>
public interface ISerializationKeyBuilder : IBean
{
    /// <summary>The key of the list of all keys.</summary>
    string GetSerializationPostfix();

    string BuildKey(string incKey);
}
