namespace Domain.Forces;

/// <summary>Carries a value on beyond the waves that were written, in steps that keep its rate of growth.</summary>
public static class RelativeWaveGrowth
{
    public static float Extrapolate(float first, float final, float extraSegments)
    {
        var step = Math.Max(0, (double)final - first);
        if (first > 0) step = step * final / first;
        return (float)Math.Min(float.MaxValue, final + step * Math.Max(0, extraSegments));
    }
}
