/*
 * Builds objects from a tree of nodes. Value decides for each node whether it is null, a
 * reference, a tagged value or a plain one, and lets the matching SavedType read it, which calls
 * back into Value for the parts. The numbers of shared objects are collected in one reader, so a
 * whole text must be read with the same instance.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>Makes values of what <see cref="JsonWriter"/> wrote, and of plain JSON.</summary>
internal sealed class JsonReader
{
    private readonly Dictionary<string, object> byId = [];

    /// <summary>
    /// A null passes only where T can hold one: for int? it is a value, for int it throws.
    /// </summary>
    public T Value<T>(JsonNode node) => Value(node, typeof(T)) switch
    {
        T value => value,
        null when default(T) is null => default!,
        _ => throw new FormatException($"A {typeof(T).Name} is missing."),
    };

    /// <exception cref="FormatException">The text holds no such value, or one of an unknown type.</exception>
    public object? Value(JsonNode node, Type expected)
    {
        if (node.Kind == JsonKind.Null) return null;
        // A boxed int? is a plain int, so the checks below need the inner type.
        expected = Nullable.GetUnderlyingType(expected) ?? expected;
        if (node["$ref"] is { } reference)
            return byId.TryGetValue(reference.Text, out var shared) ? shared : throw new FormatException($"Nothing has the number {reference.Text}.");

        var value = node["$type"] is { } tag ? Tagged(node, tag.Text) : Plain(node["$content"] ?? node, expected);
        // The number is known only once the value is complete, so a $ref has to come after the
        // object that it names.
        if (node["$id"] is { } id) byId[id.Text] = value;
        // A tagged value may differ from the expected type. An Int32 of 5 where a long is expected
        // becomes 5L.
        return expected.IsInstanceOfType(value) ? value
            : value is IConvertible && SingleValue.Has(expected) ? SingleValue.Convert(value, expected)
            : throw new FormatException($"A {value.GetType().Name} is no {expected.Name}.");
    }

    private object Tagged(JsonNode node, string tag) => SavedType.TryFind(tag, out var type)
        ? type.Read(this, node["$content"] ?? node)
        : throw new FormatException($"The type {tag} is unknown.");

    private object Plain(JsonNode node, Type expected)
    {
        // Without an expected type the digits decide: 5 becomes an int, while 5.0 and 3000000000
        // become doubles.
        if (expected != typeof(object)) return SavedType.Of(expected).Read(this, node);
        return node.Kind switch
        {
            JsonKind.True => true,
            JsonKind.False => false,
            JsonKind.Text => node.Text,
            JsonKind.Number => int.TryParse(node.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole)
                ? whole : double.Parse(node.Text, CultureInfo.InvariantCulture),
            JsonKind.List => SavedType.Of(typeof(List<object?>)).Read(this, node),
            _ => SavedType.Of(typeof(Dictionary<string, object?>)).Read(this, node),
        };
    }
}
