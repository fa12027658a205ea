namespace Harness.Replay;

/// <summary>One command as its file says it.</summary>
public sealed record ReplayCommand
{
    /// <summary>What to do.</summary>
    public string Op { get; init; } = "";

    /// <summary>With whom: an object's path, a scene's or a key's name.</summary>
    public string Target { get; init; } = "";

    public string? Text { get; init; }

    /// <summary>A point as shares of the screen from its lower left, and where a drag ends.</summary>
    public float X { get; init; }

    public float Y { get; init; }

    public float EndX { get; init; }

    public float EndY { get; init; }

    public float Seconds { get; init; }

    public float Value { get; init; }

    public int Width { get; init; }

    public int Height { get; init; }
}
