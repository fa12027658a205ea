using Application.Commands;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Game.Progression;

public sealed record PurchaseProgressionUpgradeCommand(CatalogId UpgradeId) : GameCommand, ITransactionalCommand;

internal sealed class PurchaseProgressionUpgradeHandler(IProgressionPort progression)
    : ICommandHandler<PurchaseProgressionUpgradeCommand>
{
    private readonly IProgressionPort progression = Arguments.Required(progression);

    public CommandResult Handle(PurchaseProgressionUpgradeCommand command, CommandContext context) =>
        progression.Purchase(command.UpgradeId);
}

public sealed record GetProgressionQuery : IQuery<ProgressionReadModel>;

internal sealed class GetProgressionHandler(IProgressionPort progression)
    : IQueryHandler<GetProgressionQuery, ProgressionReadModel>
{
    private readonly IProgressionPort progression = Arguments.Required(progression);

    public ProgressionReadModel Handle(GetProgressionQuery query) => progression.Read();
}

public sealed class ProgressionReadModel(int resources, IEnumerable<ProgressionUpgradeReadModel>? upgrades)
{
    public int Resources { get; } = resources;

    public IReadOnlyList<ProgressionUpgradeReadModel> Upgrades { get; } = Arguments.Copy(upgrades);
}

public sealed record ProgressionUpgradeReadModel(CatalogId Id, int Level, int NextCost);

/// <summary>The upgrades that a player keeps between matches, and the resources that buy more.</summary>
public interface IProgressionPort
{
    CommandResult Purchase(CatalogId upgradeId);

    ProgressionReadModel Read();
}
