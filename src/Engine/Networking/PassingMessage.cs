namespace Engine.Networking;

/// <summary>A message on its way between this machine and another, for code that only watches the line.</summary>
public readonly ref struct PassingMessage
{
    internal PassingMessage(Connection line, bool arrives, ReadOnlySpan<byte> packed)
    {
        (Line, IsIncoming) = (line, arrives);
        Packed = packed;
    }

    public delegate void Watcher(PassingMessage message);

    public Connection Line { get; }

    /// <summary>Whether the message comes from the other machine; otherwise it leaves for it.</summary>
    public bool IsIncoming { get; }

    internal ReadOnlySpan<byte> Packed { get; }

    public int Size => Packed.Length;

    /// <summary>The mark of the message's type, for which <see cref="Codecs.NameOf"/> has a name.</summary>
    public ushort Mark => (ushort)(Packed[0] | Packed[1] << 8);

    /// <summary>Reads the message, if it has that type and is valid.</summary>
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
