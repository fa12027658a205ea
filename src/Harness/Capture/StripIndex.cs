namespace Harness.Capture;

/// <summary>All films of a run, in the order in which strips.json lists them.</summary>
public sealed class StripIndex
{
    public List<StripBurst> Bursts { get; } = [];
}
