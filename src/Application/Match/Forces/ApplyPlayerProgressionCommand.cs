using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Brings what the player has bought between matches into his village.</summary>
public sealed record ApplyPlayerProgressionCommand : MatchCommand, IRemotelyRoutableCommand;

internal sealed class ApplyPlayerProgressionHandler(IPlayerProgressionPort progression)
    : ICommandHandler<ApplyPlayerProgressionCommand>
{
    private readonly IPlayerProgressionPort progression = Arguments.Required(progression);

    public CommandResult Handle(ApplyPlayerProgressionCommand command, CommandContext context) =>
        progression.Apply(context.ActorId!.Value);
}

/// <summary>Brings what a player has bought between matches into his village.</summary>
public interface IPlayerProgressionPort
{
    CommandResult Apply(PlayerId actor);
}
