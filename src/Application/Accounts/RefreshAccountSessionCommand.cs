using Application.Commands;

namespace Application.Accounts;

/// <summary>Renews the tokens of the present session.</summary>
public sealed record RefreshAccountSessionCommand : GameCommand;

internal sealed class RefreshAccountSessionHandler(IAccountSessionPort accounts)
    : IAsyncCommandHandler<RefreshAccountSessionCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        RefreshAccountSessionCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.RefreshAsync(cancellationToken);
}
