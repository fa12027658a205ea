namespace Harness.Replay;

/// <summary>Place and size of a text.</summary>
public sealed record ReplayTextMetric
{
    public string Name { get; init; } = "";

    public string Text { get; init; } = "";

    /// <summary>Height of the letters in units of their page. <see cref="Pixels"/> has it in pixels.</summary>
    public float Size { get; init; }

    public float Pixels { get; init; }

    public bool Overflow { get; init; }

    public ReplayItem Bounds { get; init; } = new();

    public bool Visible { get; init; }
}
