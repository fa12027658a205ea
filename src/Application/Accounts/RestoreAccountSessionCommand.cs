using Application.Commands;

namespace Application.Accounts;

/// <summary>Takes up the session that was stored when the program last ran.</summary>
public sealed record RestoreAccountSessionCommand : GameCommand;

internal sealed class RestoreAccountSessionHandler(IAccountSessionPort accounts)
    : IAsyncCommandHandler<RestoreAccountSessionCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        RestoreAccountSessionCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.RestoreAsync(cancellationToken);
}
