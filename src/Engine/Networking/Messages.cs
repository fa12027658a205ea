using System.Numerics;

namespace Engine.Networking;

/// <summary>The server's question to a new client. Only a client that really is at its address receives it.</summary>
internal readonly record struct ChallengeMessage(long Word);

/// <summary>A client's first message, which repeats the server's word. Before it the client has no seat and is shown nothing.</summary>
internal readonly record struct HelloMessage(long Word);

/// <summary>An object appears, with all its values.</summary>
/// <param name="Template">Its number in <see cref="NetworkManager.Templates"/>.</param>
/// <param name="Yours">Whether the client's own player controls the object.</param>
public readonly record struct SpawnMessage(
    uint Id, byte Template, bool Yours, string Name, Vector3 Position, Quaternion Rotation, float Scale, ReadOnlyMemory<byte> State);

internal readonly record struct DespawnMessage(uint Id);

/// <summary>The values of an object that have changed.</summary>
internal readonly record struct StateMessage(uint Id, ReadOnlyMemory<byte> Changes);

internal readonly record struct CallMessage(uint Id, byte Behaviour, byte Call, ReadOnlyMemory<byte> Argument);

/// <param name="At">Time on the server's clock.</param>
/// <param name="Leaps">Counts how often the object was put elsewhere at once; such a move isn't shown as one.</param>
internal readonly record struct MoveMessage(uint Id, double At, byte Leaps, Vector3 Position, Quaternion Rotation, float Scale);

/// <summary>The time on the server's clock.</summary>
internal readonly record struct TimeMessage(double Now);

internal static class Messages
{
    /// <summary>The largest scale that an object may have.</summary>
    private const float Largest = 100;

    /// <summary>Registers the session's own messages, which travel like those of a game.</summary>
    public static void Register()
    {
        Codecs.Register<ReadOnlyMemory<byte>>(static (to, value) => to.Bytes(value.Span), static from => from.Bytes());
        var turn = Codecs.Of<Quaternion>();
        Codecs.Register<SpawnMessage>(
            (to, sent) =>
            {
                to.Unsigned(sent.Id);
                to.Byte(sent.Template);
                to.Bool(sent.Yours);
                to.Text(sent.Name);
                to.Vector(sent.Position);
                turn.Write(to, sent.Rotation);
                to.Float(sent.Scale);
                to.Bytes(sent.State.Span);
            },
            from => new(
                from.UInt(), from.Byte(), from.Bool(), from.Text(), from.Vector(), turn.Read(from), from.Float(0, Largest), from.Bytes()));
        Codecs.Register<ChallengeMessage>(static (to, sent) => to.Long(sent.Word), static from => new(from.Long()));
        Codecs.Register<HelloMessage>(static (to, sent) => to.Long(sent.Word), static from => new(from.Long()));
        Codecs.Register<DespawnMessage>(static (to, sent) => to.Unsigned(sent.Id), static from => new(from.UInt()));
        Codecs.Register<StateMessage>(
            static (to, sent) =>
            {
                to.Unsigned(sent.Id);
                to.Bytes(sent.Changes.Span);
            },
            static from => new(from.UInt(), from.Bytes()));
        Codecs.Register<CallMessage>(
            static (to, sent) =>
            {
                to.Unsigned(sent.Id);
                to.Byte(sent.Behaviour);
                to.Byte(sent.Call);
                to.Bytes(sent.Argument.Span);
            },
            static from => new(from.UInt(), from.Byte(), from.Byte(), from.Bytes()));
        Codecs.Register<MoveMessage>(
            (to, sent) =>
            {
                to.Unsigned(sent.Id);
                to.Double(sent.At);
                to.Byte(sent.Leaps);
                to.Vector(sent.Position);
                turn.Write(to, sent.Rotation);
                to.Float(sent.Scale);
            },
            from => new(from.UInt(), from.Double(), from.Byte(), from.Vector(), turn.Read(from), from.Float(0, Largest)));
        Codecs.Register<TimeMessage>(static (to, sent) => to.Double(sent.Now), static from => new(from.Double()));
    }
}
