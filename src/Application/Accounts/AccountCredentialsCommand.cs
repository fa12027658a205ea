using Application.Commands;

namespace Application.Accounts;

/// <summary>A command that carries a password, and so never prints itself.</summary>
public abstract record AccountCredentialsCommand(string Email, string Password) : GameCommand
{
    public string Email { get; } = Email ?? "";

    public string Password { get; } = Password ?? "";

    public sealed override string ToString() => GetType().Name;
}
