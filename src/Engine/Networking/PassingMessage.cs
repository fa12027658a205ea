namespace Engine.Networking;

/// <summary>A message on its way between this machine and another, as somebody sees it who only watches the line.</summary>
public readonly ref struct PassingMessage
{
    internal PassingMessage(Connection line, bool arrives, ReadOnlySpan<byte> packed)
    {
        (Line, Arrives) = (line, arrives);
        Packed = packed;
    }

    public delegate void Watcher(PassingMessage message);

    public Connection Line { get; }

    /// <summary>Whether it comes from the other machine; else it leaves for it.</summary>
    public bool Arrives { get; }

    internal ReadOnlySpan<byte> Packed { get; }

    public int Size => Packed.Length;

    /// <summary>The mark of its kind, for which <see cref="Codecs.NameOf"/> has a name.</summary>
    public ushort Mark => (ushort)(Packed[0] | Packed[1] << 8);

    /// <summary>Reads it, if it is of that kind and nothing is wrong with it.</summary>
    public bool Is<T>(out T message)
    {
        message = default!;
        if (Mark != Codecs.Mark<T>.Value) return false;
        try
        {
            message = Codecs.Of<T>().Read(new(Packed[sizeof(ushort)..].ToArray()));
            return true;
        }
        catch (WireException)
        {
            return false;
        }
    }
}
