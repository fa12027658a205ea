namespace Domain.Forces;

/// <summary>
/// Continues a value beyond the last written wave, in equal steps. The first step raises it by the same factor as the written waves
/// did.
/// </summary>
public static class RelativeWaveGrowth
{
    /// <param name="extraSegments">
    /// How far beyond the last written wave the value is wanted: 1 for as many waves as lie between the first and the last written one.
    /// </param>
    public static float Extrapolate(float first, float final, float extraSegments)
    {
        var step = Math.Max(0, (double)final - first);
        if (first > 0) step = step * final / first;
        return (float)Math.Min(float.MaxValue, final + step * Math.Max(0, extraSegments));
    }
}
