namespace Content.Armies.Films;

/// <summary>How a body grows for a moment and goes back to its own size.</summary>
public struct Pulse
{
    private float growth, half, passed;

    /// <summary>How many times as large as usual.</summary>
    public readonly float Size => passed < 2 * half ? 1 + growth * (1 - MathF.Abs(passed / half - 1)) : 1;

    /// <summary>One that comes during another goes on from the size that it finds.</summary>
    /// <param name="times">The largest size.</param>
    public void Begin(float times, float seconds)
    {
        var grown = Size - 1;
        (growth, half) = (times - 1, seconds / 2);
        passed = half * Math.Clamp(grown / growth, 0, 1);
    }

    public void Advance(float seconds) => passed += seconds;
}
