namespace Harness.Replay;

/// <summary>A command, as its file has it.</summary>
public sealed record ReplayCommand
{
    /// <summary>Name of the operation, such as "click".</summary>
    public string Op { get; init; } = "";

    /// <summary>What the operation is about: the path of an object, the name of a scene, or keys to hold.</summary>
    public string Target { get; init; } = "";

    public string? Text { get; init; }

    /// <summary>A point as shares of the screen, from its lower left. <see cref="EndX"/> and <see cref="EndY"/> say where a drag ends.</summary>
    public float X { get; init; }

    public float Y { get; init; }

    public float EndX { get; init; }

    public float EndY { get; init; }

    public float Seconds { get; init; }

    public float Value { get; init; }

    public int Width { get; init; }

    public int Height { get; init; }
}
