using Application;
using Domain.Match.Challenge;

namespace Battlefield.Network;

/// <summary>Whether this program hosts a match or joins one, as its player chose in the lobby or when he started it.</summary>
/// <param name="Address">Address of the host; null if this program is the host.</param>
public sealed record MatchRole(string? Address, ushort Port)
{
    private const string Scheme = "udp://";

    /// <summary>The role of a server, which has already opened its port and simulates the matches of others.</summary>
    public static readonly MatchRole Server = new(null, 0);

    /// <summary>The role of this program; null if its player plays alone.</summary>
    public static MatchRole? Current { get; set; }

    /// <summary>Title of a challenge that the player opens. <see cref="HostName"/> is the name that he goes by.</summary>
    public string Title { get; init; } = "";

    public string HostName { get; init; } = "";

    /// <summary>How the places of a host's arena are filled; null for the way that is usual there.</summary>
    public ChallengeFormat? Format { get; init; }

    /// <summary>Ticket that lets a guest into one of several matches of a host. Most hosts have only one match and need none.</summary>
    public string Ticket { get; init; } = "";

    /// <summary>Number of the challenge that a guest takes up if he has no ticket yet; 0 for any that is open.</summary>
    public long Challenge { get; init; }

    /// <summary>Whether a guest opens a challenge of his own on a server.</summary>
    public bool Opens { get; init; }

    /// <summary>Whether a guest returns to the village for which he has a ticket.</summary>
    public bool IsReturning { get; init; }

    /// <summary>Whether a guest waits until a match is opened.</summary>
    public bool IsPatient { get; init; }

    /// <summary>Reads "-host" or "-join ADDRESS", and "-port NUMBER", from the program's options.</summary>
    /// <exception cref="ArgumentException">The options are wrong; the message says how to write them.</exception>
    public static void Take(LaunchOptions options)
    {
        var (hosts, address) = (options.Has("-host"), options.After("-join"));
        if (!hosts && address is null) return;
        if (hosts && address is not null) throw new ArgumentException("Add -host to open a match or -join ADDRESS to join one, but not both.");
        var port = (ushort)options.Port("-port", DefaultPorts.Game);
        var role = address is null
            ? new(null, port)
            : At(address, port) ?? throw new ArgumentException($"\"{address}\" is no address. Write one such as 192.168.0.5:7777.");
        Current = role with { IsPatient = true };
    }

    /// <summary>Returns the role of a guest at an address, which may include a port. Null if the text is no address.</summary>
    public static MatchRole? At(string address, ushort usualPort = DefaultPorts.Game)
    {
        // Servers write their address into their log as a link.
        if (address.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase)) address = address[Scheme.Length..];
        // An address that contains colons itself needs brackets, since its end would otherwise be taken for a port.
        if (address.Count(static sign => sign == ':') > 1 && !address.StartsWith('[')) address = $"[{address}]";
        // A path means another kind of link, such as http://valley, whose "http" would be taken for the machine.
        return Uri.TryCreate(Scheme + address, UriKind.Absolute, out var typed) && typed is { Host.Length: > 0, AbsolutePath: "/" }
            ? new(typed.Host, typed.Port > 0 ? (ushort)typed.Port : usualPort)
            : null;
    }

    /// <summary>Shares an arena over the network, as host, guest or server.</summary>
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
public enum JoinState
{
    /// <summary>The player is in no match, or it is over.</summary>
    Free,

    /// <summary>The player asks to be let in.</summary>
    Asking,

    /// <summary>The player has a village, even if the match still waits for others.</summary>
    Playing,

    /// <summary>The player is disconnected, and his village waits for him.</summary>
    Lost,
}
