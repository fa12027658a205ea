using System.Numerics;

namespace Harness.Replay;

/// <summary>A rectangle of the interface by its middle and size, or a thing of the world by the point where it is seen.</summary>
public sealed record ReplayItem
{
    /// <summary>The object's path.</summary>
    public string Name { get; init; } = "";

    public string Text { get; init; } = "";

    public float X { get; init; }

    public float Y { get; init; }

    public float Width { get; init; }

    public float Height { get; init; }

    public float Health { get; init; }

    public int Level { get; init; }

    public int Archers { get; init; }

    public Vector3 Position { get; init; }

    /// <summary>For a button, whether it can be used; for a thing of the world, whether it lies before the camera.</summary>
    public bool Enabled { get; init; }
}
