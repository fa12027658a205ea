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

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static WorkerOptions Parse(LaunchOptions launchOptions) => new(
        launchOptions.Port("-port", DefaultPorts.Game),
        launchOptions.Port("-discoveryPort", DefaultPorts.Discovery),
        launchOptions.Number("-matchesPerWorker", fallback: 2, least: 1, most: MostMatches),
        launchOptions.Number("-maxIdleSeconds", fallback: -1, least: 0, most: int.MaxValue) is >= 0 and var seconds
            ? TimeSpan.FromSeconds(seconds)
            : null,
        launchOptions.After("-brokerGeneration")?.Trim() ?? "");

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
    public static bool AreIn(LaunchOptions launchOptions) => launchOptions.After("-role") == "lobby";

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static BrokerOptions Parse(LaunchOptions launchOptions)
    {
        BrokerOptions defaults = new();
        var workers = launchOptions.Number("-maxWorkers", defaults.MaximumWorkers, 1, 1000);
        return new(
            launchOptions.Port("-brokerPort", defaults.Port),
            launchOptions.Port("-workerGameBasePort", defaults.GameBasePort, workers),
            launchOptions.Port("-workerDiscoveryBasePort", defaults.DiscoveryBasePort, workers),
            workers,
            launchOptions.Number("-workerIdleSeconds", defaults.IdleSeconds, 1, int.MaxValue),
            launchOptions.Number("-matchesPerWorker", defaults.MatchesPerWorker, 1, WorkerOptions.MostMatches));
    }
}
