namespace Domain.Match.Session;

/// <summary>Removes workers, which frees their slots.</summary>
public sealed partial class PvPBrokerPool
{
    /// <summary>Frees the slot of a worker that could not be started.</summary>
    public bool AbortReservation(int index, string generation) =>
        Remove(index, generation, worker => !worker.HasResponded);

    /// <summary>
    /// Marks the workers that have ended or been silent for too long. Returns all marked workers, including those of earlier calls.
    /// </summary>
    public IReadOnlyList<PvPBrokerWorkerSnapshot> BeginRelease(DateTimeOffset now, IEnumerable<int>? exitedWorkerIndices)
    {
        HashSet<int> exited = [.. exitedWorkerIndices ?? []];
        lock (gate)
        {
            int[] leaving = [.. workers.Keys.Where(index => exited.Contains(index) || IsLeaving(workers[index]))];
            foreach (var index in leaving) workers[index] = workers[index] with { ReleasePending = true };
            return [.. leaving.Select(Snapshot)];
        }

        bool IsLeaving(Worker worker) =>
            worker.ReleasePending || now - worker.LastSeenAt >= (worker.HasResponded ? responseDeadTimeout : bootTimeout);
    }

    /// <summary>Frees the slot of a marked worker that has ended.</summary>
    public bool CompleteRelease(int index, string generation) =>
        Remove(index, generation, worker => worker.ReleasePending);

    private bool Remove(int index, string generation, Func<Worker, bool> canRemove)
    {
        lock (gate)
            return workers.TryGetValue(index, out var worker) && worker.Generation == generation && canRemove(worker)
                && workers.Remove(index);
    }
}
