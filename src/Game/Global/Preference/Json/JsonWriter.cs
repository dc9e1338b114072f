/*
 * Writes a value in two passes over the same objects. LookForShared first numbers the objects that
 * occur more than once, then Value writes the text and puts a reference wherever a numbered object
 * comes up again. The SavedType of each value does the actual writing and calls back into Raw,
 * Name, Quoted and Value. Each call of Write has its own writer, because text and numbers belong
 * to one value.
 */
using System.Globalization;
using System.Text;

namespace Ostrel.Zelkor.Global;

/// <summary>Writes one value with the tags of its types. An object that it holds twice is written once and referred to.</summary>
internal sealed class JsonWriter
{
    private readonly StringBuilder text = new();
    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Numbers start at 1, so the 0 that a failed lookup gives means "not shared".
    /// </summary>
    private readonly Dictionary<object, int> shared = new(ReferenceEqualityComparer.Instance);

    private JsonWriter() { }

    public static string Write(object? value)
    {
        var writer = new JsonWriter();
        writer.LookForShared(value);
        // In the first pass this set means "visited", in the second "already written", so it must
        // be empty in between.
        writer.seen.Clear();
        writer.Value(value, typeof(object));
        return writer.text.ToString();
    }

    /// <summary>Names that the format needs for itself.</summary>
    public static bool IsReserved(string name) => name is "$type" or "$content" or "$id" or "$ref" or "$version";

    public void Raw(string json) => text.Append(json);

    public void Name(string name)
    {
        // The reader would take such a name for one of its own tags.
        if (IsReserved(name)) throw new NotSupportedException($"\"{name}\" cannot be the name of a saved value.");
        Quoted(name);
        text.Append(':');
    }

    public void Value(object? value, Type expected)
    {
        if (value is null)
        {
            text.Append("null");
            return;
        }
        var id = shared.GetValueOrDefault(value);
        if (id > 0 && !seen.Add(value))
        {
            text.Append("{\"$ref\":\"").Append(id).Append("\"}");
            return;
        }
        var type = SavedType.Of(value.GetType());
        // The tag is left out where the reader can tell the type from the declaration. The
        // outermost value is expected as object, so an int there gets one.
        var isTagged = value.GetType() != (Nullable.GetUnderlyingType(expected) ?? expected);
        if (id == 0 && !isTagged)
        {
            type.Write(this, value);
            return;
        }

        if (!type.IsObject) text.Append("{\"$content\":");
        type.Write(this, value);
        // Takes back the closing brace so that the tags can join the object's own members. Other
        // values are wrapped instead: a lone 5 becomes {"$content":5,"$type":"System.Int32"}.
        if (type.IsObject) text.Length--;
        if (id > 0) Add("$id", id.ToString(CultureInfo.InvariantCulture));
        if (isTagged) Add("$type", type.Tag);
        text.Append('}');
    }

    public void Quoted(string words)
    {
        text.Append('"');
        foreach (var letter in words)
            _ = letter switch
            {
                '"' => text.Append("\\\""),
                '\\' => text.Append("\\\\"),
                '\a' => text.Append("\\a"),
                '\b' => text.Append("\\b"),
                '\f' => text.Append("\\f"),
                '\n' => text.Append("\\n"),
                '\r' => text.Append("\\r"),
                '\t' => text.Append("\\t"),
                '\0' => text.Append("\\0"),
                > '\u007f' => text.Append("\\u").Append(((int)letter).ToString("x4", CultureInfo.InvariantCulture)),
                _ => text.Append(letter),
            };
        text.Append('"');
    }

    /// <summary>
    /// The value is not escaped, so it must hold no quote or backslash. The comma is left out when
    /// the object has no members yet.
    /// </summary>
    private void Add(string name, string value)
    {
        if (text[^1] != '{') text.Append(',');
        text.Append('"').Append(name).Append("\":\"").Append(value).Append('"');
    }

    private void LookForShared(object? value)
    {
        if (value is null || SingleValue.Has(value.GetType())) return;
        // Parts are visited only at the first meeting, which also ends cycles. At a third meeting
        // TryAdd keeps the number given at the second.
        if (seen.Add(value)) SavedType.Of(value.GetType()).Visit(value, LookForShared);
        else shared.TryAdd(value, shared.Count + 1);
    }
}
