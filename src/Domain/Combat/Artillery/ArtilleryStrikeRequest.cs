using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Domain.Combat.Artillery;

/// <summary>A player's barrage, ready to be carried out.</summary>
public sealed class ArtilleryStrikeRequest(
    PlayerId actor,
    CatalogId effectId,
    GroundTargetPoint center,
    double radius,
    IEnumerable<ArtilleryStrikeShotRequest>? shots,
    double cleanupAfterSeconds)
{
    public IReadOnlyList<ArtilleryStrikeShotRequest> Shots { get; } = [.. shots ?? []];

    public PlayerId Actor => actor;

    /// <summary>Effect of the ability that started the barrage.</summary>
    public CatalogId EffectId => effectId;

    public GroundTargetPoint Center => center;

    public double Radius => radius;

    public double CleanupAfterSeconds => cleanupAfterSeconds;
}

public readonly record struct ArtilleryStrikeShotRequest(
    int Index, double ExecuteAfterSeconds, GroundTargetPoint Target, GroundTargetPoint SpawnPoint, double Damage);

/// <summary>Carries out barrages in the scene.</summary>
public interface IArtilleryStrikeExecutionPort
{
    void Execute(ArtilleryStrikeRequest request);
}
