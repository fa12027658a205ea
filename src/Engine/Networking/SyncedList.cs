using System.Collections;

namespace Engine.Networking;

/// <summary>A short list that the server sets and every client has. A change sends all of it.</summary>
public sealed class SyncedList<T> : ISynced, IReadOnlyList<T>
{
    private readonly List<T> items = [];
    private readonly Action mark;

    internal SyncedList(Action mark) => this.mark = mark;

    public int Count => items.Count;

    public T this[int index]
    {
        get => items[index];
        set
        {
            items[index] = value;
            mark();
        }
    }

    public void Add(T item)
    {
        items.Add(item);
        mark();
    }

    public IEnumerator<T> GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void ISynced.Write(WireWriter to) => to.List(items);

    void ISynced.Read(WireReader from)
    {
        var fresh = from.List<T>();
        items.Clear();
        items.AddRange(fresh);
    }
}
