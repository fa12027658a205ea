using Application.Commands;

namespace Application.Accounts;

public sealed record DeleteAccountCommand : GameCommand;

internal sealed class DeleteAccountHandler(IAccountDeletionSessionPort accounts) : IAsyncCommandHandler<DeleteAccountCommand>
{
    private readonly IAccountDeletionSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        DeleteAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.DeleteAccountAsync(cancellationToken);
}
