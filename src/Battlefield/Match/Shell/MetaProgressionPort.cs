using Application.Commands;
using Application.Game.Progression;
using Battlefield.Economy;
using Domain.Economy.Upgrades;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>Gives access to the points and upgrades that the player keeps between battles.</summary>
public sealed class MetaProgressionPort(Func<PlayerRecord?> resolve) : IProgressionPort
{
    private readonly Func<PlayerRecord?> resolve = resolve ?? throw new ArgumentNullException(nameof(resolve));

    public CommandResult Purchase(CatalogId upgradeId) =>
        resolve().OrNull() is { } progress
        && MetaUpgradeTree.Find(upgradeId.Value) is { } upgrade && progress.UpgradeStat(upgrade.Strength)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Conflict, "");

    public ProgressionReadModel Read()
    {
        if (resolve().OrNull() is not { } progress) return new(0, []);
        return new(
            (int)MathF.Floor(progress.MetaPoints),
            MetaUpgradeTree.Nodes.OrderBy(static node => node.Key, StringComparer.Ordinal)
                .Select(node => (node.Key, Upgrade: progress.StatUpgrades[node.Strength]))
                .Select(static row => new ProgressionUpgradeReadModel(
                    CatalogId.Parse(row.Key), row.Upgrade.Level, row.Upgrade.GetUpgradeCost())));
    }
}
