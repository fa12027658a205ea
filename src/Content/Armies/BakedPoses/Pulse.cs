namespace Content.Armies.BakedPoses;

/// <summary>Enlarges a body for a moment and shrinks it back to its own size.</summary>
public struct Pulse
{
    /// <summary>Share of its own size by which the body is larger at the peak.</summary>
    private float growth;

    /// <summary>Seconds until the peak, and since the pulse began.</summary>
    private float halfSeconds, passedSeconds;

    /// <summary>Factor by which the body is larger than usual.</summary>
    public readonly float Size => passedSeconds < 2 * halfSeconds ? 1 + growth * (1 - MathF.Abs(passedSeconds / halfSeconds - 1)) : 1;

    /// <summary>Starts to grow. If the body is already larger, it goes on from there.</summary>
    /// <param name="times">The factor at its largest.</param>
    public void Begin(float times, float seconds)
    {
        var grown = Size - 1;
        growth = times - 1;
        halfSeconds = seconds / 2;
        passedSeconds = halfSeconds * Math.Clamp(grown / growth, 0, 1);
    }

    public void Advance(float seconds) => passedSeconds += seconds;
}
