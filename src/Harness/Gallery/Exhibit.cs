using System.Numerics;

namespace Harness.Gallery;

/// <summary>Something of the game that can be looked at alone.</summary>
/// <param name="Build">Puts it into the scene, where it continues by itself.</param>
/// <param name="Look">Point on the ground at which the camera looks.</param>
/// <param name="Height">
/// Metres from the ground to the camera, or 0 for things of a run, which are shown on level ground by the hero's own camera.
/// </param>
internal sealed record Exhibit(string Name, Action<Meadow> Build, Vector2 Look, float Height)
{
    public bool UsesRoguelike => Height == 0;

    /// <summary>Whether it brings its own land and light.</summary>
    public bool IsComplete { get; init; }

    /// <summary>Whether the ground must be flat, as for shots across it.</summary>
    public bool IsLevel { get; init; }
}
