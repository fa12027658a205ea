using SharedKernel.Identifiers;

namespace Application.Accounts;

/// <summary>What the account panel shows.</summary>
public sealed record AccountSessionReadModel(bool Configured, bool SignedIn, PlayerId Subject, string Email, string Status)
{
    public string Email { get; } = Email ?? "";

    public string Status { get; } = Status ?? "";
}
