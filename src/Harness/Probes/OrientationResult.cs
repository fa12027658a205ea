namespace Harness.Probes;

/// <summary>Whether the world was always drawn the right way up.</summary>
internal sealed record OrientationResult
{
    public string GraphicsApi { get; set; } = "OpenGL";

    /// <summary>Whether the first picture, to which the others are compared, shows white above red.</summary>
    public bool BaselineVisible { get; set; }

    public bool Passed { get; set; } = true;

    public List<Frame> Frames { get; init; } = [];

    /// <param name="ColorError">Largest difference from the colours of the first picture.</param>
    /// <param name="NativeInput">Whether a pointer still meets the same place of the world.</param>
    public sealed record Frame(float Scale, float Crop, float ColorError, bool Upright, bool NativeInput);
}
