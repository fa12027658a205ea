namespace Harness.Probes;

internal static class Samples
{
    /// <summary>Returns the value that this share of all samples doesn't exceed, so .5 gives the median. Sorts the samples.</summary>
    public static double At(this List<double> samples, double share)
    {
        samples.Sort();
        return samples[(int)((samples.Count - 1) * share)];
    }
}
