/*
 * Wraps an inner list for counting, indexing and enumeration; existing slots can be replaced, but
 * its public members never add or remove elements.
 */
using System.Collections;

namespace Ostrel.Zelkor.Common;

/// <summary>An authored list.</summary>
public class ScriptableList<T> : IReadOnlyList<T>
{
    internal List<T> list = [];

    public int Count => list.Count;
    public T this[int index] { get => list[index]; set => list[index] = value; }

    public IEnumerator<T> GetEnumerator() => list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
