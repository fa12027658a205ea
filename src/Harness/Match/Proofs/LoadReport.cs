namespace Harness.Match.Proofs;

/// <summary>
/// Measurements of a server while all its matches were full. Times are real ones; a member that was never measured keeps its default.
/// </summary>
internal sealed record LoadReport
{
    public string Scope { get; set; } = "";

    public bool Passed { get; set; }

    public string Failure { get; set; } = "";

    public int Matches { get; set; }

    public int Players { get; set; }

    public int UnitsPerPlayer { get; set; }

    public int Frames { get; set; }

    public int UnitsAtStart { get; set; }

    public int UnitsAtEnd { get; set; }

    /// <summary>Number of answers to the players' orders. <see cref="FailedCommands"/> of them were refusals.</summary>
    public int Commands { get; set; }

    public int FailedCommands { get; set; }

    public double Seconds { get; set; }

    public double FrameMedianMs { get; set; }

    public double FrameP95Ms { get; set; }

    public double FrameMaxMs { get; set; }

    /// <summary>Milliseconds from an order to its answer, which one order in twenty exceeds.</summary>
    public double RecruitmentP95Ms { get; set; }

    /// <summary>Processor time in per cent, where 100 is one core that never rests.</summary>
    public double CpuCorePercent { get; set; }

    /// <summary>Game seconds that passed in the slowest match.</summary>
    public double MinimumSimulationSeconds { get; set; }

    public long ReceivedBytes { get; set; }

    public long ManagedBytesAtStart { get; set; }

    public long ManagedBytesAtEnd { get; set; }

    public long PrivateBytesAtEnd { get; set; } = -1;

    public int GcCollections { get; set; }

    public bool SustainedPopulation { get; set; }

    public bool DevelopmentBuild { get; set; }

    /// <summary>Number of strongholds that were kept from using up the warriors who reach them.</summary>
    public int SuppressedObjectiveReceivers { get; set; }

    public WorkerProfile.Measurement[] Profile { get; set; } = [];
}
