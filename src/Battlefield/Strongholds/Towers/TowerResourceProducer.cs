namespace Battlefield.Strongholds;

/// <summary>What a tower earns. It works as long as the tower stands.</summary>
[Requires(typeof(TowerLevelController))]
public sealed class TowerResourceProducer : ResourceProductionComponent
{
    private TowerLevelController Levels => Add<TowerLevelController>();

    public override int TowerLevel => Levels.CurrentLevel;

    public override bool IsOperational => !Levels.IsRuin;
}
