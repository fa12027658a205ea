namespace Application.Match.Worker;

/// <summary>What a broker tells a worker process that it starts, and what anybody may tell one himself.</summary>
/// <param name="Matches">How many matches it hosts side by side.</param>
/// <param name="IdleLimit">How long it stays when nobody plays. One that no broker started stays for ever.</param>
/// <param name="Generation">Tells it from an earlier one at the same ports.</param>
public sealed record WorkerOptions(int GamePort, int DiscoveryPort, int Matches, TimeSpan? IdleLimit, string Generation)
{
    public const int MostMatches = 8;

    private static readonly string[] Known = ["-role", "-port", "-discoveryPort", "-matchesPerWorker", "-maxIdleSeconds", "-brokerGeneration"];

    /// <summary>Whether a program is to be a worker at all.</summary>
    public static bool AreIn(LaunchOptions told) => Known.Any(told.Has);

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static WorkerOptions Parse(LaunchOptions told) => new(
        told.Port("-port", UsualPorts.Game),
        told.Port("-discoveryPort", UsualPorts.Discovery),
        told.Number("-matchesPerWorker", 2, 1, MostMatches),
        told.Number("-maxIdleSeconds", -1, 0, int.MaxValue) is >= 0 and var seconds ? TimeSpan.FromSeconds(seconds) : null,
        told.After("-brokerGeneration")?.Trim() ?? "");

    /// <summary>The same as a program is told it.</summary>
    public IReadOnlyList<string> ToArguments() =>
    [
        "-batchmode", "-nographics", "-port", $"{GamePort}", "-discoveryPort", $"{DiscoveryPort}", "-matchesPerWorker", $"{Matches}",
        .. IdleLimit is { } limit ? ["-maxIdleSeconds", $"{(int)limit.TotalSeconds}"] : Array.Empty<string>(),
        .. Generation.Length > 0 ? ["-brokerGeneration", Generation] : Array.Empty<string>(),
    ];
}

/// <summary>How a broker runs the workers of its machine. Each has a place of its own, with a port for players and one for questions.</summary>
public sealed record BrokerOptions(
    int Port = UsualPorts.Discovery, int GameBasePort = 7800, int DiscoveryBasePort = 47800, int MaximumWorkers = 8, int IdleSeconds = 600,
    int MatchesPerWorker = 2)
{
    /// <summary>Whether a program is to be a broker at all. In any other role it is a worker.</summary>
    public static bool AreIn(LaunchOptions told) => told.After("-role") == "lobby";

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static BrokerOptions Parse(LaunchOptions told)
    {
        BrokerOptions usual = new();
        var workers = told.Number("-maxWorkers", usual.MaximumWorkers, 1, 1000);
        return new(
            told.Port("-brokerPort", usual.Port),
            told.Port("-workerGameBasePort", usual.GameBasePort, workers),
            told.Port("-workerDiscoveryBasePort", usual.DiscoveryBasePort, workers),
            workers,
            told.Number("-workerIdleSeconds", usual.IdleSeconds, 1, int.MaxValue),
            told.Number("-matchesPerWorker", usual.MatchesPerWorker, 1, WorkerOptions.MostMatches));
    }
}
