using Application.Commands;

namespace Application.Accounts;

public sealed record SignInAccountCommand(string Email, string Password) : AccountCredentialsCommand(Email, Password);

internal sealed class SignInAccountHandler(IAccountSessionPort accounts) : IAsyncCommandHandler<SignInAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        SignInAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.SignInAsync(command.Email, command.Password, cancellationToken);
}
