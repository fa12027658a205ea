using System.Net;
using System.Security.Cryptography;
using System.Text;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Engine.Networking;

/// <content>Who gets a seat, and what a client must prove before.</content>
public sealed partial class NetworkServer
{
    /// <summary>Seconds that a new client has to answer the server's question.</summary>
    private const float HelloTimeout = 3;

    /// <summary>Seconds after which the question is repeated, since it may get lost.</summary>
    private const float RepeatSeconds = .5f;

    private const int MaxPendingClients = 64;

    /// <summary>Seconds of silence after which a player's machine may be gone: one that still runs is heard at least once a second.</summary>
    private const float SilenceSeconds = 2;

    private readonly List<PendingClient> pendingClients = [];

    /// <summary>Handles messages of clients that have no seat yet.</summary>
    private readonly Handlers strangerHandlers = new();

    private int lastConnection;

    private bool IsFull => connections.Count >= session.MostConnections;

    /// <summary>Returns the reason why a player at that address couldn't join now.</summary>
    public Refusal RefusalFor(IPAddress? machine) =>
        !session.IsOpen ? Refusal.Closed : IsFull && SilentConnectionFrom(machine) is null ? Refusal.Full : Refusal.None;

    private static bool HasKey(ReadOnlySpan<byte> sent, string key) => sent.SequenceEqual(NetDataWriter.FromString(key).AsReadOnlySpan());

    private void AnswerRequest(LiteConnectionRequest asking)
    {
        // Compared as bytes, since invalid text would throw here and take everything else that has arrived with it.
        var key = asking.Data.GetRemainingBytesSpan();
        var refusal = HasKey(key, session.Key) ? RefusalFor(asking.RemoteEndPoint.Address) : Refusal.OtherKey;
        if (refusal == Refusal.None) asking.Accept();
        // A client without a key asks for it. Clients of older versions don't ask, and understand only an answer of one byte.
        else if (refusal == Refusal.OtherKey && HasKey(key, "")) asking.RejectForce([(byte)refusal, .. Encoding.UTF8.GetBytes(session.Key)]);
        else asking.RejectForce([(byte)refusal]);
    }

    private void MeetStranger(LiteNetPeer peer)
    {
        Connection connection = new(++lastConnection, peer);
        peer.Tag = connection;
        Challenge(connection);
        if (pendingClients.Count > MaxPendingClients) TurnAwayFirst();
    }

    /// <summary>Asks a client to prove that it hears at its address and, if it has moved there, that it's still the same client.</summary>
    private void Challenge(Connection client)
    {
        var stranger = pendingClients.Find(one => one.Who == client);
        if (stranger is null) pendingClients.Add(stranger = new(client, Clock.RealNow + HelloTimeout));
        (stranger.Word, stranger.AskAt) = (BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long))), 0);
    }

    /// <summary>Repeats the question to clients that haven't answered yet, and turns away those whose time is over.</summary>
    private void AskStrangers()
    {
        while (pendingClients is [var first, ..] && Clock.RealNow > first.Until) TurnAwayFirst();
        foreach (var stranger in pendingClients)
        {
            if (Clock.RealNow < stranger.AskAt) continue;
            stranger.Who.SendOnce(new ChallengeMessage(stranger.Word));
            stranger.AskAt = Clock.RealNow + RepeatSeconds;
        }
    }

    private bool HasAnswered(Connection client, HelloMessage hello) =>
        pendingClients.RemoveAll(one => one.Who == client && client.Answer(one.Word) == hello.Word) > 0;

    private void TurnAwayFirst()
    {
        var stranger = pendingClients[0].Who;
        pendingClients.RemoveAt(0);
        stranger.Refuse(Refusal.None);
    }

    /// <summary>Gives a client that has answered the question a seat, if there still is one.</summary>
    private void Admit(Connection stranger, HelloMessage hello)
    {
        if (!HasAnswered(stranger, hello)) throw new WireException("it gave a wrong answer to the server's question");
        // Several clients may have asked for the last seat at once.
        var refusal = RefusalFor(stranger.Address);
        if (refusal != Refusal.None)
        {
            stranger.Refuse(refusal);
            return;
        }
        if (IsFull && SilentConnectionFrom(stranger.Address) is { } old)
        {
            RemovePlayer(old);
            old.CutOff("its machine has connected again");
        }
        Welcome(stranger);
    }

    /// <summary>
    /// Returns a player's old connection from that address, if it has fallen silent. A player who was cut off and starts the game again
    /// comes back before the old connection is given up, and must find the old seat free.
    /// </summary>
    private Connection? SilentConnectionFrom(IPAddress? machine) =>
        connections.Find(one => one.Silence > SilenceSeconds && one.Address!.Equals(machine));

    /// <summary>A client that has yet to answer the server's question.</summary>
    private sealed class PendingClient(Connection who, double until)
    {
        public Connection Who => who;

        public long Word { get; set; }

        public double Until => until;

        public double AskAt { get; set; }
    }
}
