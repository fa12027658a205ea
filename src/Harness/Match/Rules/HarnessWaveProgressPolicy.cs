namespace Harness.Match;

/// <summary>Camps count their waves apart: a match stands where the furthest of them does.</summary>
public static class HarnessWaveProgressPolicy
{
    public static int Maximum(IReadOnlyList<int> currentWaves)
    {
        ArgumentNullException.ThrowIfNull(currentWaves);
        return currentWaves.Append(0).Max();
    }
}
