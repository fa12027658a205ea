using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Application;
using Application.Match.Remote;
using Application.Match.Worker;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>
/// Searches for challenges on the network, or answers for the matches of this program. A host first answers with a token that only a
/// machine at the asker's real address can receive, and says more only to an asker who repeats it. This way no host can be made to
/// flood a stranger.
/// </summary>
public class ChallengeDiscovery : LanDiscovery
{
    private readonly HashSet<string> unknown = [];
    private readonly byte[] secret = RandomNumberGenerator.GetBytes(HMACSHA256.HashSizeInBytes);

    /// <summary>Port on which players' machines answer. Tools that want to be by themselves use another one.</summary>
    public static ushort UsualPort { get; set; } = DefaultPorts.Discovery;

    /// <summary>Name or address of a broker or server that every search asks as well, however far away; empty for none.</summary>
    public static string Broker { get; set; } = "";

    /// <summary>Raised for each match that a host reports, with his address. Matches are reported again and again.</summary>
    public event Action<WorkerAnswer, IPEndPoint>? Found;

    /// <summary>Returns what this host answers: one entry for each of its matches.</summary>
    public Func<ChallengeQuestion, IEnumerable<WorkerAnswer>> Matches { get; set; } = static _ => [];

    /// <summary>Whether this search is for an arena in which to open a challenge.</summary>
    public bool WantsToHost { get; set; }

    /// <summary>The arena in which the player would like to open the challenge.</summary>
    public string Arena { get; set; } = "";

    /// <summary>Name or address of a host that broadcasts don't reach; empty for none. It isn't asked if there is a broker.</summary>
    public string Address { get; set; } = "";

    /// <summary>Asks a single host for its matches.</summary>
    public void Ask(IPEndPoint host) => Ask(host, 0);

    protected override void OnCreate()
    {
        // "VARROW" in ASCII, and the version of this handshake.
        (Handshake, Port) = (0x5641_5252_4F57_0D01, UsualPort);
        ChallengeMessages.Register();
    }

    /// <summary>A broadcast may not reach this machine itself, so it is asked separately.</summary>
    protected override void BroadcastRequest()
    {
        SendRequest(ThisMachine);
        var remoteHost = Broker.Length > 0 ? Broker : Address;
        if (remoteHost.Length > 0) AskRemoteHost(MatchRole.At(remoteHost)?.Address ?? remoteHost);
        base.BroadcastRequest();
    }

    protected override void WriteRequest(WireWriter to) => WriteQuestion(to, 0);

    protected override void HandleRequest(WireReader question, IPEndPoint asker)
    {
        var (token, request) = (question.Long(), Codecs.Of<ChallengeQuestion>().Read(question));
        question.End();
        if (request.Version != MatchAdmission.Version) return;
        var expected = TokenFor(asker);
        if (token != expected) Send(asker, to => to.Long(expected));
        else
        {
            foreach (var match in Matches(request))
                Send(asker, to =>
                {
                    to.Long(0);
                    Codecs.Of<WorkerAnswer>().Write(to, match);
                });
        }
    }

    protected override void HandleAnswer(WireReader answer, IPEndPoint host)
    {
        if (answer.Long() is not 0 and var token)
        {
            answer.End();
            Ask(host, token);
            return;
        }
        var match = Codecs.Of<WorkerAnswer>().Read(answer);
        answer.End();
        Found?.Invoke(match, host);
    }

    private async void AskRemoteHost(string name)
    {
        try
        {
            foreach (var address in await Dns.GetHostAddressesAsync(name, AddressFamily.InterNetwork))
                Game.Post(() => Ask(new IPEndPoint(address, Port)));
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            // The host is asked again every few seconds, but the warning is logged only once.
            Game.Post(() =>
            {
                if (unknown.Add(name)) Log.Warning($"Could not resolve challenge address '{name}'.", this);
            });
        }
    }

    private void Ask(IPEndPoint host, long token)
    {
        try
        {
            Send(host, to => WriteQuestion(to, token));
        }
        catch (SocketException)
        {
            // The host can't be reached now.
        }
    }

    private void WriteQuestion(WireWriter to, long token)
    {
        to.Long(token);
        Codecs.Of<ChallengeQuestion>().Write(to, new(MatchAdmission.Version, WantsToHost, Arena));
    }

    /// <summary>Returns the token that an asker has to repeat. It is calculated from his address, so that nothing has to be stored.</summary>
    private long TokenFor(IPEndPoint asker)
    {
        Span<byte> mark = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(secret, Encoding.ASCII.GetBytes($"{asker}"), mark);
        // A token is never 0, which stands for none.
        return BinaryPrimitives.ReadInt64LittleEndian(mark) | 1;
    }
}
