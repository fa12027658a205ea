namespace Harness.Replay;

/// <summary>How a text is set.</summary>
public sealed record ReplayTextMetric
{
    public string Name { get; init; } = "";

    public string Text { get; init; } = "";

    /// <summary>The size of its letters in units of its page and in pixels.</summary>
    public float Size { get; init; }

    public float Pixels { get; init; }

    public bool Overflow { get; init; }

    public ReplayItem Bounds { get; init; } = new();

    public bool Visible { get; init; }
}
