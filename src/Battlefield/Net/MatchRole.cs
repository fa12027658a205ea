namespace Battlefield.Net;

/// <summary>Whether this program hosts a match or joins one, as it was told when it was started.</summary>
/// <param name="Address">Of the host; null for the host himself.</param>
public sealed record MatchRole(string? Address, ushort Port)
{
    private const ushort UsualPort = 7777;

    /// <summary>Null for whoever plays alone.</summary>
    public static MatchRole? Current { get; set; }

    /// <summary>Takes "-host" or "-join ADDRESS" and "-port NUMBER" out of the program's options. Answers what is wrong with them.</summary>
    public static string? Take(IReadOnlyList<string> options)
    {
        var (hosts, address, port) = (options.Contains("-host"), After("-join"), After("-port"));
        if (!hosts && !options.Contains("-join")) return null;
        if (hosts == address is not null) return "A match is opened with -host, or joined with -join ADDRESS.";
        ushort number = UsualPort;
        if (options.Contains("-port") && (!ushort.TryParse(port, out number) || number == 0)) return $"\"{port}\" is no port.";
        Current = new(address, number);
        return null;

        string? After(string option) => options.SkipWhile(word => word != option).Skip(1).FirstOrDefault();
    }

    /// <summary>Brings an arena onto the network.</summary>
    public void Open(Scene arena)
    {
        var session = arena.Add("Session");
        if (Address is null) session.Add<MatchHost>().Port = Port;
        else
        {
            var guest = session.Add<MatchGuest>();
            (guest.Address, guest.Port) = (Address, Port);
        }
    }
}
