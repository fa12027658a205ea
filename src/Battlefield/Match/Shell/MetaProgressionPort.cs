using Application.Commands;
using Application.Game.Progression;
using Battlefield.Economy;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>What the player keeps between battles, and what he buys of it.</summary>
public sealed class MetaProgressionPort(Func<PlayerRecord?> resolve) : IProgressionPort
{
    private readonly Func<PlayerRecord?> resolve = resolve ?? throw new ArgumentNullException(nameof(resolve));

    public CommandResult Purchase(CatalogId upgradeId) =>
        resolve().OrNull() is { } progress && progress.UpgradeStat(upgradeId.Value)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Conflict, "");

    public ProgressionReadModel Read()
    {
        if (resolve().OrNull() is not { } progress) return new(0, []);
        return new(
            (int)MathF.Floor(progress.MetaPoints),
            progress.StatUpgrades.OrderBy(static upgrade => upgrade.Key, StringComparer.Ordinal)
                .Select(static upgrade => new ProgressionUpgradeReadModel(
                    CatalogId.Parse(upgrade.Key), upgrade.Value.Level, upgrade.Value.GetUpgradeCost())));
    }
}
