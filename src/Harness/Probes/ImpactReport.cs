namespace Harness.Probes;

/// <summary>What the frames were like in which shells struck.</summary>
internal sealed record ImpactReport
{
    public string Mode { get; set; } = "";

    public string Gpu { get; set; } = "";

    /// <summary>All that was counted, each with its unit.</summary>
    public List<string> Available { get; init; } = [];

    public List<Moment> Frames { get; init; } = [];

    public List<Impact> Impacts { get; init; } = [];

    /// <param name="Frame">The frame that had just ended.</param>
    public sealed record Moment(int Frame, double Time, float Milliseconds, List<Counter> Counters);

    public sealed record Counter(string Name, long Value);

    /// <param name="Projectors">Marks on the ground.</param>
    /// <param name="Particles">Clouds and clods.</param>
    public sealed record Impact(int Frame, double Time, string Effect, int Projectors, int Lights, int Particles);
}
