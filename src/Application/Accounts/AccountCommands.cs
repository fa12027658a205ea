using Application.Commands;
using Application.Policies;

namespace Application.Accounts;

/// <summary>Which account commands players may give, and with which values.</summary>
public static class AccountCommandPolicies
{
    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable("Email and password are required.", forbidden: "")
            .Player<SignUpAccountCommand>(AreComplete)
            .Player<SignInAccountCommand>(AreComplete)
            .Player<SignOutAccountCommand>()
            .Player<DeleteAccountCommand>()
            .Player<RestoreAccountSessionCommand>()
            .Player<RefreshAccountSessionCommand>()
            .Build();

    private static bool AreComplete(AccountCredentialsCommand credentials) =>
        !string.IsNullOrWhiteSpace(credentials.Email) && !string.IsNullOrWhiteSpace(credentials.Password);
}

/// <summary>A command that carries a password, so it prints nothing but its name.</summary>
public abstract record AccountCredentialsCommand(string Email, string Password) : GameCommand
{
    public string Email { get; } = Email ?? "";

    public string Password { get; } = Password ?? "";

    public sealed override string ToString() => GetType().Name;
}

public sealed record SignInAccountCommand(string Email, string Password) : AccountCredentialsCommand(Email, Password);

internal sealed class SignInAccountHandler(IAccountSessionPort accounts) : IAsyncCommandHandler<SignInAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        SignInAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.SignInAsync(command.Email, command.Password, cancellationToken);
}

public sealed record SignUpAccountCommand(string Email, string Password) : AccountCredentialsCommand(Email, Password);

internal sealed class SignUpAccountHandler(IAccountSessionPort accounts) : IAsyncCommandHandler<SignUpAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        SignUpAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.SignUpAsync(command.Email, command.Password, cancellationToken);
}

public sealed record SignOutAccountCommand : GameCommand;

internal sealed class SignOutAccountHandler(IAccountSessionPort accounts) : ICommandHandler<SignOutAccountCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public CommandResult Handle(SignOutAccountCommand command, CommandContext context) => accounts.SignOut();
}

/// <summary>Resumes the session that was stored when the program last ran.</summary>
public sealed record RestoreAccountSessionCommand : GameCommand;

internal sealed class RestoreAccountSessionHandler(IAccountSessionPort accounts)
    : IAsyncCommandHandler<RestoreAccountSessionCommand>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        RestoreAccountSessionCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.RestoreAsync(cancellationToken);
}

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

public sealed record DeleteAccountCommand : GameCommand;

internal sealed class DeleteAccountHandler(IAccountDeletionSessionPort accounts) : IAsyncCommandHandler<DeleteAccountCommand>
{
    private readonly IAccountDeletionSessionPort accounts = Arguments.Required(accounts);

    public ValueTask<CommandResult> HandleAsync(
        DeleteAccountCommand command, CommandContext context, CancellationToken cancellationToken) =>
        accounts.DeleteAccountAsync(cancellationToken);
}
