using System.Collections;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// A queue that several threads can use. If it is empty, taking an item throws an exception and does not wait. A <c>foreach</c> takes all items out,
/// and then ends with that exception.
/// </summary>
public sealed class BlockingQueue<T> : IEnumerable<T>
{
    private readonly Queue<T> queue = new();

    public int Count()
    {
        lock (queue) return queue.Count;
    }

    public void Enqueue(T data)
    {
        if (data is null) throw new ArgumentNullException(nameof(data));
        lock (queue) queue.Enqueue(data);
    }

    public T Dequeue()
    {
        lock (queue) return queue.Dequeue();
    }

    public void Clear()
    {
        lock (queue) queue.Clear();
    }

    public IEnumerator<T> GetEnumerator()
    {
        while (true) yield return Dequeue();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
