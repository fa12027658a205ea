using System.Net;
using LiteNetLib;

namespace Engine.Networking;

/// <summary>One end of a link between a server and a client. A host's link to itself never leaves the process.</summary>
public sealed class Connection
{
    private static readonly WireWriter Scratch = new();

    /// <summary>Most messages that a player can have for a server in a second, however fast the machine draws.</summary>
    private const int MostPerSecond = 3000;

    /// <summary>Unconfirmed packets above which the other end counts as not listening.</summary>
    private const int MostWaiting = 1000;

    /// <summary>
    /// Round trips after which an unconfirmed packet is sent again, without waiting for an answer. All that follows waits for a lost packet,
    /// and reliable messages are few and small.
    /// </summary>
    private const float RepeatAfter = .3f;

    private readonly LiteNetPeer? peer;

    /// <summary>Messages that came in since <see cref="countedFrom"/>, which moves on every second.</summary>
    private int counted;
    private double countedFrom;

    /// <summary>When the other end was last seen to keep up with what it is sent.</summary>
    private double keptUpAt;

    /// <summary>The first word of the server's questions, which both ends keep; see <see cref="Answer"/>.</summary>
    private long? secret;

    /// <summary>Raised for every message between this machine and another, before it is handled.</summary>
    public static event PassingMessage.Watcher? MessagePassed;

    internal Connection(int id, LiteNetPeer? peer)
    {
        (Id, this.peer, keptUpAt) = (id, peer, Clock.RealNow);
        if (peer is not null) peer.ResendRttMultiplier = RepeatAfter;
    }

    /// <summary>The server's number for the connection; 0 is the host's own.</summary>
    public int Id { get; }

    /// <summary>Whether this is the host's own player.</summary>
    public bool IsLocal => peer is null;

    /// <summary>The object that the player moves.</summary>
    public NetworkIdentity? Player { get; internal set; }

    /// <summary>The scene whose objects the player is shown; null for those of all scenes.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>Address of the other end; null for the host's own player.</summary>
    public IPAddress? Address => peer?.Address;

    /// <summary>Seconds to the other end and back.</summary>
    public float RoundTrip => (peer?.RoundTripTime ?? 0) / 1000f;

    /// <summary>Seconds since the other end was last heard.</summary>
    public float Silence => (peer?.TimeSinceLastPacket ?? 0) / 1000f;

    internal bool IsLeaving { get; private set; }

    internal bool Sees(Scene? scene) => Scene is null || scene is null || ReferenceEquals(Scene, scene);

    /// <summary>
    /// Sends a message. Reliable ones arrive, and in order; the others are quicker, and may be lost. To a host's own player nothing is
    /// sent, since the host knows it already.
    /// </summary>
    public void Send<T>(T message, bool reliable = true)
    {
        if (peer is null || IsLeaving) return;
        Scratch.Clear();
        Pack(Scratch, message);
        SendPacked(Scratch.Written, reliable);
    }

    /// <summary>
    /// Sends a message a single time. The transport would repeat a reliable one dozens of times towards an address that says nothing.
    /// </summary>
    internal void SendOnce<T>(T message)
    {
        Scratch.Clear();
        Pack(Scratch, message);
        MessagePassed?.Invoke(new(this, false, Scratch.Written));
        peer?.Send(Scratch.Written, DeliveryMethod.Unreliable);
    }

    /// <summary>Ends the link after a moment, in which earlier messages can still arrive.</summary>
    public void Disconnect()
    {
        if (peer is null || IsLeaving) return;
        IsLeaving = true;
        Task.Delay(250).ContinueWith(_ => peer.Disconnect());
    }

    internal static void Pack<T>(WireWriter to, T message)
    {
        var mark = Codecs.Mark<T>.Value;
        to.Byte((byte)mark);
        to.Byte((byte)(mark >> 8));
        Codecs.Of<T>().Write(to, message);
    }

    internal void SendPacked(ReadOnlySpan<byte> packed, bool reliable)
    {
        if (peer is null || IsLeaving) return;
        MessagePassed?.Invoke(new(this, false, packed));
        // A message that is too long for one packet goes in pieces, and pieces need order.
        var whole = packed.Length <= peer.GetMaxSinglePacketSize(DeliveryMethod.Sequenced);
        peer.Send(packed, reliable || !whole ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Sequenced);
    }

    /// <summary>
    /// Returns the answer to a question of the server, on either end. The first word that was asked is its own answer, and from then on a
    /// secret of the two ends that every later answer needs.
    /// </summary>
    internal long Answer(long word) => word == (secret ??= word) ? word : word ^ secret.Value;

    /// <summary>Rejects a client that hasn't answered the server's question.</summary>
    internal void Refuse(Refusal why)
    {
        IsLeaving = true;
        peer?.Disconnect([(byte)why]);
    }

    /// <summary>Raises <see cref="MessagePassed"/> for a message that has come in.</summary>
    internal void RaisePassed(ReadOnlySpan<byte> packed)
    {
        if (packed.Length >= sizeof(ushort)) MessagePassed?.Invoke(new(this, true, packed));
    }

    /// <summary>Counts a message that has come in. False when there are too many to be a game's.</summary>
    internal bool CountMessage()
    {
        if (Clock.RealNow - countedFrom > 1) (countedFrom, counted) = (Clock.RealNow, 0);
        return ++counted <= MostPerSecond;
    }

    /// <summary>Ends the link to a client that sends but never confirms: all that is sent to it would be kept.</summary>
    internal void CutOffIfUnresponsive()
    {
        if (peer is null || peer.GetPacketsCountInReliableQueue(ordered: true) <= MostWaiting) keptUpAt = Clock.RealNow;
        else if (Clock.RealNow - keptUpAt > NetworkManager.LongestSilence / 1000.0) CutOff("it doesn't confirm what it is sent");
    }

    /// <summary>Ends the link at once, because the other end breaks the rules.</summary>
    internal void CutOff(string why)
    {
        if (IsLeaving) return;
        Log.Warning($"[Network] connection {Id} is cut off: {why}");
        IsLeaving = true;
        peer?.Disconnect();
    }
}
