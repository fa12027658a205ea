namespace Content.Shaping;

internal static class Spiral
{
    /// <summary>
    /// Radians from one thing to the next when many are spread around a middle. At this angle, the golden one, no two ever stand in the same
    /// direction.
    /// </summary>
    public const float Step = 2.4f;
}
