using System.Globalization;

namespace Application.Match.Worker;

/// <summary>What a broker tells a worker process that it starts, and what anybody may tell one himself.</summary>
/// <param name="Matches">How many matches it hosts side by side.</param>
/// <param name="IdleLimit">How long it stays when nobody plays. One that no broker started stays for ever.</param>
/// <param name="Generation">Tells it from an earlier one at the same ports.</param>
public sealed record WorkerOptions(int GamePort, int DiscoveryPort, int Matches, TimeSpan? IdleLimit, string Generation)
{
    public const int MostMatches = 8;

    private static readonly string[] Known = ["-port", "-discoveryPort", "-matchesPerWorker", "-maxIdleSeconds", "-brokerGeneration"];

    /// <summary>Whether a program is to be a worker at all.</summary>
    public static bool IsAskedFor(IReadOnlyList<string> arguments) => Known.Any(arguments.Contains);

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static WorkerOptions Parse(IReadOnlyList<string> arguments) => new(
        LaunchOptions.Port(arguments, "-port", 7777),
        LaunchOptions.Port(arguments, "-discoveryPort", BrokerOptions.UsualPort),
        LaunchOptions.Number(arguments, "-matchesPerWorker", 2, 1, MostMatches),
        LaunchOptions.Number(arguments, "-maxIdleSeconds", -1, 0, int.MaxValue) is >= 0 and var seconds ? TimeSpan.FromSeconds(seconds) : null,
        LaunchOptions.After(arguments, "-brokerGeneration")?.Trim() ?? "");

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
    int Port = BrokerOptions.UsualPort, int GameBasePort = 7800, int DiscoveryBasePort = 47800, int MaximumWorkers = 8, int IdleSeconds = 600,
    int MatchesPerWorker = 2)
{
    /// <summary>Where players look for matches.</summary>
    public const int UsualPort = 47777;

    /// <summary>Whether a program is to be a broker at all.</summary>
    public static bool IsAskedFor(IReadOnlyList<string> arguments) => LaunchOptions.After(arguments, "-role") == "lobby";

    /// <exception cref="ArgumentException">An option is wrong; the message says which.</exception>
    public static BrokerOptions Parse(IReadOnlyList<string> arguments)
    {
        BrokerOptions usual = new();
        var workers = LaunchOptions.Number(arguments, "-maxWorkers", usual.MaximumWorkers, 1, 1000);
        return new(
            LaunchOptions.Port(arguments, "-brokerPort", usual.Port),
            LaunchOptions.Port(arguments, "-workerGameBasePort", usual.GameBasePort, workers),
            LaunchOptions.Port(arguments, "-workerDiscoveryBasePort", usual.DiscoveryBasePort, workers),
            workers,
            LaunchOptions.Number(arguments, "-workerIdleSeconds", usual.IdleSeconds, 1, int.MaxValue),
            LaunchOptions.Number(arguments, "-matchesPerWorker", usual.MatchesPerWorker, 1, WorkerOptions.MostMatches));
    }
}

/// <summary>
/// Reads a program's options. A wrong one is never passed over: the process would run and serve nobody.
/// </summary>
internal static class LaunchOptions
{
    private const int HighestPort = 65535;

    /// <summary>What follows an option; null where it isn't given.</summary>
    public static string? After(IReadOnlyList<string> arguments, string option)
    {
        var at = arguments.ToList().IndexOf(option);
        return at < 0 ? null
            : at + 1 < arguments.Count ? arguments[at + 1]
            : throw new ArgumentException($"{option} needs a value.");
    }

    public static int Number(IReadOnlyList<string> arguments, string option, int usual, int least, int most)
    {
        if (After(arguments, option) is not { } given) return usual;
        return int.TryParse(given, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= least && number <= most
            ? number
            : throw new ArgumentException($"{option} must be between {least} and {most}, not \"{given}\".");
    }

    /// <param name="row">How many ports in a row begin there.</param>
    public static int Port(IReadOnlyList<string> arguments, string option, int usual, int row = 1) =>
        Number(arguments, option, usual, 1, HighestPort - row + 1);
}
