namespace Harness.Capture;

/// <summary>All that was filmed in a run; strips.json holds it in this order.</summary>
public sealed class StripIndex
{
    public List<StripBurst> Bursts { get; } = [];
}
