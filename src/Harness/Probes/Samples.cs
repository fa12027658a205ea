namespace Harness.Probes;

internal static class Samples
{
    /// <summary>What so many of all samples keep to: .5 is the median. Sorts them.</summary>
    public static double At(this List<double> samples, double share)
    {
        samples.Sort();
        return samples[(int)((samples.Count - 1) * share)];
    }
}
