using System.Diagnostics.CodeAnalysis;
using SharedKernel.Identifiers;

namespace Application.Match.Remote;

/// <summary>A player's request to join a match.</summary>
/// <param name="IsReturning">Whether the player had a place in the match and lost his connection.</param>
/// <param name="Title">Title of the challenge that he opens; null if he accepts another player's.</param>
/// <param name="Arena">Scene that the player is in.</param>
/// <param name="Challenge">The challenge that he accepts, if he has no ticket for it; 0 for any open one.</param>
public sealed record MatchPass(
    int Version, string Ticket, bool IsReturning, string? Title = null, string HostName = "", string Arena = "", long Challenge = 0);

/// <summary>A connection that showed a valid ticket. A player who returns gets a new one.</summary>
public sealed class AuthenticatedConnection(PlayerId player, MatchSessionId session, bool isReturning)
{
    public PlayerId Player { get; } = player;

    public MatchSessionId Session { get; } = session;

    public bool IsReturning { get; } = isReturning;

    /// <summary>The commands of this connection, which are forgotten with it.</summary>
    internal CommandStream Commands { get; } = new();
}

/// <summary>Decides which connections may join a match, and keeps those that have. One instance serves all matches of a process.</summary>
public sealed class MatchAdmission(SessionTickets tickets)
{
    /// <summary>Version of the network protocol. Only machines with the same one can play together.</summary>
    public const int Version = 13;

    /// <summary>Refusal of a player whose ticket is from an earlier run of this program, or too old.</summary>
    public const string InvalidTicket = "Authentication ticket is invalid or expired.";

    private const int MostConnections = 256;

    private readonly Lock gate = new();
    private readonly Dictionary<int, AuthenticatedConnection> admitted = [];

    /// <summary>Tells a player which versions of the protocol he and his host have, and so who has to update.</summary>
    public static string DescribeMismatch(int client, int server) =>
        $"Incompatible game version. Client protocol {client}; server requires {server}.";

    /// <summary>Admits a connection, or says why it is refused.</summary>
    public bool TryEnter(int connection, MatchPass pass, out string refusal)
    {
        refusal = "";
        if (pass.Version != Version) refusal = DescribeMismatch(pass.Version, Version);
        else if (!tickets.TryRead(pass.Ticket, out var player, out var session)) refusal = InvalidTicket;
        else
        {
            lock (gate)
            {
                if (admitted.Count >= MostConnections || !admitted.TryAdd(connection, new(player, session, pass.IsReturning)))
                    refusal = "Connection authentication state is invalid.";
            }
        }
        return refusal.Length == 0;
    }

    public bool TryGet(int connection, [NotNullWhen(true)] out AuthenticatedConnection? authenticated)
    {
        lock (gate) return admitted.TryGetValue(connection, out authenticated);
    }

    /// <summary>Forgets a connection that has ended or lost its right to be here.</summary>
    public void Forget(int connection)
    {
        lock (gate) admitted.Remove(connection);
    }

    /// <summary>Forgets all connections to a match, and returns them.</summary>
    public IReadOnlyList<int> Clear(MatchSessionId session)
    {
        lock (gate)
        {
            int[] leaving = [.. admitted.Where(entry => entry.Value.Session == session).Select(entry => entry.Key)];
            foreach (var connection in leaving) admitted.Remove(connection);
            return leaving;
        }
    }
}
