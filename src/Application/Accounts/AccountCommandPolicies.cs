using Application.Policies;

namespace Application.Accounts;

/// <summary>Who may ask what of the accounts.</summary>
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
