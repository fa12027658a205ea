namespace Harness.Match.Proofs;

/// <summary>Measures what a loaded server spends its frames on. Timing this many parts takes some time itself.</summary>
internal sealed class WorkerProfile : IDisposable
{
    /// <summary>Names of the parts in the report, and in the engine's profiler; null for a part that this game doesn't have.</summary>
    private static readonly (string Name, string? Source)[] Markers =
    [
        ("PlayerLoop", Frame), ("BehaviourUpdate", "update"), ("PreUpdate.AIUpdate", "Crowd.OnUpdate()"), ("Physics.Simulate", "physics"),
        ("Physics2D.Simulate", null), ("Army.Crowd.Separation", "crowd neighbours"), ("Army.Crowd.Solve", "crowd steering"),
        ("Army.Crowd.Move", "crowd movement"), ("Army.Warrior.Update", "Fighter.OnUpdate()"), ("Army.WarriorAI.Update", "WarriorAI.OnUpdate()"),
        ("Army.NavigationContacts.Build", "crowd ways"), ("Army.Query2D", null), ("Army.Query3D", null), ("GC.Collect", Collecting),
    ];

    private const string Frame = "frame", Collecting = "collecting";

    private readonly Measurement[] measurements =
        [.. Markers.Select(static marker => new Measurement { Name = marker.Name, Valid = marker.Source is not null })];
    private TimeSpan pausesBefore = GC.GetTotalPauseDuration();

    public WorkerProfile()
    {
        (Profiler.TimesStages, Profiler.TimesSections, Profiler.TimesComponents) = (true, true, true);
        _ = Profiler.Take();
    }

    /// <summary>Adds the times of the last frame.</summary>
    public void Sample()
    {
        var milliseconds = Profiler.Take().ToLookup(static part => part.Name, static part => part.Milliseconds);
        var pauses = GC.GetTotalPauseDuration();
        for (var i = 0; i < Markers.Length; i++)
        {
            if (Markers[i].Source is not { } source) continue;
            var duration = source switch
            {
                Frame => Clock.FrameMilliseconds,
                Collecting => (pauses - pausesBefore).TotalMilliseconds,
                _ => milliseconds[source].Sum(),
            };
            var part = measurements[i];
            (part.Samples, part.MeanMs, part.MaxMs) = (part.Samples + 1, part.MeanMs + duration, Math.Max(part.MaxMs, duration));
        }
        pausesBefore = pauses;
    }

    public Measurement[] Finish()
    {
        foreach (var part in measurements) part.MeanMs /= Math.Max(part.Samples, 1);
        return measurements;
    }

    public void Dispose() => (Profiler.TimesStages, Profiler.TimesSections, Profiler.TimesComponents) = (false, false, false);

    internal sealed record Measurement
    {
        public string Name { get; set; } = "";

        /// <summary>Whether this game has such a part.</summary>
        public bool Valid { get; set; }

        public int Samples { get; set; }

        public double MeanMs { get; set; }

        public double MaxMs { get; set; }
    }
}
