namespace Harness.Match;

/// <summary>Where and when something happened for the how manieth time.</summary>
public sealed record HarnessSpatialEventRecord(
    string Kind, double X, double Y, double Z, int Occurrence, double SimulationSeconds);
