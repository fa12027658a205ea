namespace Engine.Networking;

/// <summary>A value that the server sets and every client has.</summary>
public sealed class Synced<T> : ISynced
{
    private readonly Codec<T> codec = Codecs.Of<T>();
    private readonly Action<T, T>? changed;
    private readonly Action mark;
    private T value;

    internal Synced(T start, Action<T, T>? changed, Action mark) => (value, this.changed, this.mark) = (start, changed, mark);

    /// <summary>Setting what it already is tells nobody.</summary>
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
        if (changed is not null) Guard.Call(this, synced => synced.changed!(before, synced.value));
    }
}
