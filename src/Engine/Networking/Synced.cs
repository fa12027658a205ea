namespace Engine.Networking;

/// <summary>A value that the server sets and every client has.</summary>
public sealed class Synced<T> : ISynced
{
    private readonly Codec<T> codec = Codecs.Of<T>();
    private readonly Action<T, T>? changed;
    private readonly Func<T, T>? within;
    private readonly Action mark;
    private T value;

    internal Synced(T start, Action<T, T>? changed, Func<T, T>? within, Action mark) =>
        (value, this.changed, this.within, this.mark) = (start, changed, within, mark);

    /// <summary>The value on this machine. Setting an equal one sends nothing.</summary>
    public T Value
    {
        get => value;
        set
        {
            if (EqualityComparer<T>.Default.Equals(this.value, value)) return;
            this.value = value;
            mark();
        }
    }

    void ISynced.Write(WireWriter to) => codec.Write(to, value);

    void ISynced.Read(WireReader from)
    {
        var before = value;
        value = codec.Read(from);
        if (within is not null) value = within(value);
        if (changed is not null) Guard.Call(this, synced => synced.changed!(before, synced.value));
    }
}
