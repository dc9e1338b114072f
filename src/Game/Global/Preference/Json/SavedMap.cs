/*
 * Saves dictionaries in one of two shapes, chosen once for each pair of type arguments. Keys that
 * are strings or enumerations become member names, so { Gold: 3 } is written as {"Gold":3}. With
 * other keys each entry is an object of its own: a map from 1 to 2 becomes [{"Key":1,"Value":2}].
 * Read accepts the list of pairs for either kind of key.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A map. It is saved as an object if its keys are words, and otherwise as a list of pairs.</summary>
internal sealed class SavedMap<TKey, TValue>() : SavedType(typeof(Dictionary<TKey, TValue>)) where TKey : notnull
{
    private static readonly bool hasWords = typeof(TKey) == typeof(string) || typeof(TKey).IsEnum;

    public override bool IsObject => hasWords;

    public override void Write(JsonWriter writer, object value)
    {
        writer.Raw(hasWords ? "{" : "[");
        var isFirst = true;
        foreach (var (key, item) in (Dictionary<TKey, TValue>)value)
        {
            if (!isFirst) writer.Raw(",");
            isFirst = false;
            if (hasWords)
            {
                // Throws if a key is one of the reserved names.
                writer.Name(key.ToString()!);
                writer.Value(item, typeof(TValue));
                continue;
            }
            writer.Raw("{");
            writer.Name("Key");
            writer.Value(key, typeof(TKey));
            writer.Raw(",");
            writer.Name("Value");
            writer.Value(item, typeof(TValue));
            writer.Raw("}");
        }
        writer.Raw(hasWords ? "}" : "]");
    }

    public override object Read(JsonReader reader, JsonNode node)
    {
        var map = new Dictionary<TKey, TValue>(node.Items.Count);
        switch (node.Kind)
        {
            case JsonKind.Object when hasWords:
                foreach (var (name, item) in node.Names.Zip(node.Items))
                    if (!JsonWriter.IsReserved(name)) map[(TKey)SingleValue.Convert(name, typeof(TKey))] = reader.Value<TValue>(item);
                return map;
            case JsonKind.List:
                foreach (var pair in node.Items)
                    if (pair["Key"] is { } key && pair["Value"] is { } value) map[reader.Value<TKey>(key)] = reader.Value<TValue>(value);
                    else throw new FormatException("A key or value is missing.");
                return map;
            default: throw new FormatException("A map was expected.");
        }
    }

    public override object Copy(object value, Copies copies)
    {
        var map = (Dictionary<TKey, TValue>)value;
        if (SingleValue.Has(typeof(TValue))) return new Dictionary<TKey, TValue>(map);
        var copy = new Dictionary<TKey, TValue>(map.Count);
        // Only values go through Copies; the keys stay the same instances.
        foreach (var (key, item) in map) copy.Add(key, (TValue)copies.Of(item)!);
        return copy;
    }

    public override void Visit(object value, Action<object?> visit)
    {
        if (SingleValue.Has(typeof(TValue))) return;
        // Keys are not visited, so the writer gives no numbers to objects that occur only as keys.
        foreach (var item in ((Dictionary<TKey, TValue>)value).Values) visit(item);
    }
}
