/*
 * Passes values to JsonWriter, and reads them back through a JsonNode tree and a new JsonReader
 * for each call.
 */
namespace Ostrel.Zelkor.Global;

public sealed class JSONSerializer : Behaviour, IJSONSerializer
{
    public string Serialize(object? obj) => JsonWriter.Write(obj);

    public object? Deserialize(string str) => Deserialize<object>(str);

    public T? Deserialize<T>(string str)
    {
        // Parsing stays outside the try, so malformed JSON still throws.
        var node = JsonNode.Parse(str);
        try { return new JsonReader().Value(node, typeof(T)) is T value ? value : default; }
        catch (Exception problem) when (problem is FormatException or NotSupportedException) { return default; }
    }
}
