namespace Application.Match.Worker;

/// <summary>The options of a worker process, given by the broker that starts it or by hand.</summary>
/// <param name="Matches">Number of matches that it hosts side by side.</param>
/// <param name="IdleLimit">Time without players after which it ends; null if it stays for ever.</param>
/// <param name="Generation">Tells the worker from an earlier one at the same ports.</param>
public sealed record WorkerOptions(int GamePort, int DiscoveryPort, int Matches, TimeSpan? IdleLimit, string Generation)
{
    public const int MostMatches = 8;

    private static readonly string[] Known = ["-role", "-port", "-discoveryPort", "-matchesPerWorker", "-maxIdleSeconds", "-brokerGeneration"];

    /// <summary>Whether the program was started as a worker.</summary>
    public static bool AreIn(LaunchOptions launchOptions) => Known.Any(launchOptions.Has);

    /// <exception cref="ArgumentException">The number of matches is wrong.</exception>
    public static WorkerOptions Parse(LaunchOptions launchOptions) => new(
        launchOptions.Port("-port", DefaultPorts.Game),
        launchOptions.Port("-discoveryPort", DefaultPorts.Discovery),
        launchOptions.Number("-matchesPerWorker", fallback: 2, least: 1, most: MostMatches),
        launchOptions.FirstNumber("-maxIdleSeconds", 0) is { } seconds ? TimeSpan.FromSeconds(seconds) : null,
        launchOptions.Next("-brokerGeneration")?.Trim() ?? "");

    /// <summary>Returns the options as command-line arguments.</summary>
    public IReadOnlyList<string> ToArguments() =>
    [
        "-batchmode", "-nographics", "-port", $"{GamePort}", "-discoveryPort", $"{DiscoveryPort}",
        .. IdleLimit is { } limit ? ["-maxIdleSeconds", $"{(int)limit.TotalSeconds}"] : Array.Empty<string>(),
        .. Generation.Length > 0 ? ["-brokerGeneration", Generation] : Array.Empty<string>(),
        "-matchesPerWorker", $"{Matches}",
    ];
}

/// <summary>
/// The options of a broker, which runs the workers of its machine. Each worker has two ports of its own: one for players and one for
/// discovery.
/// </summary>
public sealed record BrokerOptions(
    int Port = DefaultPorts.Discovery, int GameBasePort = 7800, int DiscoveryBasePort = 47800, int MaximumWorkers = 8, int IdleSeconds = 600,
    int MatchesPerWorker = 2)
{
    /// <summary>Whether the program was started as a broker. With any other role it is a worker.</summary>
    public static bool AreIn(LaunchOptions launchOptions) => launchOptions.Next("-role") == "lobby";

    /// <exception cref="ArgumentException">The number of matches or the range of ports is wrong.</exception>
    public static BrokerOptions Parse(LaunchOptions launchOptions)
    {
        BrokerOptions defaults = new();
        BrokerOptions options = new(
            launchOptions.FirstNumber("-brokerPort", 1) ?? defaults.Port,
            launchOptions.FirstNumber("-workerGameBasePort", 1) ?? defaults.GameBasePort,
            launchOptions.FirstNumber("-workerDiscoveryBasePort", 1) ?? defaults.DiscoveryBasePort,
            launchOptions.FirstNumber("-maxWorkers", 1) ?? defaults.MaximumWorkers,
            launchOptions.FirstNumber("-workerIdleSeconds", 1) ?? defaults.IdleSeconds,
            launchOptions.Number("-matchesPerWorker", defaults.MatchesPerWorker, 1, WorkerOptions.MostMatches));
        var highestBase = LaunchOptions.HighestPort - options.MaximumWorkers + 1;
        return options.Port <= LaunchOptions.HighestPort && options.GameBasePort <= highestBase && options.DiscoveryBasePort <= highestBase
            ? options
            : throw new ArgumentException("Broker and worker port ranges must fit UDP/TCP ports.");
    }
}
