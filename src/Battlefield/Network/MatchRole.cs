using Application;
using Application.Match.Remote;
using Application.Match.Worker;
using Domain.Match.Challenge;

namespace Battlefield.Network;

/// <summary>Whether this program hosts a match or joins one, as its player chose in the lobby or when he started it.</summary>
/// <param name="Address">Of the host; null for the host himself.</param>
public sealed record MatchRole(string? Address, ushort Port)
{
    /// <summary>Simulates the matches of others, behind a door that stands already.</summary>
    public static readonly MatchRole Server = new(null, 0);

    /// <summary>Null for whoever plays alone.</summary>
    public static MatchRole? Current { get; set; }

    /// <summary>What somebody calls the challenge that he opens, and himself.</summary>
    public string Title { get; init; } = "";

    public string HostName { get; init; } = "";

    /// <summary>How a host fills his arena; null for what is usual there.</summary>
    public ChallengeFormat? Format { get; init; }

    /// <summary>Lets a guest into one match among several of his host. Most hosts have one only and need none.</summary>
    public string Ticket { get; init; } = "";

    /// <summary>The challenge that a guest takes up, for whom there may be no ticket yet; 0 for whichever is open.</summary>
    public long Challenge { get; init; }

    /// <summary>What a host reopens his arena for, and what he has signed its tickets with.</summary>
    public (Rematch Match, SessionTickets Tickets)? Rematch { get; init; }

    /// <summary>Whether a guest opens a challenge of his own on a server.</summary>
    public bool Opens { get; init; }

    /// <summary>Whether a guest wants his old village or none.</summary>
    public bool IsReturning { get; init; }

    /// <summary>Whether a guest waits until somebody opens a match.</summary>
    public bool IsPatient { get; init; }

    /// <summary>Takes "-host" or "-join ADDRESS" and "-port NUMBER" out of the program's options.</summary>
    /// <exception cref="ArgumentException">They are wrong; the message says how.</exception>
    public static void Take(LaunchOptions told)
    {
        var (hosts, address) = (told.Has("-host"), told.After("-join"));
        if (!hosts && address is null) return;
        if (hosts && address is not null) throw new ArgumentException("A match is opened with -host, or joined with -join ADDRESS.");
        var port = (ushort)told.Port("-port", UsualPorts.Game);
        var role = address is null ? new(null, port) : At(address, port) ?? throw new ArgumentException($"\"{address}\" is no address.");
        Current = role with { IsPatient = true };
    }

    /// <summary>A guest of whoever plays at an address, which may bring its port along; null for what is no address.</summary>
    public static MatchRole? At(string address, ushort usualPort = UsualPorts.Game)
    {
        // A number with colons of its own stands in brackets, or its end would be taken for a port.
        if (address.Count(static sign => sign == ':') > 1 && !address.StartsWith('[')) address = $"[{address}]";
        return Uri.TryCreate($"udp://{address}", UriKind.Absolute, out var typed) && typed.Host.Length > 0
            ? new(typed.Host, typed.Port > 0 ? (ushort)typed.Port : usualPort)
            : null;
    }

    /// <summary>Brings an arena onto the network.</summary>
    public void Open(Scene arena)
    {
        var session = arena.Add("Session");
        var named = HostName.Length > 0 ? this : this with { HostName = PlayerName.Current };
        if (this == Server) session.Add<HostedMatch>();
        else if (Address is null) session.Add<MatchHost>().Role = named;
        else session.Add<MatchGuest>().Role = named;
    }
}

/// <summary>How far a player has come with a match between several machines.</summary>
public enum Standing
{
    /// <summary>He is in none, or it is over.</summary>
    Free,

    /// <summary>He asks to be let in.</summary>
    Asking,

    /// <summary>He has a village, even if the match waits for others.</summary>
    Playing,

    /// <summary>His village waits for him, but the line to it is gone.</summary>
    Lost,
}
