using Application.Commands;

namespace Application.Accounts;

public sealed record SignUpAccountCommand(string Email, string Password) : AccountCredentialsCommand(Email, Password);

internal sealed class SignUpAccountHandler(IAccountSessionPort accounts) : IAsyncCommandHandler<SignUpAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        SignUpAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.SignUpAsync(command.Email, command.Password, cancellationToken);
}
