using System.Numerics;

namespace Harness.Replay;

/// <summary>A part of the interface with its middle and size, or an object of the world with its point on the screen.</summary>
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

    /// <summary>Whether a button can be used, or whether an object lies in front of the camera.</summary>
    public bool Enabled { get; init; }
}
