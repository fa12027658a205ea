using Application.Commands;

namespace Application.Accounts;

public sealed record SignOutAccountCommand : GameCommand;

internal sealed class SignOutAccountHandler(IAccountSessionPort accounts) : ICommandHandler<SignOutAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public CommandResult Handle(SignOutAccountCommand command, CommandContext context) => accounts.SignOut();
}
