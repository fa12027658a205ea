using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Game.Villages;

public sealed record EnterVillageCommand(CatalogId VillageId) : GameCommand;

internal sealed class EnterVillageHandler(IMapAccessPort map) : ICommandHandler<EnterVillageCommand>
{
    private readonly IMapAccessPort map = Arguments.Required(map);

    public CommandResult Handle(EnterVillageCommand command, CommandContext context) => map.Enter(command.VillageId);
}
