namespace Harness.Match;

/// <summary>Finds out how far a match has come. Camps count their waves separately, and the furthest one decides.</summary>
public static class HarnessWaveProgressPolicy
{
    public static int Maximum(IReadOnlyList<int> currentWaves)
    {
        ArgumentNullException.ThrowIfNull(currentWaves);
        return currentWaves.Append(0).Max();
    }
}
