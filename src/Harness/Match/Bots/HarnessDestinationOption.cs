using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>A place to which warriors can be sent.</summary>
/// <param name="DistanceSquared">Square of the metres from the own village.</param>
public sealed record HarnessDestinationOption(
    SceneEntityId DestinationId, double DistanceSquared, IReadOnlyList<HarnessUnitRequirement> Requirements)
{
    public int RemainingContributions { get; } = Requirements.Sum(static needed => needed.Remaining);
}
