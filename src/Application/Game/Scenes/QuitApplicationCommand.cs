using Application.Commands;

namespace Application.Game.Scenes;

public sealed record QuitApplicationCommand : GameCommand;

internal sealed class QuitApplicationHandler(IApplicationLifetimePort application) : ICommandHandler<QuitApplicationCommand>
{
    private readonly IApplicationLifetimePort application = Arguments.Required(application);

    public CommandResult Handle(QuitApplicationCommand command, CommandContext context) => application.Quit();
}
