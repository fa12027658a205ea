using System.Numerics;

namespace Harness.Replay;

/// <summary>Place and size of a text.</summary>
public sealed record ReplayTextMetric
{
    public string Name { get; init; } = "";

    public string Text { get; init; } = "";

    public string Font { get; init; } = "";

    /// <summary>Height of the letters in units of their page. <see cref="Pixels"/> has it in pixels.</summary>
    public float Size { get; init; }

    public float Pixels { get; init; }

    public bool Overflow { get; init; }

    /// <summary>Pixels of room that the text has, and pixels that it would take on lines as long as it likes.</summary>
    public Vector2 Area { get; init; }

    public Vector2 Preferred { get; init; }

    public ReplayItem Bounds { get; init; } = new();

    /// <summary>What the letters themselves cover.</summary>
    public ReplayItem Ink { get; init; } = new();

    public bool Visible { get; init; }
}
