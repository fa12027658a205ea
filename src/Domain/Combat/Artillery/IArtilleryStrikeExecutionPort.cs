namespace Domain.Combat.Artillery;

/// <summary>Carries barrages out in the scene.</summary>
public interface IArtilleryStrikeExecutionPort
{
    void Execute(ArtilleryStrikeRequest request);
}
