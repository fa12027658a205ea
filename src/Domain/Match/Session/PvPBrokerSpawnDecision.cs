namespace Domain.Match.Session;

/// <summary>Whether a worker process is to be started, and which.</summary>
public readonly record struct PvPBrokerSpawnDecision
{
    public PvPBrokerSpawnDecision(PvPBrokerWorkerSnapshot worker) => (ShouldSpawn, Worker) = (true, worker);

    public static PvPBrokerSpawnDecision None => default;

    public bool ShouldSpawn { get; }

    public PvPBrokerWorkerSnapshot Worker { get; }
}
