using System.Net;
using Domain.Match.Session;

namespace Application.Match.Worker;

/// <summary>Starts processes and checks ports on the broker's machine.</summary>
public interface IWorkerProcesses
{
    /// <summary>Starts a worker as a process of its own.</summary>
    IWorkerProcess Start(WorkerOptions worker);

    /// <summary>Whether both ports are unused.</summary>
    bool AreFree(int gamePort, int discoveryPort);
}

public interface IWorkerProcess : IDisposable
{
    bool HasExited { get; }

    /// <summary>Ends the process and waits for its end, but not for ever.</summary>
    void Terminate();
}

/// <summary>
/// Keeps worker processes running for players. Starts one when a player opens a challenge and no worker is free, takes over those that
/// an earlier broker left, and removes those that have ended or no longer answer.
/// </summary>
public sealed class PvPBrokerCoordinator(BrokerOptions options, IWorkerProcesses workerProcesses) : IDisposable
{
    private static readonly TimeSpan
        PollInterval = TimeSpan.FromSeconds(.5), SweepInterval = TimeSpan.FromSeconds(10), BetweenStarts = TimeSpan.FromSeconds(2),
        LongestStart = TimeSpan.FromSeconds(30), LongestSilence = TimeSpan.FromSeconds(15);

    private readonly PvPBrokerPool pool = new(
        options.GameBasePort, options.DiscoveryBasePort, options.MaximumWorkers, BetweenStarts, LongestStart, LongestSilence);
    private readonly Dictionary<int, IWorkerProcess> processes = [];
    private readonly SortedDictionary<(int Port, int Slot), (WorkerAnswer Answer, DateTimeOffset HeardAt)> answers = [];
    private DateTimeOffset nextPoll, nextSweep;
    private DateTimeOffset? startsAllowedAt;

    /// <summary>Looks after the workers. Returns the ports on this machine to be asked; their answers go to <see cref="Observe"/>.</summary>
    public IReadOnlyList<int> Update(DateTimeOffset now)
    {
        if (now < nextPoll) return [];
        nextPoll = now + PollInterval;
        RemoveGoneWorkers(now);
        var known = pool.Read().Select(static worker => worker.DiscoveryPort);
        if (now < nextSweep) return [.. known];
        nextSweep = now + SweepInterval;
        // Workers that an earlier broker left get time to answer before their ports are given to new ones.
        startsAllowedAt ??= now + PollInterval;
        return [.. known, .. pool.ReadUntrackedDiscoveryPorts()];
    }

    /// <summary>Called when a player wants to open a challenge.</summary>
    public void RequestWorker(DateTimeOffset now)
    {
        if (startsAllowedAt is not { } allowed || now < allowed) return;
        var free = pool.ReadUntrackedDiscoveryPorts().Select(port => port - options.DiscoveryBasePort)
            .Where(slot => workerProcesses.AreFree(options.GameBasePort + slot, options.DiscoveryBasePort + slot)).Take(1).ToArray();
        if (free is not [var index]) return;
        var started = pool.RequestAt(PvPBrokerProbeIntent.HostChallenge, now, $"{Guid.NewGuid():N}", index);
        if (!started.ShouldSpawn) return;
        var worker = started.Worker;
        try
        {
            processes[index] = workerProcesses.Start(new(
                worker.GamePort, worker.DiscoveryPort, options.MatchesPerWorker, TimeSpan.FromSeconds(options.IdleSeconds), worker.Generation));
        }
        catch
        {
            pool.AbortReservation(index, worker.Generation);
            throw;
        }
    }

    /// <summary>
    /// Takes in a worker's answer about one of its matches. Only answers of workers on this machine, from their own ports, are
    /// accepted.
    /// </summary>
    public bool Observe(WorkerAnswer answer, IPEndPoint source, DateTimeOffset now)
    {
        var isOurs = IPAddress.IsLoopback(source.Address) && source.Port == answer.DiscoveryPort
            && answer.Slots <= WorkerOptions.MostMatches && answer.Slot >= 0 && answer.Slot < answer.Slots;
        if (!isOurs || !pool.ObserveWorker(answer.DiscoveryPort, answer.Generation, answer.Process, now)) return false;
        answers[(answer.DiscoveryPort, answer.Slot)] = (answer, now);
        return true;
    }

    /// <summary>
    /// Returns the challenges that a player can join and the arenas in which he can open one. Each offer admits only him, so players
    /// who ask later see the match without one until its worker sends another.
    /// </summary>
    public IReadOnlyList<WorkerAnswer> TakeAnswers()
    {
        var open = pool.ReadAdvertisable().Select(static worker => worker.DiscoveryPort).ToHashSet();
        List<WorkerAnswer> taken = [];
        foreach (var (key, (answer, heardAt)) in answers.ToArray())
        {
            if (!open.Contains(key.Port) || answer.Match.State is not (MatchWorkerState.Idle or MatchWorkerState.OpenChallenge)) continue;
            taken.Add(answer);
            answers[key] = (answer with { Offer = null }, heardAt);
        }
        return taken;
    }

    /// <summary>Ends the workers that this broker started.</summary>
    public void Dispose()
    {
        foreach (var process in processes.Values)
        {
            using (process)
                if (!process.HasExited) process.Terminate();
        }
        processes.Clear();
    }

    private void RemoveGoneWorkers(DateTimeOffset now)
    {
        foreach (var (key, (_, heardAt)) in answers.ToArray())
            if (now - heardAt >= LongestSilence) answers.Remove(key);
        foreach (var worker in pool.BeginRelease(now, processes.Where(static entry => entry.Value.HasExited).Select(static entry => entry.Key)))
        {
            if (!IsGone(worker)) continue;
            if (processes.Remove(worker.Index, out var process)) process.Dispose();
            pool.CompleteRelease(worker.Index, worker.Generation);
            foreach (var key in answers.Keys.Where(key => key.Port == worker.DiscoveryPort).ToArray()) answers.Remove(key);
        }
    }

    /// <summary>
    /// Ends a worker that this broker started, and returns whether it has ended. A worker of another broker counts as ended once its
    /// ports are free.
    /// </summary>
    private bool IsGone(PvPBrokerWorkerSnapshot worker)
    {
        if (!processes.TryGetValue(worker.Index, out var process)) return workerProcesses.AreFree(worker.GamePort, worker.DiscoveryPort);
        if (!process.HasExited) process.Terminate();
        return process.HasExited;
    }
}
