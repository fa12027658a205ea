using System.Numerics;

namespace Harness.Gallery;

/// <summary>Something that can be looked at alone.</summary>
/// <param name="Build">Puts it up; what happens there goes on by itself.</param>
/// <param name="Look">The place on the ground that the eye looks at.</param>
/// <param name="Height">How high the eye is above it; 0 for what belongs to a run, whose hero's eye it is on level ground.</param>
internal sealed record Exhibit(string Name, Action<Meadow> Build, Vector2 Look, float Height)
{
    public bool IsOfARun => Height == 0;

    /// <summary>Whether it brings land and light of its own.</summary>
    public bool IsComplete { get; init; }

    /// <summary>Whether the ground is flat, for those who shoot over it.</summary>
    public bool IsLevel { get; init; }
}
