namespace Harness.Probes;

/// <summary>Measurements of the frames in which shells struck, and of those between.</summary>
internal sealed record ImpactReport
{
    public string Mode { get; set; } = "";

    public string Gpu { get; set; } = "";

    /// <summary>Names of all counters, with their units.</summary>
    public List<string> Available { get; init; } = [];

    public List<Moment> Frames { get; init; } = [];

    public List<Impact> Impacts { get; init; } = [];

    /// <param name="Frame">Number of the frame that had just ended.</param>
    public sealed record Moment(int Frame, double Time, float Milliseconds, List<Counter> Counters);

    public sealed record Counter(string Name, long Value);

    /// <param name="Projectors">Number of marks on the ground.</param>
    /// <param name="Particles">Number of clouds and clods.</param>
    public sealed record Impact(int Frame, double Time, string Effect, int Projectors, int Lights, int Particles);
}
