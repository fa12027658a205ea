namespace Harness.Capture;

/// <summary>The film of one action of one actor.</summary>
public sealed class StripBurst
{
    public string Actor { get; init; } = "";

    public string Action { get; init; } = "";

    /// <summary>Pictures for each second of game time.</summary>
    public float Fps { get; init; }

    public List<StripFrame> Frames { get; } = [];
}
