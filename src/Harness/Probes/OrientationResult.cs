namespace Harness.Probes;

/// <summary>Whether the world always stood upright.</summary>
internal sealed record OrientationResult
{
    public string GraphicsApi { get; set; } = "";

    /// <summary>Whether the first picture, to which the others are compared, shows white above red.</summary>
    public bool BaselineVisible { get; set; }

    public bool Passed { get; set; } = true;

    public List<Frame> Frames { get; init; } = [];

    /// <param name="ColorError">The largest difference from the first picture.</param>
    /// <param name="NativeInput">Whether one still points at the same place of the world.</param>
    public sealed record Frame(float Scale, float Crop, float ColorError, bool Upright, bool NativeInput);
}
