namespace Harness.Match;

/// <summary>Place and time of an event, and how many of its kind there have been with it.</summary>
public sealed record HarnessSpatialEventRecord(
    string Kind, double X, double Y, double Z, int Occurrence, double SimulationSeconds);
