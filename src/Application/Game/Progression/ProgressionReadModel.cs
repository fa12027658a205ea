namespace Application.Game.Progression;

public sealed class ProgressionReadModel(int resources, IEnumerable<ProgressionUpgradeReadModel>? upgrades)
{
    public int Resources { get; } = resources;

    public IReadOnlyList<ProgressionUpgradeReadModel> Upgrades { get; } = Arguments.Copy(upgrades);
}
