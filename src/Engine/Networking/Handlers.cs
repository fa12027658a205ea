namespace Engine.Networking;

/// <summary>The handlers of messages on one side of a session.</summary>
public sealed class Handlers
{
    private readonly Dictionary<ushort, (Type Type, Action<Connection, WireReader> Handle)> known = [];

    /// <summary>Whether messages without a handler are ignored. Otherwise their sender is cut off.</summary>
    public bool IgnoresUnknown { get; init; }

    /// <summary>
    /// Sets the handler of a message type, in place of an earlier one. If it throws a <see cref="WireException"/> because a message is
    /// against the rules, the sender is cut off.
    /// </summary>
    public void Register<T>(Action<Connection, T> handle)
    {
        var codec = Codecs.Of<T>();
        var mark = Codecs.Mark<T>.Value;
        if (known.TryGetValue(mark, out var other) && other.Type != typeof(T))
            throw new InvalidOperationException($"{typeof(T).Name} and {other.Type.Name} have the same number in messages: rename one of them.");
        known[mark] = (typeof(T), (sender, from) =>
        {
            var message = codec.Read(from);
            from.End();
            try
            {
                handle(sender, message);
            }
            catch (Exception error) when (error is not WireException)
            {
                Log.Exception(error);
            }
        });
    }

    /// <summary>Reads a message and passes it to its handler.</summary>
    /// <exception cref="WireException">This side doesn't understand the message.</exception>
    internal void Deliver(Connection sender, ReadOnlyMemory<byte> data)
    {
        WireReader from = new(data);
        var mark = (ushort)(from.Byte() | from.Byte() << 8);
        if (known.TryGetValue(mark, out var found)) found.Handle(sender, from);
        else if (!IgnoresUnknown) throw new WireException($"message {mark:x4} is unknown here");
    }
}
