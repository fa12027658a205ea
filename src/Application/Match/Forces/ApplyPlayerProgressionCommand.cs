using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Applies the upgrades that the player has bought between matches to his village.</summary>
public sealed record ApplyPlayerProgressionCommand : MatchCommand, IRemotelyRoutableCommand;

internal sealed class ApplyPlayerProgressionHandler(IPlayerProgressionPort progression)
    : ICommandHandler<ApplyPlayerProgressionCommand>
{
    private readonly IPlayerProgressionPort progression = Arguments.Required(progression);

    public CommandResult Handle(ApplyPlayerProgressionCommand command, CommandContext context) =>
        progression.Apply(context.ActorId!.Value);
}

/// <summary>Applies the upgrades that a player has bought between matches to his village.</summary>
public interface IPlayerProgressionPort
{
    CommandResult Apply(PlayerId actor);
}
