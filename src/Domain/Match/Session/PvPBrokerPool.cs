using System.Globalization;

namespace Domain.Match.Session;

/// <summary>
/// Keeps a record of a broker's worker processes, each in a slot with its own ports. It decides which to start and which to end, but
/// does neither itself. Any thread may call it.
/// </summary>
public sealed partial class PvPBrokerPool
{
    private const int HighestPort = 65535;

    private readonly Lock gate = new();
    private readonly SortedDictionary<int, Worker> workers = [];
    private readonly int gameBasePort;
    private readonly int discoveryBasePort;
    private readonly int maximumWorkers;
    private readonly TimeSpan spawnThrottle;
    private readonly TimeSpan bootTimeout;
    private readonly TimeSpan responseDeadTimeout;
    private DateTimeOffset? lastSpawnAt;
    private long fallbackGeneration;

    public PvPBrokerPool(
        int gameBasePort,
        int discoveryBasePort,
        int maximumWorkers,
        TimeSpan spawnThrottle,
        TimeSpan bootTimeout,
        TimeSpan responseDeadTimeout)
    {
        if (gameBasePort < 1 || discoveryBasePort < 1)
            throw new ArgumentOutOfRangeException(nameof(gameBasePort), "Broker ports must be positive.");
        if (maximumWorkers < 1 || Math.Max(gameBasePort, discoveryBasePort) + (maximumWorkers - 1L) > HighestPort)
            throw new ArgumentOutOfRangeException(nameof(maximumWorkers), "Every worker needs ports of its own.");
        if (spawnThrottle < TimeSpan.Zero || bootTimeout <= TimeSpan.Zero || responseDeadTimeout <= TimeSpan.Zero)
            throw new ArgumentOutOfRangeException(
                nameof(spawnThrottle), "Broker lifecycle delays must be non-negative and timeouts positive.");
        (this.gameBasePort, this.discoveryBasePort, this.maximumWorkers) = (gameBasePort, discoveryBasePort, maximumWorkers);
        (this.spawnThrottle, this.bootTimeout, this.responseDeadTimeout) = (spawnThrottle, bootTimeout, responseDeadTimeout);
    }

    public int Count
    {
        get
        {
            lock (gate) return workers.Count;
        }
    }

    public PvPBrokerSpawnDecision Request(PvPBrokerProbeIntent intent, DateTimeOffset now)
    {
        lock (gate) return Spawn(intent, now, string.Create(CultureInfo.InvariantCulture, $"pool-{++fallbackGeneration}"), null);
    }

    /// <summary>Asks for a worker in the first free slot. None is started while another one is free or starting.</summary>
    public PvPBrokerSpawnDecision Request(PvPBrokerProbeIntent intent, DateTimeOffset now, string generation)
    {
        RequireGeneration(generation);
        lock (gate) return Spawn(intent, now, generation, null);
    }

    /// <summary>Asks for a worker in this slot and no other.</summary>
    public PvPBrokerSpawnDecision RequestAt(PvPBrokerProbeIntent intent, DateTimeOffset now, string generation, int index)
    {
        RequireGeneration(generation);
        if (!IsSlot(index)) throw new ArgumentOutOfRangeException(nameof(index));
        lock (gate) return Spawn(intent, now, generation, index);
    }

    /// <summary>Takes in a worker's answer about its state. A worker that the broker didn't know of is added.</summary>
    public bool ObserveWorker(int discoveryPort, string? generation, MatchWorkerState state, DateTimeOffset now)
    {
        var index = (long)discoveryPort - discoveryBasePort;
        if (!IsSlot(index) || string.IsNullOrWhiteSpace(generation)) return false;
        lock (gate)
        {
            if (!workers.TryGetValue((int)index, out var worker)) worker = new(generation, now);
            if (worker.ReleasePending || worker.Generation != generation) return false;
            workers[(int)index] = worker with { State = state, HasResponded = true, LastSeenAt = now };
            return true;
        }
    }

    public IReadOnlyList<PvPBrokerWorkerSnapshot> Read() => Read(_ => true);

    /// <summary>Returns the workers that players may be sent to.</summary>
    public IReadOnlyList<PvPBrokerWorkerSnapshot> ReadAdvertisable() => Read(worker => worker.IsAdvertisable);

    /// <summary>Returns the ports at which workers might answer that the broker doesn't know of.</summary>
    public IReadOnlyList<int> ReadUntrackedDiscoveryPorts()
    {
        lock (gate)
            return [.. Enumerable.Range(0, maximumWorkers).Where(IsFree).Select(index => discoveryBasePort + index)];
    }

    private static void RequireGeneration(string? generation)
    {
        if (string.IsNullOrWhiteSpace(generation))
            throw new ArgumentException("A worker generation is required.", nameof(generation));
    }

    private PvPBrokerSpawnDecision Spawn(PvPBrokerProbeIntent intent, DateTimeOffset now, string generation, int? requested)
    {
        if (intent != PvPBrokerProbeIntent.HostChallenge
            || workers.Values.Any(worker => worker.IsAvailable)
            || workers.Count >= maximumWorkers
            || now - lastSpawnAt < spawnThrottle)
            return PvPBrokerSpawnDecision.None;

        var index = requested ?? Enumerable.Range(0, maximumWorkers).First(IsFree);
        if (!IsFree(index)) return PvPBrokerSpawnDecision.None;
        workers[index] = new(generation, now);
        lastSpawnAt = now;
        return new(Snapshot(index));
    }

    private bool IsSlot(long index) => index >= 0 && index < maximumWorkers;

    private bool IsFree(int index) => !workers.ContainsKey(index);

    private PvPBrokerWorkerSnapshot[] Read(Func<PvPBrokerWorkerSnapshot, bool> wanted)
    {
        lock (gate) return [.. workers.Keys.Select(Snapshot).Where(wanted)];
    }

    private PvPBrokerWorkerSnapshot Snapshot(int index)
    {
        var worker = workers[index];
        return new(
            index, gameBasePort + index, discoveryBasePort + index, worker.Generation, worker.HasResponded,
            worker.ReleasePending, worker.State, worker.StartedAt, worker.LastSeenAt);
    }

    private sealed record Worker(string Generation, DateTimeOffset StartedAt)
    {
        public bool HasResponded { get; init; }

        public bool ReleasePending { get; init; }

        public MatchWorkerState State { get; init; }

        public DateTimeOffset LastSeenAt { get; init; } = StartedAt;

        /// <summary>Whether the worker is free for a challenge, or about to be.</summary>
        public bool IsAvailable => !ReleasePending && (!HasResponded || State == MatchWorkerState.Idle);
    }
}

/// <summary>The broker's record of one worker process.</summary>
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

    /// <summary>Whether players may be sent to this worker.</summary>
    public bool IsAdvertisable =>
        HasResponded && !ReleasePending && State is MatchWorkerState.Idle or MatchWorkerState.OpenChallenge;
}

/// <summary>The reason for a player's question to the broker.</summary>
public enum PvPBrokerProbeIntent
{
    Refresh = 0,
    HostChallenge = 1,
}

/// <summary>Whether to start a worker process, and which one.</summary>
public readonly record struct PvPBrokerSpawnDecision
{
    public PvPBrokerSpawnDecision(PvPBrokerWorkerSnapshot worker) => (ShouldSpawn, Worker) = (true, worker);

    public static PvPBrokerSpawnDecision None => default;

    public bool ShouldSpawn { get; }

    public PvPBrokerWorkerSnapshot Worker { get; }
}
