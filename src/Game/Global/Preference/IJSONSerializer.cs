namespace Ostrel.Zelkor.Global;

/// <summary>Turns values into text that names their types, and back. Safe on any thread.</summary>
public interface IJSONSerializer : IBean
{
    string Serialize(object? obj);

    /// <summary>A value of the type that the text names.</summary>
    /// <exception cref="FormatException">This is not JSON.</exception>
    object? Deserialize(string str);

    /// <summary>A T, or its default when the text holds something else.</summary>
    /// <exception cref="FormatException">This is not JSON.</exception>
    T? Deserialize<T>(string str);
}
