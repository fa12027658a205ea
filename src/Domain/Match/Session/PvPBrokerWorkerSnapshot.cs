namespace Domain.Match.Session;

/// <summary>What the broker knows of one worker process.</summary>
public readonly record struct PvPBrokerWorkerSnapshot(
    int Index,
    int GamePort,
    int DiscoveryPort,
    string? Generation,
    bool HasResponded,
    bool ReleasePending,
    MatchWorkerState State,
    DateTimeOffset StartedAt,
    DateTimeOffset LastSeenAt)
{
    /// <summary>Tells a worker from an earlier one in the same slot.</summary>
    public string Generation { get => field ?? ""; } = Generation ?? "";

    /// <summary>Whether players may be sent there.</summary>
    public bool IsAdvertisable =>
        HasResponded && !ReleasePending && State is MatchWorkerState.Idle or MatchWorkerState.OpenChallenge;
}
