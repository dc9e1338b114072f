/*
 * Saves collections as JSON arrays. The base class writes, reads, copies and visits the items in
 * their order of enumeration, and always collects new items in a List first. The derived classes
 * only name their type and turn that list into it through Finish.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A list, set or array.</summary>
internal abstract class SavedItems<T>(Type type) : SavedType(type)
{
    public override void Write(JsonWriter writer, object value)
    {
        writer.Raw("[");
        var isFirst = true;
        foreach (var item in (IEnumerable<T>)value)
        {
            if (!isFirst) writer.Raw(",");
            isFirst = false;
            writer.Value(item, typeof(T));
        }
        writer.Raw("]");
    }

    public override object Read(JsonReader reader, JsonNode node)
    {
        if (node.Kind != JsonKind.List) throw new FormatException("A list was expected.");
        var items = new List<T>(node.Items.Count);
        // A null item throws if T cannot hold one.
        foreach (var item in node.Items) items.Add(reader.Value<T>(item));
        return Finish(items);
    }

    public override object Copy(object value, Copies copies)
    {
        var items = (IEnumerable<T>)value;
        // Single values cannot change, so they need no detour through Copies.
        return Finish(SingleValue.Has(typeof(T)) ? [.. items] : [.. items.Select(item => (T)copies.Of(item)!)]);
    }

    public override void Visit(object value, Action<object?> visit)
    {
        if (SingleValue.Has(typeof(T))) return;
        foreach (var item in (IEnumerable<T>)value) visit(item);
    }

    /// <summary>
    /// The list is new and held by nobody else, so an implementation may return it as it is.
    /// </summary>
    protected abstract object Finish(List<T> items);
}

internal sealed class SavedList<T>() : SavedItems<T>(typeof(List<T>))
{
    protected override object Finish(List<T> items) => items;
}

internal sealed class SavedSet<T>() : SavedItems<T>(typeof(HashSet<T>))
{
    /// <summary>
    /// Equal items merge here, by the default comparer.
    /// </summary>
    protected override object Finish(List<T> items) => items.ToHashSet();
}

internal sealed class SavedArray<T>() : SavedItems<T>(typeof(T[]))
{
    protected override object Finish(List<T> items) => items.ToArray();
}
