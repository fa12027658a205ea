using System.Diagnostics.CodeAnalysis;
using SharedKernel.Identifiers;

namespace Application.Match.Remote;

/// <summary>What somebody shows who wants in.</summary>
/// <param name="IsReturning">Whether he has lost the match that he wants to join.</param>
/// <param name="Title">What he calls the challenge that he wants to open; null for whoever takes up another's.</param>
/// <param name="Arena">Where he stands.</param>
/// <param name="Challenge">The one that he takes up, if he has no ticket for it; 0 for whichever is open.</param>
public sealed record MatchPass(
    int Version, string Ticket, bool IsReturning, string? Title = null, string HostName = "", string Arena = "", long Challenge = 0);

/// <summary>A connection whose ticket was good. A player who comes back gets a new one.</summary>
public sealed class AuthenticatedConnection(PlayerId player, MatchSessionId session, bool isReturning)
{
    public PlayerId Player { get; } = player;

    public MatchSessionId Session { get; } = session;

    public bool IsReturning { get; } = isReturning;

    /// <summary>Ends with the connection, so nobody need forget the orders of old matches.</summary>
    internal CommandStream Orders { get; } = new();
}

/// <summary>Judges who may come in, and knows who has. One door serves all matches of a process.</summary>
public sealed class MatchDoor(SessionTickets tickets)
{
    /// <summary>Only machines that speak the same version understand each other.</summary>
    public const int Version = 13;

    private const int MostConnections = 256;

    private readonly Lock gate = new();
    private readonly Dictionary<int, AuthenticatedConnection> inside = [];

    /// <summary>Lets a connection in, or says why not.</summary>
    public bool TryEnter(int connection, MatchPass pass, out string refusal)
    {
        refusal = "";
        if (pass.Version != Version) refusal = $"Incompatible game version. Client protocol {pass.Version}; server requires {Version}.";
        else if (!tickets.TryRead(pass.Ticket, out var player, out var session)) refusal = "Authentication ticket is invalid or expired.";
        else
        {
            lock (gate)
            {
                if (inside.Count >= MostConnections || !inside.TryAdd(connection, new(player, session, pass.IsReturning)))
                    refusal = "Connection authentication state is invalid.";
            }
        }
        return refusal.Length == 0;
    }

    public bool TryGet(int connection, [NotNullWhen(true)] out AuthenticatedConnection? who)
    {
        lock (gate) return inside.TryGetValue(connection, out who);
    }

    /// <summary>The connection is gone, or has lost its right.</summary>
    public void Forget(int connection)
    {
        lock (gate) inside.Remove(connection);
    }

    /// <summary>Forgets everybody who has come for a match, and names them.</summary>
    public IReadOnlyList<int> Clear(MatchSessionId session)
    {
        lock (gate)
        {
            int[] leaving = [.. inside.Where(one => one.Value.Session == session).Select(one => one.Key)];
            foreach (var connection in leaving) inside.Remove(connection);
            return leaving;
        }
    }
}
