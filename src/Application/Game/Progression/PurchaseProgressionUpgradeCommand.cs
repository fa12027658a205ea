using Application.Commands;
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
